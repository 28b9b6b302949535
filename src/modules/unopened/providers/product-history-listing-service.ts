import { inject, Injectable } from '@angular/core';
import { catchError, defer, finalize, map, merge, Observable, of, share } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { hasProductCode } from '@/modules/catalogue/model/product-utils';
import { ProductPages } from '@/modules/catalogue/providers/product-pages';
import { canBeShown } from '@/modules/datasets/data-set';
import { Events } from '@/util/events';

const { app, event } = AppConfig;
const { defaultPage, defaultPageSize } = app;
/** The rows of a page until the list is first cleared. */
const FIRST_ROWS = 30;

/**
 * The products that the customer has looked at lately, a page more at each fetch. The list has no end: an empty
 * or a failed page leaves it as it is, and the next fetch asks for that page again.
 */
@Injectable({ providedIn: 'root' })
export class ProductHistoryListingService {
  private readonly pages = inject(ProductPages);

  private list: Product[] = [];
  private pageId: number = defaultPage;
  private pageRows = FIRST_ROWS;
  private failed = false;
  /** The running request. Its page is dropped when the session ends meanwhile. */
  private pending?: Observable<Product[]>;

  constructor() {
    const events = inject(Events);
    merge(events.on(event.SESSSION_RESET), events.on(event.SESSSION_RESTORE)).subscribe(() => this.clear());
  }

  /** Emits the whole list once the page has been answered. */
  fetchData(): Observable<Product[]> {
    return defer(() => (this.pending ??= this.nextPage()));
  }

  /** Whether the last fetch left the list as it was because its request failed. */
  hasFailed(): boolean {
    return this.failed;
  }

  private nextPage(): Observable<Product[]> {
    const response: Observable<Product[]> = this.pages
      .history({ pageId: this.pageId, pageRows: this.pageRows })
      .pipe(
        map((page) => page.filter(hasProductCode)),
        catchError(() => of(null)),
        map((page) => {
          if (this.pending === response) this.take(page);
          return this.list;
        }),
        finalize(() => {
          if (this.pending === response) this.pending = undefined;
        }),
        share(),
      );
    return response;
  }

  private take(page: Product[] | null): void {
    this.pending = undefined;
    this.failed = !page;
    if (!page?.length) return;
    this.list = [...this.list, ...page.filter(canBeShown)];
    this.pageId++;
  }

  private clear(): void {
    this.pending = undefined;
    this.list = [];
    this.pageId = defaultPage;
    this.pageRows = defaultPageSize;
  }
}
