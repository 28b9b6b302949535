/*
 * Declares one injection token for each kind of product listing. Behind each token is a
 * ProductListingService built from a small source object. The source's fetch chooses which request
 * to make on the pages object it is handed, and its other fields go to the service along with it.
 * Declaring the tokens requests nothing, since fetch is only passed on here.
 */
import { InjectionToken } from '@angular/core';
import { of } from 'rxjs';
import { AppConfig } from '@/config/config';
import { ListingSource, ProductListingService } from './product-listing-service';

/**
 * Read once, when this module loads: reassigning these settings in AppConfig.app later does not
 * reach the listings below.
 */
const { promoDailyOffersCode, promoRegularOffersCode, defaultWishListPageSize } = AppConfig.app;

/**
 * Angular runs the factory at the token's first injection and keeps the result in the root
 * injector, so those who inject the same token there share one service and its state. Two tokens
 * have separate services even where their sources are alike.
 */
const listing = (name: string, source: ListingSource) =>
  new InjectionToken(name, { providedIn: 'root', factory: () => new ProductListingService(source) });

/**
 * Binds the promotion code when the listing is declared; pages and request arrive only when the
 * returned fetch is called.
 */
const promotions =
  (type: string): ListingSource['fetch'] =>
  (pages, request) =>
    pages.promotions(type, request);

/** Shows what it is given. */
export const ProductDefaultListingService = listing('ProductDefaultListingService', { fetch: () => of([]) });

export const ProductSuggestedListingService = listing('ProductSuggestedListingService', {
  afterReset: 'keep',
  fetch: (pages, request) => pages.suggested(request),
});

export const ProductFavoriteListingService = listing('ProductFavoriteListingService', {
  afterReset: 'keep',
  fetch: (pages, request) => pages.favourites(request),
});

export const ProductHistoryListingService = listing('ProductHistoryListingService', {
  firstRows: 30,
  fetch: (pages, request) => pages.history(request),
});

export const PromosDailyService = listing('PromosDailyService', {
  afterReset: 'keep',
  fetch: promotions(promoDailyOffersCode),
});

export const PromosRegularService = listing('PromosRegularService', {
  afterReset: 'keep',
  fetch: promotions(promoRegularOffersCode),
});

/**
 * Fetches with the same code as PromosRegularService and differs only in afterReset. It needs a
 * token of its own because the source is fixed when the service is built.
 */
export const PromosFinalizingListingService = listing('PromosFinalizingListingService', {
  afterReset: 'empty',
  fetch: promotions(promoRegularOffersCode),
});

export const ProductByCategoryService = listing('ProductByCategoryService', {
  fetch: (pages, request) => pages.category(request),
});

export const ProductFamilyListingService = listing('ProductFamilyListingService', {
  fetch: (pages, request) => pages.family(request),
});

export const ProductSectionListingService = listing('ProductSectionListingService', {
  afterReset: 'keep',
  fetch: (pages, request) => pages.section(request),
});

export const ProductSeasonsListingService = listing('ProductSeasonsListingService', {
  fetch: (pages, request) => pages.season(request),
});

export const ProductSimilarListingService = listing('ProductSimilarListingService', {
  fetch: (pages, request) => pages.similar(request),
});

export const ProductSearchListingService = listing('ProductSearchListingService', {
  search: true,
  fetch: (pages, request) => pages.search(request),
});

export const ProductWishlistListingService = listing('ProductWishlistListingService', {
  whole: true,
  pageRows: defaultWishListPageSize,
  fetch: (pages, request) => pages.wishList(request),
});
