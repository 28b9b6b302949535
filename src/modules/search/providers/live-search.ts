import { computed, inject, Injectable, OnDestroy, signal } from '@angular/core';
import { catchError, of, Subscription } from 'rxjs';
import { Product } from '@/modules/catalogue/model/product';
import { SearchFacet, SearchResponse } from '@/modules/catalogue/model/search-proxy';
import { ProductSearchProvider } from '@/modules/catalogue/providers/product-search-provider';
import { LAST_QUERY_ID } from '@/modules/catalogue/providers/search-events';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { canBeShown, DataSet } from '@/modules/datasets/data-set';
import {
  ANY_PRICE,
  buildFiltersFromFacets,
  ChosenFilters,
  FilterFields,
  FILTERS_APPLIED,
  filterSections,
  FilterSectionSet,
} from '@/modules/search/model/filter-sections';
import { StringUtils } from '@/util/string-utils';
import { LegacyRelatedDataSet, ProxyRelatedDataSet } from './related-data-sets';
import { newHits } from './related-hits';
import { SearchEngine } from './search-engine';

/** How many products a step of scrolling adds. An answer of fewer is followed by related products. */
const WINDOW = 100;

type Source = 'proxy' | 'legacy';

type SearchState =
  | { status: 'idle' | 'empty' | 'failed' }
  | { status: 'searching'; source: Source }
  | { status: 'listed'; source: Source; products: Product[]; total: number };

/**
 * The searches of one as-you-type screen, which provides it. Each asks the search proxy and, when that gives no
 * answer, the shop's own search. A new search cancels every request of the one before it.
 */
@Injectable()
export class LiveSearch implements OnDestroy {
  private readonly engine = inject(SearchEngine);
  private readonly productSearch = inject(ProductSearchProvider);
  private readonly viewUtils = inject(ViewUtils);

  private readonly state = signal<SearchState>({ status: 'idle' });
  private readonly query = signal('');
  private readonly shown = signal(WINDOW);
  private readonly facets = signal<SearchFacet[]>([]);
  private readonly filtered = signal(false);
  private readonly refined = signal(false);
  private readonly relatedProducts = signal<DataSet<Product> | undefined>(undefined);
  private sections?: FilterSectionSet;
  private activeFilters?: FilterFields;
  private request?: Subscription;

  /** The text of the latest search, as typed. */
  readonly text = this.query.asReadonly();
  readonly status = computed(() => this.state().status);
  /** Who is being asked, or has delivered the list. */
  readonly source = computed(() => {
    const state = this.state();
    return 'source' in state ? state.source : undefined;
  });
  private readonly answer = computed(() => {
    const state = this.state();
    return state.status === 'listed' ? state : { products: [], total: 0 };
  });
  readonly list = computed(() => this.answer().products.slice(0, this.shown()));
  readonly reachedFinalPage = computed(() => this.shown() >= this.answer().products.length);
  readonly subtitle = computed(() => `${this.answer().total} resultados con '${this.text()}'`);
  readonly related = this.relatedProducts.asReadonly();
  readonly canFilter = computed(() => this.facets().length > 0);
  readonly isAplyFilter = this.filtered.asReadonly();
  /** Whether the latest search was for the same text with other filters. */
  readonly isRefined = this.refined.asReadonly();

  /** What the filter modal offers: the facets of the first proxy answer since a text was typed. */
  get filters(): FilterSectionSet | undefined {
    return this.sections;
  }

  /** Searches for a newly typed text, without filters. A blank one only ends the last search. */
  type(text: string): void {
    this.sections = this.activeFilters = undefined;
    this.filtered.set(false);
    this.replaceText(text);
  }

  /** Searches for another text with the same filters. */
  replaceText(text: string): void {
    this.query.set(text);
    this.refined.set(false);
    this.startOver({ status: 'idle' });
    this.search();
  }

  applySearchFilters(filters: ChosenFilters): void {
    this.activeFilters = buildFiltersFromFacets(filters);
    this.filtered.set(localStorage.getItem(FILTERS_APPLIED) === 'true');
    this.refined.set(true);
    this.search();
  }

  /** Runs the search for the present text and filters. */
  search(): void {
    const q = this.text().trim();
    if (!q) return;
    if (!this.viewUtils.requireNetwork()) return this.startOver({ status: 'failed' });
    this.startOver({ status: 'searching', source: 'proxy' });
    this.request = this.productSearch
      .search({ q, priceRange: ANY_PRICE, hitsPerPage: 1000, ...this.activeFilters })
      .pipe(catchError(() => of(undefined)))
      .subscribe((response) => (response?.success ? this.listHits(response.results) : this.legacySearch(q)));
  }

  showMore(): void {
    this.shown.update((shown) => shown + WINDOW);
  }

  ngOnDestroy(): void {
    this.startOver({ status: 'idle' });
  }

  private startOver(state: SearchState): void {
    this.request?.unsubscribe();
    this.relatedProducts()?.reset();
    this.relatedProducts.set(undefined);
    this.shown.set(WINDOW);
    this.state.set(state);
  }

  private listHits({ hits: rows, nbHits, facets, queryID }: SearchResponse['results']): void {
    const hits = newHits(rows);
    if (!this.sections) {
      this.facets.set(facets);
      this.sections = filterSections(facets, this.productSearch.getMinMaxPrice(hits));
    }
    const products = hits.map((hit) => this.productSearch.formatSearchResult(hit));
    this.show('proxy', products, nbHits);
    if (products.length > 0 && products.length < WINDOW)
      this.relate(
        new ProxyRelatedDataSet(this.productSearch, { text: this.text(), hits, facets: this.facets() }),
      );
    // The product screen and the payment report their events to the proxy under this id.
    localStorage.setItem(LAST_QUERY_ID, queryID ?? '');
  }

  private legacySearch(criteria: string): void {
    this.state.set({ status: 'searching', source: 'legacy' });
    const priceRange = { lower: ANY_PRICE.min, upper: ANY_PRICE.max };
    this.request = this.engine.search(criteria, 1, null, { priceRange }).subscribe((page) => {
      if (!Array.isArray(page)) return this.state.set({ status: 'failed' });
      const products = page.filter(canBeShown);
      const [first] = products;
      if (!first || StringUtils.isEmpty(first.description)) return this.state.set({ status: 'empty' });
      this.show('legacy', products, first.searchQuantity);
      this.relate(new LegacyRelatedDataSet(this.engine, this.text()));
    });
  }

  private show(source: Source, products: Product[], total: number | null): void {
    this.state.set(
      products.length > 0
        ? { status: 'listed', source, products, total: total || products.length }
        : { status: 'empty' },
    );
  }

  private relate(dataSet: DataSet<Product>): void {
    this.relatedProducts.set(dataSet);
    void dataSet.fetch({ prefetch: false });
  }
}
