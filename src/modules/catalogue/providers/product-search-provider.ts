import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { firstValueFrom, map, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { settings } from '@/config/settings';
import { Product, ProductMapper } from '@/modules/catalogue/model/product';
import {
  readRecommendations,
  readSearchResponse,
  SearchEvent,
  SearchHit,
  SearchRecommendationRequest,
  SearchRecommendationResponse,
  SearchRequest,
  SearchResponse,
  StockDecrease,
  StockItem,
} from '@/modules/catalogue/model/search-proxy';
import { failWithError, RequestError } from '@/util/request-error';
import { readText, rowOf } from '@/util/wire';

/** Discounts of up to so many per cent get the animated badge. */
const BADGE_MAX_DISCOUNT = 30;

const priceToPay = (hit: SearchHit): number => Number(hit.discountPrice || hit.price || 0);

/** The shop's search engine. */
@Injectable({ providedIn: 'root' })
export class ProductSearchProvider {
  private readonly http = inject(HttpClient);

  search(params: SearchRequest): Observable<SearchResponse> {
    return this.post(RESTConfig.WS_ENGINE_SEARCH, params).pipe(map(readSearchResponse));
  }

  recommendationsPromise(params: SearchRecommendationRequest): Observable<SearchRecommendationResponse> {
    return this.post(RESTConfig.WS_ENGINE_RECOMMENDATIONS, params).pipe(map(readRecommendations));
  }

  async view(params: SearchEvent): Promise<void> {
    await firstValueFrom(this.post(RESTConfig.WS_ENGINE_VIEW, params));
  }

  async click(params: SearchEvent): Promise<void> {
    await firstValueFrom(this.post(RESTConfig.WS_ENGINE_CLICK, params));
  }

  async conversion(params: SearchEvent): Promise<void> {
    await firstValueFrom(this.post(RESTConfig.WS_ENGINE_CONVERSION, params));
  }

  /** Gives the search back the stock of an order whose lines were released. */
  async increaseStockItemPirelService(params: { id_ordencompra: number }): Promise<void> {
    await firstValueFrom(this.post(RESTConfig.WS_ENGINE_RESTORE_STOCK, params));
  }

  decreaseStockItem(item: StockItem): Promise<unknown> {
    return firstValueFrom(this.post(RESTConfig.WS_ENGINE_DECREASE_STOCK, item));
  }

  /** Nothing calls it. One product after the other. It never rejects: each product has its own result. */
  async algoliaDecreaseStock(products: StockItem[]): Promise<StockDecrease[]> {
    const results: StockDecrease[] = [];
    for (const item of products) {
      const product = item.objectID;
      try {
        results.push({ success: true, product, response: await this.decreaseStockItem(item) });
      } catch (failure) {
        results.push({ success: false, product, ...describe(failure) });
      }
    }
    return results;
  }

  formatSearchResult(hit: SearchHit): Product {
    const { defaultYES: yes, defaultNO: no } = AppConfig.app;
    const discount = Math.round(hit.discountPercentage || 0);
    const badge = discount > 0 && discount <= BADGE_MAX_DISCOUNT;
    return {
      ...ProductMapper.convertResponseToModel({}),
      productCode: hit.objectID,
      key: hit.key,
      description: hit.name,
      image: hit.gallery?.[0] ?? '',
      imageType: 'imagen',
      price: priceToPay(hit),
      realPrice: hit.price ?? 0,
      discountPercentage: discount,
      isPromo: (hit.discountPercentage || 0) > 0 ? yes : no,
      promoExpiration: 0,
      isGroup: hit.isGrouped || no,
      groupLabel: hit.groupAttribute || '',
      availableUnits: hit.stock ?? null,
      isAvailable: (hit.stock || 0) > 0 ? yes : no,
      searchQuantity: 0,
      searchPaginationId: '0',
      icon: badge ? settings.promotionBadge : null,
      allowFiltering: no,
    };
  }

  /** The lowest and the highest price to pay; 0 and 0 without hits, or when one has a price that is no number. */
  getMinMaxPrice(hits: SearchHit[]): { min: number; max: number } {
    const prices = hits.map(priceToPay);
    const [min, max] = [Math.min(...prices), Math.max(...prices)];
    return Number.isFinite(min + max) ? { min, max } : { min: 0, max: 0 };
  }

  private post(url: string, body: object): Observable<unknown> {
    return this.http.post(url, body).pipe(failWithError());
  }
}

function describe(failure: unknown): { error: string; status: number } {
  if (failure instanceof RequestError && failure.reported instanceof HttpErrorResponse) {
    const { message, status } = failure.reported;
    return { error: readText(rowOf(failure.reported.error)['message']) || message, status };
  }
  return { error: failure instanceof Error ? failure.message : 'Error desconocido', status: 0 };
}
