import { inject, Injectable } from '@angular/core';
import { firstValueFrom, map, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { SessionService } from '@/modules/session/providers/session-service';

const KEY = AppConfig.rootParams.localSearchTermsLog;

/** The texts with which the classic search has found products. */
@Injectable({ providedIn: 'root' })
export class RecentTerms {
  private readonly products = inject(ProductService);
  private readonly session = inject(SessionService);

  /** The oldest first. */
  list(): Observable<string[]> {
    return this.session.getItem(KEY).pipe(map((terms) => [...new Set(terms ?? [])]));
  }

  /** Notes the term on the phone and, for a signed-in customer, at the shop. It never rejects. */
  async add(term: string): Promise<void> {
    await Promise.allSettled([
      this.addLocally(term),
      this.session.isAuthenticated() && this.products.addSearchCriteriaHistory(term),
    ]);
  }

  private async addLocally(term: string): Promise<void> {
    const terms = await firstValueFrom(this.list());
    if (!terms.some((known) => known.trim() === term)) await this.session.storeItem(KEY, [...terms, term]);
  }
}
