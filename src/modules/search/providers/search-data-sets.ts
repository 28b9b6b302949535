import { Injectable } from '@angular/core';
import { Observable, of, tap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { CarruselImage } from '@/modules/catalogue/model/carrusel-image';
import { Product, ProductRequest } from '@/modules/catalogue/model/product';
import { ProductSearch } from '@/modules/catalogue/model/product-search';
import { CatalogueDataSet } from '@/modules/listings/providers/catalogue-data-set';

const { defaultPageSize, defaultYES } = AppConfig.app;

type Code = string | null | undefined;

/** The results of a search text. The shop numbers the search, and its later pages are asked for by that number. */
abstract class KeywordDataSet extends CatalogueDataSet {
  protected criteria = '';
  protected searchResultsQuantity = 0;
  protected searchPaginationId: number | null = null;
  /** How the summary begins after a count, and without one. */
  protected readonly summary: readonly [string, string] = ['resultados con', 'Resultados con'];

  protected abstract ask(search: Partial<ProductSearch>): Observable<Product[]>;

  protected abstract count(page: Product[]): number;

  setCriteria(criteria: string): void {
    this.criteria = criteria;
  }

  override getSummary(): string {
    const count = this.searchResultsQuantity;
    const [counted, uncounted] = this.summary;
    return `${count > 0 ? `${count} ${counted}` : uncounted} '${this.criteria}'`;
  }

  protected retrievePage(pageId: number): Observable<Product[]> {
    const search = {
      criterion: this.criteria,
      pageId,
      pageRows: defaultPageSize,
      sortBy: this.getSortBy(),
      searchPaginationId: this.searchPaginationId,
    };
    return this.ask(search).pipe(
      tap((page) => {
        this.searchResultsQuantity = this.count(page);
        if (page.length) this.searchPaginationId = page[0].searchPaginationId;
      }),
    );
  }

  protected override onReset(): void {
    this.searchResultsQuantity = 0;
    this.searchPaginationId = null;
  }

  protected override onSnapshot(): () => void {
    const { criteria, searchResultsQuantity, searchPaginationId } = this;
    return () => Object.assign(this, { criteria, searchResultsQuantity, searchPaginationId });
  }
}

/** The results of a search text. */
@Injectable({ providedIn: 'root' })
export class SearchDataSet extends KeywordDataSet {
  private newEngine = false;
  private allowFiltering: string | null = null;

  useNewSearchEngine(newEngine: boolean): void {
    this.newEngine = newEngine;
  }

  /** Whether the results can be narrowed by their attributes. */
  isFilteringAllowed(): boolean {
    return this.allowFiltering === defaultYES;
  }

  protected ask(search: Partial<ProductSearch>): Observable<Product[]> {
    const page = this.newEngine ? this.products.searchNew(search, '') : this.products.search(search);
    return page.pipe(
      tap(([first]) => {
        if (first) this.allowFiltering = first.allowFiltering;
      }),
    );
  }

  protected count(page: Product[]): number {
    return page.length;
  }

  protected override onSnapshot(): () => void {
    const restore = super.onSnapshot();
    const { newEngine, allowFiltering } = this;
    return () => {
      restore();
      Object.assign(this, { newEngine, allowFiltering });
    };
  }
}

/** The results of a search, narrowed by attributes. */
@Injectable({ providedIn: 'root' })
export class SearchFilterDataSet extends KeywordDataSet {
  private attribute = '';

  /** The chosen values, each as id, "$", text and "$". */
  setFilterCriteria(attribute: string): void {
    this.attribute = attribute;
  }

  /** The number of the search to narrow; a cleared list has none. */
  setSearchId(searchId: number | null): void {
    this.searchPaginationId = searchId;
  }

  protected ask(search: Partial<ProductSearch>): Observable<Product[]> {
    return this.products.searchFiltered({ ...search, filterAttr: this.attribute });
  }

  protected count([first]: Product[]): number {
    return first?.searchQuantity ?? 0;
  }

  protected override onSnapshot(): () => void {
    const restore = super.onSnapshot();
    const { attribute } = this;
    return () => {
      restore();
      this.attribute = attribute;
    };
  }
}

/** What searches like this one have found. */
@Injectable({ providedIn: 'root' })
export class SearchSimilarDataSet extends KeywordDataSet {
  protected override readonly summary = ['BÚSQUEDAS RELACIONADAS CON', 'BÚSQUEDAS RELACIONADAS CON'] as const;

  protected ask(search: Partial<ProductSearch>): Observable<Product[]> {
    return this.products.searchSimilar(search);
  }

  /** An empty page leaves the count of those before it. */
  protected count([first]: Product[]): number {
    return first ? (first.searchQuantity ?? 0) : this.searchResultsQuantity;
  }
}

/** The products of a category, family and subfamily, any of which may stay open. */
@Injectable({ providedIn: 'root' })
export class SearchFamilyDataSet extends CatalogueDataSet {
  private codes = { categoryCode: '', familyCode: '', subfamilyCode: '' };

  setFilterData(category: Code, family: Code, subfamily: Code): void {
    this.codes = {
      categoryCode: category ?? '',
      familyCode: family ?? '',
      subfamilyCode: subfamily ?? '',
    };
  }

  protected retrievePage(page: number): Observable<Product[]> {
    return this.products.searchByCategoryAndFamily({
      ...this.codes,
      page,
      records: defaultPageSize,
    });
  }

  protected override onSnapshot(): () => void {
    const { codes } = this;
    return () => (this.codes = codes);
  }
}

/** The products behind a banner that leads to a brand, a list of the shop or a provider. */
@Injectable({ providedIn: 'root' })
export class SearchBannerDataSet extends CatalogueDataSet {
  private askShop: (page: Partial<ProductRequest>) => Observable<Product[]> = () => of([]);

  setBannerBrand(image: CarruselImage): void {
    this.askShop = (page) => this.products.getBannerProductBrandList(page, image);
  }

  setBannerList(image: CarruselImage): void {
    this.askShop = (page) => this.products.getBannerProductList(page, image);
  }

  setBannerProvider(image: CarruselImage): void {
    this.askShop = (page) => this.products.getBannerProductProviderList(page, image);
  }

  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.askShop({ pageId });
  }

  protected override onSnapshot(): () => void {
    const { askShop } = this;
    return () => (this.askShop = askShop);
  }
}
