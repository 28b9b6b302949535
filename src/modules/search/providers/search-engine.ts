import { inject, Injectable } from '@angular/core';
import { catchError, defer, Observable, of } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { ProductSearch } from '@/modules/catalogue/model/product-search';
import { ProductService } from '@/modules/catalogue/providers/product-service';

interface PriceFilter {
  priceRange: { lower: number; upper: number };
}

/** A page of products, or why there is none: a search screen tells the two apart by their kind. */
type SearchResult = Observable<Product[] | Error>;

/** Single pages of the keyword search, for screens that count the pages themselves. */
@Injectable({ providedIn: 'root' })
export class SearchEngine {
  private readonly products = inject(ProductService);

  search(criteria: string, page: number, searchId: string | null, { priceRange }: PriceFilter): SearchResult {
    return this.request(criteria, page, searchId, (search) =>
      this.products.searchNew({ ...search, lowerPrice: priceRange.lower, upperPrice: priceRange.upper }),
    );
  }

  searchSimilar(criteria: string, page: number, searchId: string | null): SearchResult {
    return this.request(criteria, page, searchId, (search) => this.products.searchSimilar(search));
  }

  private request(
    criterion: string,
    pageId: number,
    searchPaginationId: string | null,
    send: (search: Partial<ProductSearch>) => Observable<Product[]>,
  ): SearchResult {
    return defer(() =>
      send({
        criterion,
        pageId,
        pageRows: AppConfig.app.defaultPageSize,
        sortBy: AppConfig.sorting.BRAND,
        searchPaginationId,
        // These pages carry the user id alone.
        token: null,
      }),
    ).pipe(catchError((failure: Error) => of(failure)));
  }
}
