/*
 * Loads the shop's terms and opens them on the information screen. `showTerms` runs inside a press
 * guard, optionally checks the network, loads through `getTermAndCondition` and navigates only
 * when there is text.
 */
import { inject, Injectable } from '@angular/core';
import { firstValueFrom, map, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { TermCondition, TermConditionMapper } from '@/modules/core/model/term-condition';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { Navigation } from '@/platform/navigation/navigation';
import { PressGuard } from '@/util/press-guard';

@Injectable({ providedIn: 'root' })
export class TermsConditionsService {
  private readonly shop = inject(ShopClient);
  private readonly navigation = inject(Navigation);
  private readonly viewUtils = inject(ViewUtils);
  /**
   * The service exists once in the app, so all links to the terms share this guard.
   */
  private readonly presses = new PressGuard();

  getTermAndCondition(): Observable<TermCondition> {
    // An empty response becomes terms without text, while a failed request still reaches the
    // caller as an error.
    return this.shop
      .find(RESTConfig.WS_TERMS_CONDITIONS, TermConditionMapper)
      .pipe(map((terms) => terms ?? { information: null }));
  }

  /** What every link to the terms does: it loads them and opens them, unless the shop has none. */
  showTerms({ needsNetwork = false } = {}): Promise<void> {
    return this.presses.run(async () => {
      if (needsNetwork && !this.viewUtils.requireNetwork()) return;
      // After a failure the `catch` tells the customer and yields undefined, so nothing opens and
      // the promise still resolves.
      const terms = await this.viewUtils
        .whileLoading(() => firstValueFrom(this.getTermAndCondition()), '')
        .catch(() => void this.viewUtils.tell('messages.noAnswer'));
      if (terms?.information)
        await this.navigation.push('InformationPage', { information: terms.information });
    });
  }
}
