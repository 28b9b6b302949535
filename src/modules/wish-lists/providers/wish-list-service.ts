import { inject, Injectable } from '@angular/core';
import { firstValueFrom, Observable } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { Product } from '@/modules/catalogue/model/product';
import { ShopClient } from '@/modules/session/providers/shop-client';
import {
  WishList,
  WishListDetailMapper,
  WishListEntry,
  WishListMapper,
  WishListProductRequest,
  WishListProductsMapper,
  WishListRequest,
} from '@/modules/wish-lists/model/wish-list';

type Page = Pick<WishListRequest, 'pageId' | 'pageRows'>;
type ProductInList = Pick<WishListProductRequest, 'productCode' | 'wishListId'>;

/** The signed-in customer's wish lists and their products. */
@Injectable({ providedIn: 'root' })
export class WishListService {
  private readonly shop = inject(ShopClient);

  getWhishList(page: Page): Observable<WishList[]> {
    return this.shop.list(RESTConfig.WS_CONSULT_LIST_USER, WishListMapper, page);
  }

  getWhishListProducts(request: Page & Partial<Pick<WishList, 'wishListId'>>): Observable<Product[]> {
    return this.shop.list(RESTConfig.WS_CONSULT_PRODUCT_LIST_USER, WishListProductsMapper, request);
  }

  /** Resolves to the new list with its id; to null when the shop confirms it without a body. */
  addWhishList(list: Pick<WishList, 'name' | 'description'>): Promise<WishList | null> {
    return firstValueFrom(this.shop.find(RESTConfig.WS_ADD_LIST_USER, WishListMapper, list));
  }

  modifyWhishList(list: WishListEntry): Promise<void> {
    return this.shop.send(RESTConfig.WS_MODIFY_LIST_USER, WishListMapper, list);
  }

  deleteWhishList({ wishListId }: Pick<WishList, 'wishListId'>): Promise<void> {
    return this.shop.send(RESTConfig.WS_DELETE_LIST_USER, WishListMapper, { wishListId });
  }

  addWhishListProduct(product: ProductInList): Promise<void> {
    return this.shop.send(RESTConfig.WS_ADD_PRODUCT_LIST_USER, WishListDetailMapper, product);
  }

  deleteWhishListProduct(product: ProductInList): Promise<void> {
    return this.shop.send(RESTConfig.WS_DELETE_PRODUCT_LIST_USER, WishListDetailMapper, product);
  }

  /**
   * The shop does not say which lists hold a product, so it is deleted from each. Resolves once all have
   * responded, to whether every removal went through; it never rejects.
   */
  async deleteProductFromAllWishlist(
    wishLists: readonly WishList[],
    { productCode }: Pick<Product, 'productCode'>,
  ): Promise<boolean> {
    const removals = await Promise.allSettled(
      wishLists.map(({ wishListId }) => this.deleteWhishListProduct({ productCode, wishListId })),
    );
    return removals.every(({ status }) => status === 'fulfilled');
  }
}
