import { map, Observable, of } from 'rxjs';
import { Product } from '@/modules/catalogue/model/product';
import { ProductSearchProvider } from '@/modules/catalogue/providers/product-search-provider';
import { DataSet } from '@/modules/datasets/data-set';
import { Found, relatedHits } from './related-hits';
import { SearchEngine } from './search-engine';

const summary = (count: number, text: string) => `${count} BÚSQUEDAS RELACIONADAS CON '${text}'`;

/** The products related to an answer of the search proxy, in a single page. */
export class ProxyRelatedDataSet extends DataSet<Product> {
  constructor(
    private readonly proxy: ProductSearchProvider,
    private readonly found: Found,
  ) {
    super();
  }

  override getSummary(): string {
    return summary(this.list().length, this.found.text);
  }

  protected retrievePage(pageId: number): Observable<Product[]> {
    if (pageId > 1) return of([]);
    return relatedHits(this.proxy, this.found).pipe(
      map((hits) => hits.map((hit) => this.proxy.formatSearchResult(hit))),
    );
  }
}

/** The products that the shop's own search relates to a text. A page that fails ends the list. */
export class LegacyRelatedDataSet extends DataSet<Product> {
  constructor(
    private readonly engine: SearchEngine,
    private readonly text: string,
  ) {
    super();
  }

  override getSummary(): string {
    return summary(this.list().at(0)?.searchQuantity ?? this.list().length, this.text);
  }

  /** Few customers scroll this far, so no page is requested ahead. */
  override fetch(): Promise<boolean> {
    return super.fetch({ prefetch: false });
  }

  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.engine
      .searchSimilar(this.text.trim(), pageId, this.list().at(0)?.searchPaginationId ?? null)
      .pipe(map((page) => (Array.isArray(page) ? page : [])));
  }
}
