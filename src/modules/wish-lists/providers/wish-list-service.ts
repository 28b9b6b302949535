import { inject, Injectable } from '@angular/core';
import { forkJoin, map, Observable, of } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { Product, ProductMapper } from '@/modules/catalogue/model/product';
import {
  WishList,
  WishListDetailMapper,
  WishListMapper,
  WishListProductRequest,
  WishListRequest,
} from '@/modules/wish-lists/model/wish-list';
import { RESTClient } from '@/util/rest-client';

@Injectable({ providedIn: 'root' })
export class WishListService {
  private readonly rest = inject(RESTClient);

  getWhishList(request: Partial<WishListRequest>): Observable<WishList[]> {
    return this.rest.getList(RESTConfig.WS_CONSULT_LIST_USER, WishListMapper, request);
  }

  getWhishListProducts(request: Partial<WishListRequest>): Observable<Product[]> {
    return this.rest
      .get(RESTConfig.WS_CONSULT_PRODUCT_LIST_USER, WishListMapper.convertModelToRequest(request))
      .pipe(map(ProductMapper.convertResponseListToProductsInWishListModel));
  }

  addWhishListProduct(request: WishListProductRequest): Observable<unknown> {
    return this.rest.get(
      RESTConfig.WS_ADD_PRODUCT_LIST_USER,
      WishListDetailMapper.convertModelToRequest(request),
    );
  }

  /** The shop does not tell which lists hold a product, so each is asked to let go of it. */
  deleteProductFromAllWishlist(
    wishLists: readonly WishList[],
    product: Omit<WishListProductRequest, 'wishListId'>,
  ): Observable<unknown> {
    if (wishLists.length === 0) return of([]);
    return forkJoin(
      wishLists.map(({ wishListId }) =>
        this.rest.get(
          RESTConfig.WS_DELETE_PRODUCT_LIST_USER,
          WishListDetailMapper.convertModelToRequest({ ...product, wishListId }),
        ),
      ),
    );
  }
}
