import { inject, Injectable } from '@angular/core';
import { ProductSearchProvider } from '@/modules/catalogue/providers/product-search-provider';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { clean } from '@/util/clean';
import { NumberUtils } from '@/util/number-utils';

/** Reports to the search engine which of its results were viewed or put into the cart. */
@Injectable({ providedIn: 'root' })
export class SearchEvents {
  private readonly search = inject(ProductSearchProvider);
  private readonly sessionManager = inject(SessionManagerService);

  report(event: 'view' | 'click', objectID: string): void {
    const userId = this.sessionManager.getPrincipal()?.userId;
    const userToken = String(userId || NumberUtils.randomIntFromInterval(0, 9_999_998));
    // The search screen stores the id of its latest query there.
    const queryID = localStorage.getItem('algQueryId') || null;
    this.search[event]({ userToken, objectID, queryID }).catch((failure: unknown) =>
      console.warn('Search event', clean(failure)),
    );
  }
}
