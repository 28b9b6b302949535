/*
 * Fetches the shop's terms through the shared client and guarantees subscribers an object, even
 * when the lookup finds none.
 */
import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { TermCondition, TermConditionMapper } from '@/modules/support/model/term-condition';

@Injectable({ providedIn: 'root' })
export class TermsConditionsService {
  private readonly shop = inject(ShopClient);

  /**
   * A null or undefined result becomes an object whose `information` is null; a failed request
   * still reaches the subscriber as an error.
   */
  getTermAndCondition(): Observable<TermCondition> {
    return this.shop
      .find(RESTConfig.WS_TERMS_CONDITIONS, TermConditionMapper)
      .pipe(map((terms) => terms ?? { information: null }));
  }
}
