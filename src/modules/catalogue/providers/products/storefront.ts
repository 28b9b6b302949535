import { inject } from '@angular/core';
import { map, tap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { CarruselImage, CarruselImageMapper } from '@/modules/catalogue/model/carrusel-image';
import { readHealth } from '@/modules/catalogue/model/health';
import { ProductPage, ProductPageMapper, PublicProductPageMapper } from '@/modules/catalogue/model/product';
import { ProductAttributeMapper } from '@/modules/catalogue/model/product-attribute';
import { SessionModel } from '@/modules/session/model/session-model';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { RESTClient } from '@/platform/http/rest-client';
import { StringUtils } from '@/util/string-utils';
import { optional } from '@/util/wire';

declare module '@/modules/session/model/session-keys' {
  interface SessionAttributes {
    [AppConfig.session.GLOBAL_CARRUSEL]: CarruselImage[];
    [AppConfig.session.GLOBAL_CARRUSEL_LOADED]: boolean;
  }
}

/** What the start and the home's first tabs show. */
export function storefront() {
  const rest = inject(RESTClient);
  const sessionManager = inject(SessionManagerService);
  const shop = inject(ShopClient);

  const carrusel = (resource: string, credentials?: SessionModel) =>
    shop
      .list(resource, CarruselImageMapper, credentials)
      .pipe(map((images) => images.filter(({ image }) => StringUtils.isNotEmpty(image))));

  return {
    /** Null when the response has no body. */
    getdbStatus: () => rest.getWeb(RESTConfig.WS_GET_STATUS_DB).pipe(map(optional(readHealth))),

    getAttributes: () => shop.list(RESTConfig.WS_CONSULT_ATTRIBUTES, ProductAttributeMapper),

    /** `anonymous` requests it as a guest would, whoever is signed in. */
    getGlobalCarrusel: ({ anonymous = false } = {}) =>
      carrusel(RESTConfig.WS_GENERAL_CARRUSEL, anonymous ? { userId: null, token: null } : undefined).pipe(
        tap({ error: () => sessionManager.clear(AppConfig.session.GLOBAL_CARRUSEL) }),
      ),

    getMainImageCarrusel: () => carrusel(RESTConfig.WS_LOBBY_MAIN_CARRUSEL),

    getFeaturedImageCarrusel: () => carrusel(RESTConfig.WS_LOBBY_FEATURED_CARRUSEL),

    getNewProductsImageCarrusel: () => carrusel(RESTConfig.WS_LOBBY_NEW_PRODUCTS_CARRUSEL),

    getSuggestedProducts: (page: ProductPage) =>
      shop.list(RESTConfig.WS_LOBBY_SUGGESTED_PRODUCTS, ProductPageMapper, page),

    getMySuggestedProducts: (page: ProductPage) =>
      shop.list(RESTConfig.WS_LOBBY_SUGGESTED_MY_INTEREST_PRODUCTS, ProductPageMapper, page),

    getFavoritedProducts: (page: ProductPage) =>
      shop.list(RESTConfig.WS_LOBBY_FAVORITED_PRODUCTS, ProductPageMapper, page),

    getPromoProducts: (promoType: string, pageId: number, pageRows: number) =>
      shop.list(RESTConfig.WS_LOBBY_PROMO_PRODUCTS, PublicProductPageMapper, { promoType, pageId, pageRows }),
  };
}
