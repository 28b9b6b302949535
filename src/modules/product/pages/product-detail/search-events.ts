import { inject, Injectable } from '@angular/core';
import { ProductSearchProvider } from '@/modules/catalogue/providers/product-search-provider';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { clean } from '@/util/clean';
import { NumberUtils } from '@/util/number-utils';

/** Tells the search engine what became of the products that it has found. */
@Injectable({ providedIn: 'root' })
export class SearchEvents {
  private readonly search = inject(ProductSearchProvider);
  private readonly sessionManager = inject(SessionManagerService);

  tell(event: 'view' | 'click', objectID: string): void {
    const userId = this.sessionManager.getPrincipal()?.userId;
    const userToken = String(userId || NumberUtils.randomIntFromInterval(0, 9_999_998));
    // The search screen leaves the name of its latest search there.
    const queryID = localStorage.getItem('algQueryId') || null;
    this.search[event]({ userToken, objectID, queryID }).catch((failure: unknown) =>
      console.warn('Search event', clean(failure)),
    );
  }
}
