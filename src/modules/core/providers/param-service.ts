import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { textMapper } from '@/util/wire';

@Injectable({ providedIn: 'root' })
export class ParamService {
  private readonly shop = inject(ShopClient);

  /** The address to which a product's code is added to share it. Fails when the shop has none. */
  getShareUrl(): Observable<string> {
    return this.shop.find(RESTConfig.WS_PARAM_SHARE_URL, textMapper({})).pipe(
      map((address) => {
        if (!address || address === AppConfig.app.defaultNO) throw new Error('The shop has no share address');
        return address;
      }),
    );
  }
}
