import { inject, Injectable } from '@angular/core';
import { defer, map, Observable, of, tap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { CategoryCachingService } from './caching-service';
import { CarruselImage, CarruselImageMapper } from '@/modules/catalogue/model/carrusel-image';
import { DetArtBanner, DetArtBannerMapper } from '@/modules/catalogue/model/det-art-banner';
import { OfferTitle, OfferTitleMapper } from '@/modules/catalogue/model/offer';
import { Product, ProductMapper, ProductRequest, withoutBlankRow } from '@/modules/catalogue/model/product';
import {
  ProductAttribute,
  ProductAttributeDetail,
  ProductAttributeDetailInfo,
  ProductAttributeDetailInfoMapper,
  ProductAttributeDetailMapper,
  ProductAttributeMapper,
} from '@/modules/catalogue/model/product-attribute';
import { ProductGroup, ProductGroupMapper } from '@/modules/catalogue/model/product-group';
import { ProductMedia, ProductMediaMapper } from '@/modules/catalogue/model/product-media';
import {
  ProductRecommendation,
  RecommendationMapper,
} from '@/modules/catalogue/model/product-recommendation';
import { ProductRelated, RelatedProductsMapper } from '@/modules/catalogue/model/product-related';
import {
  ProductFamilyCategorySearchMapper,
  ProductSearch,
  ProductSearchFamily,
  ProductSearchMapper,
  SearchAttribute,
  SearchAttributeValue,
} from '@/modules/catalogue/model/product-search';
import { Season, SeasonDetail, SeasonMapper, SeasonProductMapper } from '@/modules/catalogue/model/season';
import { SessionModel } from '@/modules/session/model/session-model';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { NativeHttp, NativeReply } from '@/platform/native-http';
import { RESTClient } from '@/util/rest-client';
import { StringUtils } from '@/util/string-utils';
import { optional } from '@/util/wire';

declare module '@/modules/session/model/session-keys' {
  interface SessionAttributes {
    [AppConfig.session.GLOBAL_CARRUSEL]: CarruselImage[];
    [AppConfig.session.GLOBAL_CARRUSEL_LOADED]: boolean;
  }
}

type Session = Partial<SessionModel>;
type Page = Partial<ProductRequest>;
type ProductKey = Pick<Product, 'productCode'> & Session;

/** The catalogue, as the shop's REST API tells it. */
@Injectable({ providedIn: 'root' })
export class ProductService {
  private readonly rest = inject(RESTClient);
  private readonly nativeHttp = inject(NativeHttp);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly cache = inject(CategoryCachingService);

  /** Fails when the shop does not know the product: an empty one would be free of charge. */
  getProduct(request: Partial<ProductRequest>): Observable<Product> {
    return this.rest.getRecord(RESTConfig.WS_CONSULT_ARTICLES, ProductMapper, request).pipe(
      map((product) => {
        if (!product || StringUtils.isEmpty(product.productCode)) throw new Error('Unknown product');
        return product;
      }),
    );
  }

  getProductAttributes(product: ProductKey): Observable<ProductAttributeDetail[]> {
    return this.rest.getList(RESTConfig.WS_PRODUCT_ATTRIBUTES, ProductAttributeDetailMapper, product);
  }

  getProductAttributesInfo(product: ProductKey): Observable<ProductAttributeDetailInfo[]> {
    return this.rest.getList(
      RESTConfig.WS_PRODUCT_ATTRIBUTES_INFO,
      ProductAttributeDetailInfoMapper,
      product,
    );
  }

  getProductMedia(product: ProductKey): Observable<ProductMedia | null> {
    return this.rest.getRecord(RESTConfig.WS_PRODUCT_IMAGES, ProductMediaMapper, product);
  }

  /** The reply's body lists the addresses of the pictures, the default one first. */
  getExternalProductMedia(productCode: string): Promise<NativeReply> {
    return this.nativeHttp.get(RESTConfig.WS_GET_PRODUCT_IMAGES, { params: { codigo: productCode } });
  }

  getProductGroups(product: ProductKey): Observable<ProductGroup[]> {
    return this.rest.getList(RESTConfig.WS_CONSULT_GROUPS, ProductGroupMapper, product);
  }

  getDetBanner(): Observable<DetArtBanner[]> {
    return this.rest
      .get(RESTConfig.WS_CONSULT_DET_ART_BANNER)
      .pipe(map((rows) => DetArtBannerMapper.convertResponseListToModelList(rows)));
  }

  getRelatedProducts(page: Partial<ProductRelated>): Observable<Product[]> {
    return this.everyRow(RESTConfig.WS_RELATED_PRODUCTS, RelatedProductsMapper.convertModelToRequest(page));
  }

  getSimilarProducts(page: Partial<ProductRelated>): Observable<Product[]> {
    return this.everyRow(RESTConfig.WS_SIMILAR_PRODUCTS, RelatedProductsMapper.convertModelToRequest(page));
  }

  getProductRecommendations(request: Partial<ProductRecommendation>): Observable<ProductRecommendation[]> {
    return this.rest.getList(RESTConfig.WS_CONSULT_RECOMMENDATION, RecommendationMapper, request);
  }

  addProductRecommendation(review: Partial<ProductRecommendation>): Observable<ProductRecommendation | null> {
    return this.rest.getRecord(RESTConfig.WS_ADD_RECOMMENDATION, RecommendationMapper, review);
  }

  getAttributes(session: Session): Observable<ProductAttribute[]> {
    return this.rest.getList(RESTConfig.WS_CONSULT_ATTRIBUTES, ProductAttributeMapper, session);
  }

  getRecentViewedProducts(page: Page): Observable<Product[]> {
    return this.products(RESTConfig.WS_USER_VIEWED_PRODUCTS, ProductMapper.convertModelToRequest(page));
  }

  getSavedProducts(session: Session): Observable<Product[]> {
    return this.everyRow(RESTConfig.WS_CONSULT_PRODUCTS_SAVED, ProductMapper.convertModelToRequest(session));
  }

  addSavedProducts(request: Partial<ProductRequest>): Observable<Product | null> {
    return this.rest.getRecord(RESTConfig.WS_ADD_PRODUCTS_SAVED, ProductMapper, request).pipe(map(answered));
  }

  deleteSavedProducts(request: Partial<ProductRequest>): Observable<Product | null> {
    return this.rest
      .getRecord(RESTConfig.WS_DELETE_PRODUCTS_SAVED, ProductMapper, request)
      .pipe(map(answered));
  }

  getCartBanner(): Observable<Product | null> {
    return this.rest
      .getVelmora('traecart_banner_quobi')
      .pipe(map((rows) => ProductMapper.convertResponseListToModelList(rows)[0] ?? null));
  }

  /** The health of the shop's database; `status` is "up" when all is well. */
  getdbStatus(): Observable<{ status?: string; message?: string } | null> {
    return this.rest.getWeb(RESTConfig.WS_GET_STATUS_DB).pipe(map((health) => health || null));
  }

  getSuggestedProducts(page: Page): Observable<Product[]> {
    return this.products(RESTConfig.WS_LOBBY_SUGGESTED_PRODUCTS, ProductMapper.convertModelToRequest(page));
  }

  getMySuggestedProducts(page: Page): Observable<Product[]> {
    return this.products(
      RESTConfig.WS_LOBBY_SUGGESTED_MY_INTEREST_PRODUCTS,
      ProductMapper.convertModelToRequest(page),
    );
  }

  getFavoritedProducts(page: Page): Observable<Product[]> {
    return this.products(RESTConfig.WS_LOBBY_FAVORITED_PRODUCTS, ProductMapper.convertModelToRequest(page));
  }

  getGlobalCarrusel(session?: Session | null): Observable<CarruselImage[]> {
    return this.carrusel(RESTConfig.WS_GENERAL_CARRUSEL, session).pipe(
      map(looped),
      tap({ error: () => this.sessionManager.clear(AppConfig.session.GLOBAL_CARRUSEL) }),
    );
  }

  getMainImageCarrusel(session: Session): Observable<CarruselImage[]> {
    return this.carrusel(RESTConfig.WS_LOBBY_MAIN_CARRUSEL, session);
  }

  getFeaturedImageCarrusel(session: Session): Observable<CarruselImage[]> {
    return this.carrusel(RESTConfig.WS_LOBBY_FEATURED_CARRUSEL, session).pipe(map(looped));
  }

  getNewProductsImageCarrusel(session: Session): Observable<CarruselImage[]> {
    return this.carrusel(RESTConfig.WS_LOBBY_NEW_PRODUCTS_CARRUSEL, session).pipe(map(looped));
  }

  getBannerProductList(page: Page, banner: CarruselImage): Observable<Product[]> {
    return this.bannerProducts(RESTConfig.WS_BANNER_LIST_PRODUCTS, page, banner);
  }

  getBannerProductBrandList(page: Page, banner: CarruselImage): Observable<Product[]> {
    return this.bannerProducts(RESTConfig.WS_BANNER_BRAND_PRODUCTS, page, banner);
  }

  getBannerProductProviderList(page: Page, banner: CarruselImage): Observable<Product[]> {
    return this.bannerProducts(RESTConfig.WS_BANNER_PROVIDER_PRODUCTS, page, banner);
  }

  getPromosSectionTitles(session: Session): Observable<OfferTitle[]> {
    return this.rest.getList(RESTConfig.WS_PROMO_TITLE_LIST, OfferTitleMapper, session);
  }

  getPromoProducts(session: Session | null, promoType: string, pageId: number, pageRows: number) {
    const query = guestQuery(session, { promoType, pageId, pageRows });
    return this.products(RESTConfig.WS_LOBBY_PROMO_PRODUCTS, query);
  }

  getPromoProductsResume(session: Session | null, promoType: string, pageRows: number) {
    const query = guestQuery(session, { promoType, pageId: 1, pageRows });
    return this.products(RESTConfig.WS_LOBBY_PROMO_PRODUCTS_INI, query);
  }

  getCategorizedProducts(session: Session | null, categoryCode: string, pageId: number, pageRows: number) {
    const query = guestQuery(session, { categoryCode, pageId, pageRows });
    return this.products(RESTConfig.WS_LOBBY_PRODUCTS_BY_CATEGORY, query);
  }

  getCategorizedProductsResume(
    session: Session | null,
    categoryCode: string,
    pageId: number,
    pageRows: number,
  ) {
    const query = guestQuery(session, { categoryCode, pageId, pageRows });
    return this.products(RESTConfig.WS_LOBBY_PRODUCTS_BY_CATEGORY_INI, query);
  }

  getSeasons(session: Session): Observable<Season[]> {
    return this.rest.getList(RESTConfig.WS_LOBBY_SEASONS, SeasonMapper, session);
  }

  getSeasonProducts(page: Partial<SeasonDetail>): Observable<Product[]> {
    return this.products(
      RESTConfig.WS_CONSULT_SEASON_PRODUCTS,
      SeasonProductMapper.convertModelToRequest(page),
    );
  }

  search(search: Partial<ProductSearch>): Observable<Product[]> {
    return this.products(RESTConfig.WS_LOOK_PRODUCTS, ProductSearchMapper.convertModelToRequest(search));
  }

  /** Every product carries the tag, so that a caller can tell its latest search from earlier ones. */
  searchNew(search: Partial<ProductSearch>, tag: Product['lastSearch']): Observable<Product[]> {
    return this.products(
      RESTConfig.WS_LOOK_PRODUCTS_NEW_V2,
      ProductSearchMapper.convertModelToRequest(search),
      tag,
    );
  }

  searchSimilar(search: Partial<ProductSearch>): Observable<Product[]> {
    return this.products(
      RESTConfig.WS_LOOK_SIMILAR_PRODUCTS,
      ProductSearchMapper.convertModelToRequest(search),
    );
  }

  searchFiltered(search: Partial<ProductSearch>): Observable<Product[]> {
    const query = ProductSearchMapper.convertModelToFilterRequest(search);
    return this.products(RESTConfig.WS_LOOK_PRODUCTS_BY_FILTER, query);
  }

  getFilterAttributes(search: Partial<ProductSearch>): Observable<SearchAttribute[]> {
    return this.rest
      .get(RESTConfig.WS_LOOK_PRODUCTS_FILTERS, ProductSearchMapper.convertModelToFilterRequest(search))
      .pipe(map((rows) => ProductMapper.convertResponseSearchAttListToModelList(rows)));
  }

  getFilterAttributeValues(search: Partial<ProductSearch>): Observable<SearchAttributeValue[]> {
    return this.rest
      .get(
        RESTConfig.WS_LOOK_PRODUCTS_FILTERS_VALUES,
        ProductSearchMapper.convertModelToFilterRequest(search),
      )
      .pipe(map((rows) => ProductMapper.convertResponseSearchAttValueListToModelList(rows)));
  }

  searchByCategoryAndFamily(search: Partial<ProductSearchFamily>): Observable<Product[]> {
    const query = ProductFamilyCategorySearchMapper.convertModelToRequest(search);
    return this.everyRow(RESTConfig.WS_SEARCH_BY_FAMILY_OR_CATEGORY, query);
  }

  /** Asks the shop once for each page that holds products; the home empties the cache. */
  searchByFamilyVorn(search: Partial<ProductSearchFamily>): Observable<Product[]> {
    return defer(() => {
      const resource = RESTConfig.WS_LOBBY_CATEGORY_VORN_PRODUCTS;
      const query = ProductFamilyCategorySearchMapper.convertModelToRequest(search);
      const key = `${resource}?${query}`;
      const page = this.cache.getPage(key);
      if (page?.length) return of(page);
      return this.products(resource, query).pipe(tap((products) => this.cache.addPage(key, products)));
    });
  }

  /** Past searches, the text of each in `description`. */
  getSearchCriteriaHistory(page: Page): Observable<Product[]> {
    return this.everyRow(RESTConfig.WS_SEARCH_HISTORY_QUERY, ProductMapper.convertModelToRequest(page));
  }

  addSearchCriteriaHistory(term: Partial<ProductRequest>): Observable<Product | null> {
    return this.rest
      .getFirst(RESTConfig.WS_SEARCH_HISTORY_ADD, ProductMapper.convertSearchTermModelToRequest(term))
      .pipe(map(optional(ProductMapper.convertResponseToModel)));
  }

  private carrusel(resource: string, session?: Session | null): Observable<CarruselImage[]> {
    return this.rest
      .getList(resource, CarruselImageMapper, session)
      .pipe(map((images) => images.filter(({ image }) => StringUtils.isNotEmpty(image))));
  }

  private bannerProducts(resource: string, page: Page, banner: CarruselImage): Observable<Product[]> {
    return this.products(resource, CarruselImageMapper.convertBannerModelToRequest(page, banner));
  }

  private products(resource: string, query: string, tag?: Product['lastSearch']): Observable<Product[]> {
    return this.rest
      .get(resource, query)
      .pipe(map((rows) => ProductMapper.convertResponseListToModelList(withoutBlankRow(rows), tag)));
  }

  /** The lists whose callers look for the shop's one blank row themselves. */
  private everyRow(resource: string, query: string): Observable<Product[]> {
    return this.rest
      .get(resource, query)
      .pipe(map((rows) => ProductMapper.convertResponseListToModelList(rows)));
  }
}

/** The request of lists that a guest reads too: a session counts only when it is a customer's. */
function guestQuery(session: Session | null, request: Page): string {
  const known = (id?: number | null) => (id && id > 0 ? id : null);
  return ProductMapper.convertModelToRequest({
    ...request,
    userId: known(session?.userId),
    token: known(session?.token),
  });
}

/** The sliders that show these pictures go round; a few would leave gaps. */
function looped(images: CarruselImage[]): CarruselImage[] {
  return [...images, ...images, ...images, ...images];
}

/** A reply that names no product and says nothing is no answer. */
function answered(reply: Product | null): Product | null {
  return [reply?.productCode, reply?.state, reply?.message].every(StringUtils.isEmpty) ? null : reply;
}
