import { inject } from '@angular/core';
import { defer, map, tap } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { DetArtBannerMapper } from '@/modules/catalogue/model/det-art-banner';
import { ProductMapper } from '@/modules/catalogue/model/product';
import { ProductAttributeDetailMapper } from '@/modules/catalogue/model/product-attribute';
import { ProductGroupMapper } from '@/modules/catalogue/model/product-group';
import { ProductMediaMapper } from '@/modules/catalogue/model/product-media';
import { ProductRelated, RelatedProductsMapper } from '@/modules/catalogue/model/product-related';
import {
  ProductWithNotAvailable,
  ProductWithNotAvailableMapper,
} from '@/modules/catalogue/model/product-with-not-available';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { NativeHttp } from '@/platform/http/native-http';
import { StringUtils } from '@/util/string-utils';
import { readTexts } from '@/util/wire';

/** One product, and what its screen shows around it. */
export function productDetails() {
  const nativeHttp = inject(NativeHttp);
  const shop = inject(ShopClient);

  return {
    /** Fails when the shop does not know the product or its price is unreadable: it would be free of charge. */
    getProduct: (article: string) =>
      shop.record(RESTConfig.WS_CONSULT_ARTICLES, ProductMapper, { article }).pipe(
        tap(({ productCode }) => {
          if (StringUtils.isEmpty(productCode)) throw new Error('Unknown product');
        }),
      ),

    getProductAttributes: (productCode: string) =>
      shop.list(RESTConfig.WS_PRODUCT_ATTRIBUTES, ProductAttributeDetailMapper, { productCode }),

    getProductAttributesInfo: (productCode: string) =>
      shop.list(RESTConfig.WS_PRODUCT_ATTRIBUTES_INFO, ProductAttributeDetailMapper, { productCode }),

    getProductMedia: (productCode: string) =>
      shop.find(RESTConfig.WS_PRODUCT_IMAGES, ProductMediaMapper, { productCode }),

    /** The addresses of the pictures of a distributor's product, the default one first. */
    getExternalProductMedia: (productCode: string) =>
      defer(() => nativeHttp.get(RESTConfig.WS_GET_PRODUCT_IMAGES, { params: { codigo: productCode } })).pipe(
        map(({ body }) => readTexts(body)),
      ),

    getProductGroups: (productCode: string) =>
      shop.list(RESTConfig.WS_CONSULT_GROUPS, ProductGroupMapper, { productCode }),

    getDetBanner: () => shop.list(RESTConfig.WS_CONSULT_DET_ART_BANNER, DetArtBannerMapper),

    getRelatedProducts: (page: Partial<ProductRelated>) =>
      shop.list(RESTConfig.WS_RELATED_PRODUCTS, RelatedProductsMapper, page),

    getSimilarProducts: (page: Partial<ProductRelated>) =>
      shop.list(RESTConfig.WS_SIMILAR_PRODUCTS, RelatedProductsMapper, page),

    /** Nothing calls it. */
    registerProductWithoutAvailable: (shortage: ProductWithNotAvailable) =>
      shop.send(RESTConfig.WS_REGISTER_PRODUCT_WITHOUT_AVAILABLE, ProductWithNotAvailableMapper, shortage),
  };
}
