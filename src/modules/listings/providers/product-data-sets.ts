import { Injectable } from '@angular/core';
import { Observable, of } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { CatalogueDataSet } from './catalogue-data-set';

const { defaultPageSize: pageRows } = AppConfig.app;

/** The products that the customer has looked at lately. */
@Injectable({ providedIn: 'root' })
export class ProductHistoryDataSet extends CatalogueDataSet {
  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.products.getRecentViewedProducts({ pageId, pageRows });
  }
}

/** The products like the one that `setProduct` names, which the shop tells in one page. */
@Injectable({ providedIn: 'root' })
export class ProductSimilarDataSet extends CatalogueDataSet {
  private article: string | null = null;

  setProduct(product: Product): void {
    this.article = product.productCode;
  }

  protected retrievePage(pageId: number): Observable<Product[]> {
    if (pageId > 1) return of([]);
    return this.products.getSimilarProducts({ userId: null, article: this.article, pageRows });
  }

  protected override onSnapshot(): () => void {
    const { article } = this;
    return () => (this.article = article);
  }
}
