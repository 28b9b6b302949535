import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { RESTClient } from '@/util/rest-client';

@Injectable({ providedIn: 'root' })
export class ParamService {
  private readonly rest = inject(RESTClient);

  /** The address to which a product's code is added to share it. Fails with nothing when the shop has none. */
  getShareUrl(): Observable<string> {
    return this.rest.getFirst(RESTConfig.WS_PARAM_SHARE_URL).pipe(
      map((address) => {
        if (typeof address !== 'string' || !address || address === AppConfig.app.defaultNO) throw undefined;
        return address;
      }),
    );
  }
}
