import { inject } from '@angular/core';
import { map } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import {
  Product,
  ProductMapper,
  ProductReceipt,
  productRows,
  SavedProductMapper,
} from '@/modules/catalogue/model/product';
import { canBeShown } from '@/modules/datasets/data-set';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { RESTClient } from '@/platform/http/rest-client';
import { StringUtils } from '@/util/string-utils';

/** What the cart shows beside its lines: the products saved for later, and its banner. */
export function savedProducts() {
  const rest = inject(RESTClient);
  const shop = inject(ShopClient);

  /** A response that names no product and says nothing confirms nothing. */
  const change =
    (resource: string) =>
    async (product: { article: string; searchPaginationId?: string | null }): Promise<ProductReceipt> => {
      const receipt = await shop.write(resource, SavedProductMapper, product);
      if (Object.values(receipt).every(StringUtils.isEmpty)) throw new Error('The change was not confirmed');
      return receipt;
    };

  return {
    getSavedProducts: () =>
      shop.list(RESTConfig.WS_CONSULT_PRODUCTS_SAVED, productRows(ProductMapper.convertModelToRequest)),

    addSavedProducts: change(RESTConfig.WS_ADD_PRODUCTS_SAVED),
    deleteSavedProducts: change(RESTConfig.WS_DELETE_PRODUCTS_SAVED),

    getCartBanner: () =>
      rest
        .getVelmora(RESTConfig.WS_CART_BANNER)
        .pipe(
          map(
            (rows): Product | null =>
              ProductMapper.convertResponseListToModelList(rows).find(canBeShown) ?? null,
          ),
        ),
  };
}
