import { inject, Injectable } from '@angular/core';
import { Observable, of } from 'rxjs';
import { AppConfig } from '@/config/config';
import { DataSet } from '@/modules/datasets/data-set';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Product } from '../model/product';
import { ProductService } from './product-service';

const { defaultPageSize: pageRows } = AppConfig.app;

/** The products that the customer has looked at lately. */
@Injectable({ providedIn: 'root' })
export class ProductHistoryDataSet extends DataSet {
  private readonly products = inject(ProductService);
  private readonly session = inject(SessionManagerService);

  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.products.getRecentViewedProducts({
      ...this.session.getSession().toModel(),
      pageId,
      pageRows,
    });
  }
}

/** The products like the one that `setProduct` names, which the shop tells in one page. */
@Injectable({ providedIn: 'root' })
export class ProductSimilarDataSet extends DataSet {
  private readonly products = inject(ProductService);
  private readonly session = inject(SessionManagerService);
  private article: string | null = null;

  setProduct(product: Product): void {
    this.article = product.productCode;
  }

  protected retrievePage(pageId: number): Observable<Product[]> {
    if (pageId > 1) return of([]);
    const { token } = this.session.getSession().toModel();
    return this.products.getSimilarProducts({ token, article: this.article, pageRows });
  }

  protected override onSnapshot(): () => void {
    const { article } = this;
    return () => (this.article = article);
  }
}
