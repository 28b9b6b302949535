import { inject } from '@angular/core';
import { RESTConfig } from '@/config/rest-config';
import {
  ProductMapper,
  ProductPage,
  productPage,
  productRows,
  SearchTermMapper,
} from '@/modules/catalogue/model/product';
import {
  ProductFamilyCategorySearchMapper,
  ProductSearch,
  ProductSearchFamily,
  ProductSearchMapper,
  SearchAttributeMapper,
  SearchAttributeValueMapper,
} from '@/modules/catalogue/model/product-search';
import { CategoryCachingService } from '@/modules/catalogue/providers/caching-service';
import { SessionService } from '@/modules/session/providers/session-service';
import { ShopClient } from '@/modules/session/providers/shop-client';

type Search = Partial<ProductSearch>;
type Family = Partial<ProductSearchFamily>;

const searchQuery = ProductSearchMapper.convertModelToRequest;
const filterQuery = ProductSearchMapper.convertModelToFilterRequest;
const familyQuery = ProductFamilyCategorySearchMapper.convertModelToRequest;

/** The search by text and by family, its filters, and the customer's past searches. */
export function productSearches() {
  const cache = inject(CategoryCachingService);
  const session = inject(SessionService);
  const shop = inject(ShopClient);

  return {
    search: (search: Search) => shop.list(RESTConfig.WS_LOOK_PRODUCTS, productPage(searchQuery), search),

    searchNew: (search: Search) =>
      shop.list(RESTConfig.WS_LOOK_PRODUCTS_NEW_V2, productPage(searchQuery), search),

    searchSimilar: (search: Search) =>
      shop.list(RESTConfig.WS_LOOK_SIMILAR_PRODUCTS, productPage(searchQuery), search),

    searchFiltered: (search: Search) =>
      shop.list(RESTConfig.WS_LOOK_PRODUCTS_BY_FILTER, productPage(filterQuery), search),

    getFilterAttributes: (search: Search) =>
      shop.list(RESTConfig.WS_LOOK_PRODUCTS_FILTERS, SearchAttributeMapper, search),

    /** A row holds nothing but its value, so a "0" at the end is a size, not the blank row that ends a list. */
    getFilterAttributeValues: (search: Search) =>
      shop.everyRow(RESTConfig.WS_LOOK_PRODUCTS_FILTERS_VALUES, SearchAttributeValueMapper, search),

    searchByCategoryAndFamily: (family: Family) =>
      shop.list(RESTConfig.WS_SEARCH_BY_FAMILY_OR_CATEGORY, productRows(familyQuery), family),

    /** Nothing calls it. */
    searchByFamily: (family: Family) =>
      shop.list(RESTConfig.WS_SEARCH_BY_FAMILY, productRows(familyQuery), family),

    /** Requests each page that holds products once per session; the home empties the cache. */
    searchByFamilyVorn: (family: Family) =>
      cache.page(
        () => familyQuery({ ...session.toModel(), ...family }),
        shop.list(RESTConfig.WS_LOBBY_CATEGORY_VORN_PRODUCTS, productPage(familyQuery), family),
      ),

    /** Nothing calls it. The text of each search is in `description`. */
    getSearchCriteriaHistory: (page: ProductPage) =>
      shop.list(RESTConfig.WS_SEARCH_HISTORY_QUERY, productRows(ProductMapper.convertModelToRequest), page),

    addSearchCriteriaHistory: (description: string) =>
      shop.send(RESTConfig.WS_SEARCH_HISTORY_ADD, SearchTermMapper, { description }),
  };
}
