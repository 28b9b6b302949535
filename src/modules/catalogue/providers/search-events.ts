import { inject, Injectable } from '@angular/core';
import { SearchEvent } from '@/modules/catalogue/model/search-proxy';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { clean } from '@/util/clean';
import { NumberUtils } from '@/util/number-utils';
import { ProductSearchProvider } from './product-search-provider';

/** The key in `localStorage` under which the search screen notes the id of its latest query. */
export const LAST_QUERY_ID = 'algQueryId';

/** Reports to the search engine which of its results were viewed, put into the cart or bought. */
@Injectable({ providedIn: 'root' })
export class SearchEvents {
  private readonly productSearch = inject(ProductSearchProvider);
  private readonly sessionManager = inject(SessionManagerService);

  report(event: 'view' | 'click', objectID: string): void {
    this.send(event, { objectID });
  }

  reportPurchase(objectIDs: string[]): void {
    this.send('conversion', { objectIDs });
  }

  private send(
    event: 'view' | 'click' | 'conversion',
    products: Pick<SearchEvent, 'objectID' | 'objectIDs'>,
  ): void {
    const userId = this.sessionManager.getPrincipal()?.userId;
    const userToken = String(userId || NumberUtils.randomIntFromInterval(0, 9_999_998));
    const queryID = localStorage.getItem(LAST_QUERY_ID) || null;
    this.productSearch[event]({ userToken, ...products, queryID }).catch((failure: unknown) =>
      console.warn('Search event', clean(failure)),
    );
  }
}
