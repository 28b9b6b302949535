import { inject } from '@angular/core';
import { defer, map } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { DetArtBannerMapper } from '@/modules/catalogue/model/det-art-banner';
import { Product, ProductMapper, ProductRequest } from '@/modules/catalogue/model/product';
import { ProductAttributeDetailMapper } from '@/modules/catalogue/model/product-attribute';
import { ProductGroupMapper } from '@/modules/catalogue/model/product-group';
import { ProductMediaMapper } from '@/modules/catalogue/model/product-media';
import { ProductRelated, RelatedProductsMapper } from '@/modules/catalogue/model/product-related';
import { hasProductCode } from '@/modules/catalogue/model/product-utils';
import {
  ProductWithNotAvailable,
  ProductWithNotAvailableMapper,
} from '@/modules/catalogue/model/product-with-not-available';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { NativeHttp } from '@/platform/http/native-http';
import { firstRow } from '@/platform/http/rest-client';
import { confirmEmpty } from '@/util/confirm-empty';
import { ListMapper, readTexts, required } from '@/util/wire';

/** A list of one product, or of none. Only a list without a message says that there is none; the rest are failures. */
const oneProduct: ListMapper<Partial<ProductRequest>, Product> = {
  convertModelToRequest: ProductMapper.convertModelToRequest,
  convertResponseListToModelList: (reply) => {
    const product = ProductMapper.convertResponseToModel(firstRow(reply));
    if (hasProductCode(product)) return [product];
    if (!Array.isArray(reply) || product.message) throw new Error(product.message || 'Respuesta vacía');
    return [];
  },
};

/** One product, and what its screen shows around it. */
export function productDetails() {
  const nativeHttp = inject(NativeHttp);
  const shop = inject(ShopClient);

  /** Null when the shop has no such product. Fails when its price is unreadable: it would be free of charge. */
  const findProduct = (article: string) =>
    shop.everyRow(RESTConfig.WS_CONSULT_ARTICLES, oneProduct, { article }).pipe(
      confirmEmpty(),
      map(([product]) => product ?? null),
    );

  return {
    findProduct,

    /** Fails without a product, too. */
    getProduct: (article: string) =>
      findProduct(article).pipe(map(required((product: Product) => product, 'Unknown product'))),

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
