import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { Product, ProductMapper } from '@/modules/products/model/product';
import { WishList, WishListMapper, WishListRequest } from '@/modules/products/model/wish-list';
import { RESTClient } from '@/util/rest-client';

@Injectable({ providedIn: 'root' })
export class WishListService {
  private readonly rest = inject(RESTClient);

  getWhishList(request: Partial<WishListRequest>): Observable<WishList[]> {
    return this.rest
      .get(RESTConfig.WS_CONSULT_LIST_USER, WishListMapper.convertModelToRequest(request))
      .pipe(map(WishListMapper.convertResponseListToModelList));
  }

  getWhishListProducts(request: Partial<WishListRequest>): Observable<Product[]> {
    return this.rest
      .get(RESTConfig.WS_CONSULT_PRODUCT_LIST_USER, WishListMapper.convertModelToRequest(request))
      .pipe(map(ProductMapper.convertResponseListToProductsInWishListModel));
  }
}
