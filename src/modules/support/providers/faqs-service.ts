/*
 * Fetches the list of questions and the detail of a single one through the shop client, with one
 * mapper for both.
 */
import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { FAQ, FAQMapper } from '@/modules/support/model/help';

@Injectable({ providedIn: 'root' })
export class FAQsService {
  private readonly shop = inject(ShopClient);

  getFAQs(): Observable<FAQ[]> {
    return this.shop.everyRow(RESTConfig.WS_FAQs, FAQMapper);
  }

  /**
   * Only `faqId` enters the request; the entry's other fields are ignored.
   */
  getFAQDetail({ faqId }: FAQ): Observable<FAQ> {
    return this.shop.record(RESTConfig.WS_FAQs_DETAIL, FAQMapper, { faqId });
  }
}
