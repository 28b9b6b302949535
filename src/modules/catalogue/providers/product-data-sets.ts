import { Observable, of } from 'rxjs';
import { Product } from '@/modules/catalogue/model/product';
import { CatalogueDataSet } from './catalogue-data-set';
import { ProductPages } from './product-pages';

/** The products that the customer has looked at lately. */
export class ProductHistoryDataSet extends CatalogueDataSet {
  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.pages.history({ pageId });
  }
}

/** The products like a given one, which the shop delivers in a single page without a number. */
export class ProductSimilarDataSet extends CatalogueDataSet {
  constructor(
    pages: ProductPages,
    private readonly article: string,
  ) {
    super(pages);
  }

  protected retrievePage(pageId: number): Observable<Product[]> {
    return pageId > 1 ? of([]) : this.pages.similar({ article: this.article });
  }
}
