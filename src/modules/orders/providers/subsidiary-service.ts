import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { Subsidiary, SubsidiaryMapper } from '@/modules/orders/model/subsidiary';
import { ShopClient } from '@/modules/session/providers/shop-client';

/** The postal branches at which an order can be picked up. Provinces and cantons go by their names. */
@Injectable({ providedIn: 'root' })
export class SubsidiaryService {
  private readonly shop = inject(ShopClient);

  getProvinces(): Observable<Subsidiary[]> {
    return this.shop.list(RESTConfig.WS_SUBSIDIARY_PROVINCES, SubsidiaryMapper);
  }

  getCantons(province: string): Observable<Subsidiary[]> {
    return this.shop.list(RESTConfig.WS_SUBSIDIARY_CANTONS, SubsidiaryMapper, { province });
  }

  getSubsidiaries(province: string, canton: string): Observable<Subsidiary[]> {
    return this.shop.list(RESTConfig.WS_SUBSIDIARY_LIST, SubsidiaryMapper, { province, canton });
  }
}
