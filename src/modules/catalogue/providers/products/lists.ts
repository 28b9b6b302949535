import { inject } from '@angular/core';
import { RESTConfig } from '@/config/rest-config';
import { CarruselImage, CarruselImageMapper } from '@/modules/catalogue/model/carrusel-image';
import { OfferTitleMapper } from '@/modules/catalogue/model/offer';
import {
  ProductPage,
  productPage,
  ProductPageMapper,
  PublicProductPageMapper,
} from '@/modules/catalogue/model/product';
import { SeasonDetail, SeasonMapper, SeasonProductMapper } from '@/modules/catalogue/model/season';
import { ShopClient } from '@/modules/session/providers/shop-client';

const bannerPage = productPage(CarruselImageMapper.convertBannerModelToRequest);

/** The products of banners, promotions, categories and seasons, and those that the customer has viewed. */
export function productLists() {
  const shop = inject(ShopClient);

  const ofBanner = (resource: string) => (page: ProductPage, banner: CarruselImage) =>
    shop.list(resource, bannerPage, { ...banner, ...page });

  const ofCategory = (resource: string) => (categoryCode: string, pageId: number, pageRows: number) =>
    shop.list(resource, PublicProductPageMapper, { categoryCode, pageId, pageRows });

  return {
    getBannerProductList: ofBanner(RESTConfig.WS_BANNER_LIST_PRODUCTS),
    getBannerProductBrandList: ofBanner(RESTConfig.WS_BANNER_BRAND_PRODUCTS),
    getBannerProductProviderList: ofBanner(RESTConfig.WS_BANNER_PROVIDER_PRODUCTS),

    getCategorizedProducts: ofCategory(RESTConfig.WS_LOBBY_PRODUCTS_BY_CATEGORY),
    getCategorizedProductsResume: ofCategory(RESTConfig.WS_LOBBY_PRODUCTS_BY_CATEGORY_INI),

    getPromosSectionTitles: () => shop.list(RESTConfig.WS_PROMO_TITLE_LIST, OfferTitleMapper),

    getPromoProductsResume: (promoType: string, pageRows: number) =>
      shop.list(RESTConfig.WS_LOBBY_PROMO_PRODUCTS_INI, PublicProductPageMapper, {
        promoType,
        pageId: 1,
        pageRows,
      }),

    getSeasons: () => shop.list(RESTConfig.WS_LOBBY_SEASONS, SeasonMapper),

    getSeasonProducts: (page: Partial<SeasonDetail>) =>
      shop.list(RESTConfig.WS_CONSULT_SEASON_PRODUCTS, SeasonProductMapper, page),

    getRecentViewedProducts: (page: ProductPage) =>
      shop.list(RESTConfig.WS_USER_VIEWED_PRODUCTS, ProductPageMapper, page),
  };
}
