import { inject } from '@angular/core';
import { catchError, defer, finalize, map, Observable, of, share, throwError } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { Events } from '@/util/events';
import { StringUtils } from '@/util/string-utils';
import { ProductPages } from './product-pages';

const { defaultPage, defaultPageSize } = AppConfig.app;

/** What a listing is about; each source reads its own part. */
export interface ListingFilter {
  categoryCode?: string;
  familyCode?: string;
  subfamilyCode?: string;
  sectionId?: number;
  seasonId?: number;
  wishListId?: number;
  /** The product whose similar products are listed. */
  article?: string;
  /** The search text. */
  criterion?: string;
  sortBy?: string;
}

interface ListingRequest extends ListingFilter {
  pageId: number;
  pageRows: number;
  searchPaginationId: number | null;
}

export interface ListingSource {
  fetch: (pages: ProductPages, request: ListingRequest) => Observable<Product[]>;
  pageRows?: number;
  /** The rows of a page until the listing is first cleared. */
  firstRows?: number;
  /** The next page after a reset takes the list's place; until then the old products stay, or none do. */
  afterReset?: 'keep' | 'empty';
  /** Every fetch asks for the whole list anew, and fails when the shop does. */
  whole?: true;
  /** The shop numbers the search and counts its results. */
  search?: true;
}

/**
 * A list of products that grows page by page. It has no end mark: an empty or a failed page leaves it as it is,
 * and the next fetch asks for that page again.
 */
export class ProductListingService {
  private readonly pages = inject(ProductPages);

  private list: Product[] = [];
  private filter: ListingFilter = {};
  private pageId: number = defaultPage;
  private pageRows: number;
  private replaceNext = false;
  private failed = false;
  private searchPaginationId: number | null = null;
  private searchResultsQuantity: number | null = 0;
  /** The running request. It is dropped when the page or the filter changes. */
  private pending: Observable<Product[]> | null = null;

  constructor(private readonly source: ListingSource) {
    this.pageRows = source.firstRows ?? source.pageRows ?? defaultPageSize;
    inject(Events)
      .on(AppConfig.event.SESSSION_RESET)
      .subscribe(() => this.clear());
  }

  /** Emits the list itself, not a copy. */
  fetchData(clearOnFetch = false): Observable<Product[]> {
    if (this.source.whole) this.list = [];
    return defer(() => (this.pending ??= this.nextPage(clearOnFetch)));
  }

  fetchNext(callback?: () => void): void {
    this.fetchData().subscribe(() => callback?.());
  }

  /** The products of one category, beside the list. A failure emits an empty record. */
  statelessFetchCategoryProducts(categoryCode: string, index: number) {
    return this.request({ categoryCode }).pipe(
      map((products) => ({ code: categoryCode, products, index })),
      catchError(() => of({})),
    );
  }

  /** The products of one season, beside the list. A failure emits an empty record. */
  statelessFetchSeasonProducts(seasonId: number, index: number) {
    return this.request({ seasonId }).pipe(
      map((products) => ({ seasonId, products, index })),
      catchError(() => of({})),
    );
  }

  /** The products of one wish list, beside the list. */
  fetchWishListProducts(wishListId: number, index: number) {
    return this.request({ wishListId }).pipe(map((products) => ({ wishListId, products, index })));
  }

  clear(): void {
    this.resetPage();
    this.searchPaginationId = null;
    this.list = [];
  }

  resetPage(): void {
    this.setPage(defaultPage);
    this.pageRows = this.source.pageRows ?? defaultPageSize;
    this.replaceNext = !!this.source.afterReset;
    if (this.source.afterReset === 'empty') this.list = [];
  }

  getData(): Product[] {
    return this.list;
  }

  setData(products: Product[]): void {
    this.clear();
    this.list = [...products];
  }

  isEmpty(): boolean {
    return this.list.length === 0;
  }

  /** Whether the last fetch left the list as it was because its request failed. */
  hasFailed(): boolean {
    return this.failed;
  }

  setPage(pageId: number): void {
    this.pending = null;
    this.pageId = pageId;
  }

  /** Keeps the list and its page: for another list altogether, `clear` comes first. */
  setFilterData(filter: ListingFilter): void {
    this.pending = null;
    this.filter = { ...this.filter, ...filter };
  }

  setSortBy(sortBy: string): void {
    if (!this.source.search) return;
    this.setFilterData({ sortBy });
    this.setPage(defaultPage);
  }

  getListStatus(): string {
    if (!this.source.search) return `${this.list.length} items`;
    const count = this.searchResultsQuantity;
    return `${count ? `${count} resultados` : 'Resultados'} con '${this.filter.criterion ?? ''}'`;
  }

  private nextPage(clearOnFetch: boolean): Observable<Product[]> {
    const response: Observable<Product[]> = this.request(this.filter).pipe(
      catchError((failure: unknown) => (this.source.whole ? throwError(() => failure) : of(null))),
      map((page) => {
        if (this.pending === response) this.take(page, clearOnFetch);
        return this.list;
      }),
      finalize(() => {
        if (this.pending === response) this.pending = null;
      }),
      share(),
    );
    return response;
  }

  private take(page: Product[] | null, clearOnFetch: boolean): void {
    this.pending = null;
    this.failed = !page;
    if (!page?.length) return;
    const { whole, search } = this.source;
    if (whole || clearOnFetch || this.replaceNext) this.list = page;
    else this.list.push(...page);
    this.replaceNext = false;
    if (!whole) this.pageId++;
    if (search) {
      this.searchResultsQuantity = page[0].searchQuantity;
      this.searchPaginationId = page[0].searchPaginationId;
    }
  }

  private request(filter: ListingFilter): Observable<Product[]> {
    return defer(() => {
      const { pageId, pageRows, searchPaginationId } = this;
      return this.source.fetch(this.pages, { ...filter, pageId, pageRows, searchPaginationId });
    }).pipe(map((page) => page.filter(({ productCode }) => StringUtils.isNotEmpty(productCode))));
  }
}
