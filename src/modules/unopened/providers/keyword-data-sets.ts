import { signal } from '@angular/core';
import { Observable, tap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { CatalogueDataSet } from '@/modules/catalogue/providers/catalogue-data-set';
import { ProductPages, SearchPage } from '@/modules/catalogue/providers/product-pages';

interface Search {
  criteria: string;
  sortBy?: string;
}

/** The results of a search text. The shop gives the search an id, by which its later pages are requested. */
abstract class KeywordDataSet<S extends Search = Search> extends CatalogueDataSet {
  protected readonly searchResultsQuantity = signal(0);
  protected searchPaginationId: string | null = null;
  /** How the summary begins after a count, and without one. */
  protected readonly summary: readonly [string, string] = ['resultados con', 'Resultados con'];

  constructor(
    pages: ProductPages,
    protected readonly search: S,
  ) {
    super(pages);
    this.setSortBy(search.sortBy ?? '');
  }

  protected abstract request(page: SearchPage): Observable<Product[]>;

  protected abstract count(page: Product[]): number;

  override getSummary(): string {
    const count = this.searchResultsQuantity();
    const [counted, uncounted] = this.summary;
    return `${count > 0 ? `${count} ${counted}` : uncounted} '${this.search.criteria}'`;
  }

  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.request({
      criterion: this.search.criteria,
      pageId,
      sortBy: this.getSortBy(),
      searchPaginationId: this.searchPaginationId,
    }).pipe(
      tap((page) => {
        // The heading speaks of the search, whatever a later page holds.
        if (pageId === 1) this.searchResultsQuantity.set(this.count(page));
        // Not every page repeats it.
        this.searchPaginationId = page.at(0)?.searchPaginationId ?? this.searchPaginationId;
      }),
    );
  }

  protected override onReset(): void {
    this.searchResultsQuantity.set(0);
    this.searchPaginationId = null;
  }
}

export class SearchDataSet extends KeywordDataSet {
  override isFilteringAllowed(): boolean {
    return this.list().at(0)?.allowFiltering === AppConfig.app.defaultYES;
  }

  protected request(page: SearchPage): Observable<Product[]> {
    return this.pages.search(page);
  }

  protected count(page: Product[]): number {
    return page.length;
  }
}

interface FilteredSearch extends Search {
  /** The id of the search to narrow. */
  searchId: string | null;
  /** The chosen values, each as id, "$", text and "$". */
  attribute: string;
}

/** The results of a search, narrowed by attributes. */
export class SearchFilterDataSet extends KeywordDataSet<FilteredSearch> {
  protected request(page: SearchPage): Observable<Product[]> {
    return this.pages.searchFiltered({
      ...page,
      searchPaginationId: page.searchPaginationId ?? this.search.searchId,
      filterAttr: this.search.attribute,
    });
  }

  protected count([first]: Product[]): number {
    return first?.searchQuantity ?? 0;
  }
}

/** What searches like this one have found. */
export class SearchSimilarDataSet extends KeywordDataSet {
  protected override readonly summary = ['BÚSQUEDAS RELACIONADAS CON', 'BÚSQUEDAS RELACIONADAS CON'] as const;

  protected request(page: SearchPage): Observable<Product[]> {
    return this.pages.searchSimilar(page);
  }

  protected count([first]: Product[]): number {
    return first?.searchQuantity ?? 0;
  }
}
