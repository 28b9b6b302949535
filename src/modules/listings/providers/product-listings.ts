import { InjectionToken } from '@angular/core';
import { of, throwError } from 'rxjs';
import { AppConfig } from '@/config/config';
import { ListingSource, ProductListingService } from './product-listing-service';

const { promoDailyOffersCode, promoRegularOffersCode, defaultWishListPageSize } = AppConfig.app;

const listing = (name: string, source: ListingSource) =>
  new InjectionToken(name, { providedIn: 'root', factory: () => new ProductListingService(source) });

const promotions =
  (type: string): ListingSource['fetch'] =>
  ({ products }, request) =>
    products.getPromoProducts(type, request.pageId, request.pageRows);

/** Shows what it is given. */
export const ProductDefaultListingService = listing('ProductDefaultListingService', { fetch: () => of([]) });

export const ProductSuggestedListingService = listing('ProductSuggestedListingService', {
  afterReset: 'keep',
  fetch: ({ products }, request) => products.getSuggestedProducts(request),
});

export const ProductFavoriteListingService = listing('ProductFavoriteListingService', {
  afterReset: 'keep',
  fetch: ({ products }, request) => products.getFavoritedProducts(request),
});

export const ProductHistoryListingService = listing('ProductHistoryListingService', {
  firstRows: 30,
  fetch: ({ products }, request) => products.getRecentViewedProducts(request),
});

export const PromosDailyService = listing('PromosDailyService', {
  afterReset: 'keep',
  fetch: promotions(promoDailyOffersCode),
});

export const PromosRegularService = listing('PromosRegularService', {
  afterReset: 'keep',
  fetch: promotions(promoRegularOffersCode),
});

export const PromosFinalizingListingService = listing('PromosFinalizingListingService', {
  afterReset: 'empty',
  fetch: promotions(promoRegularOffersCode),
});

export const ProductByCategoryService = listing('ProductByCategoryService', {
  fetch: ({ products }, request) =>
    products.getCategorizedProducts(request.categoryCode ?? '', request.pageId, request.pageRows),
});

export const ProductFamilyListingService = listing('ProductFamilyListingService', {
  fetch: ({ products }, { pageId: page, pageRows: records, ...request }) =>
    products.searchByCategoryAndFamily({ ...request, page, records }),
});

export const ProductSectionListingService = listing('ProductSectionListingService', {
  afterReset: 'keep',
  fetch: ({ sections }, { pageId: page, pageRows: records, ...request }) =>
    sections.getSectionsProducts({ ...request, page, records }),
});

export const ProductSeasonsListingService = listing('ProductSeasonsListingService', {
  fetch: ({ products }, request) => products.getSeasonProducts(request),
});

export const ProductSimilarListingService = listing('ProductSimilarListingService', {
  fetch: ({ products }, request) => products.getSimilarProducts({ ...request, userId: null }),
});

export const ProductSearchListingService = listing('ProductSearchListingService', {
  search: true,
  fetch: ({ products }, request) => products.search(request),
});

export const ProductWishlistListingService = listing('ProductWishlistListingService', {
  whole: true,
  pageRows: defaultWishListPageSize,
  fetch: ({ wishLists }, request) =>
    request.userId
      ? wishLists.getWhishListProducts(request)
      : throwError(() => new Error('Wish lists need a signed-in customer')),
});
