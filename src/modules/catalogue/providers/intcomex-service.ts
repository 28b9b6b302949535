import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { catchError, defer, firstValueFrom, map, Observable, of } from 'rxjs';
import { RESTConfig } from '@/config/rest-config';
import { settings } from '@/config/settings';
import { Product } from '@/modules/catalogue/model/product';
import { NativeHttp, NativeReply } from '@/platform/native-http';
import { clean } from '@/util/clean';

/** What a distributor holds of a product, with what the caller gave to know the answer by. */
export interface ExternalStockResult<D = unknown> {
  inv: number;
  /** The distributor's stock could not be read; `inv` is 0 then. */
  failed: boolean;
  detail: D;
  product: Product | null;
  idx: number;
}

export interface ExternalOrderLine {
  sku: string;
  quantity: number;
  provider: string;
  amount: number;
}

/** Products that the shop sells from a distributor's stock, and the makers' texts about them. */
@Injectable({ providedIn: 'root' })
export class IntcomexService {
  private readonly http = inject(HttpClient);
  private readonly nativeHttp = inject(NativeHttp);

  /** Never fails. */
  getProductDataIntComex<D>(
    sku: string,
    provider: string,
    detail: D,
    product: Product | null,
    idx: number,
  ): Observable<ExternalStockResult<D>> {
    return this.productData(sku, provider).pipe(
      map(unitsInStock),
      catchError((failure: unknown) => {
        console.warn('Distributor stock', clean(failure));
        return of(null);
      }),
      map((units) => ({ inv: units ?? 0, failed: units === null, detail, product, idx })),
    );
  }

  /** The distributor's record of a product, or the failure in its place. */
  getFullProductDataIntComex(sku: string, provider: string): Observable<unknown> {
    return this.productData(sku, provider).pipe(
      map(({ body }) => body),
      catchError((failure: unknown) => {
        console.warn('Distributor product', clean(failure));
        return of(failure);
      }),
    );
  }

  /** Whether the distributors can serve the lines of an order: `orderStock` reads the answer. */
  getProductsDataExternalAreAvailableAwait(params: { data: ExternalOrderLine[] }): Observable<unknown> {
    return this.http.post(RESTConfig.WS_CONSULT_ARTICLES_BUNDLE_EXTERNAL, params);
  }

  async placeOrderExternal(params: { data: ExternalOrderLine[]; order: number }): Promise<void> {
    await firstValueFrom(this.http.post(RESTConfig.WS_PLACE_ORDER_EXTERNAL, params));
  }

  getProductIcecat(mpn: string, brand: string): Promise<NativeReply> {
    return this.nativeHttp.get(RESTConfig.WS_CONSULT_ARTICLES_ICECAT, {
      params: { ProductCode: mpn, Brand: brand, Language: 'es_MX', UserName: settings.contentServiceUser },
    });
  }

  /** The address comes from outside: nothing but a web page is fetched. */
  async getProductStoryFromHtml(url: string): Promise<NativeReply> {
    if (!/^https?:$/.test(new URL(url).protocol)) throw new Error('Not the address of a web page');
    return this.nativeHttp.get(url, { headers: { Accept: 'text/html' } });
  }

  private productData(sku: string, provider: string): Observable<NativeReply> {
    return defer(() =>
      this.nativeHttp.get(RESTConfig.WS_CONSULT_EXTERNAL_ARTICLES, { params: { sku, provider } }),
    );
  }
}

/** Null when the answer does not tell. */
function unitsInStock({ status, body }: NativeReply): number | null {
  const { InStock, data } = (body ?? {}) as { InStock?: number; data?: { INSTOCK?: number } };
  return status === 200 ? ((InStock || data?.INSTOCK) ?? InStock ?? null) : null;
}

interface StockLine {
  overRange?: boolean;
  InStock?: number | null;
}

const isShort = (line: StockLine) => line.overRange === true || (line.InStock ?? 1) <= 0;

/**
 * Reads the answer about an order's lines. It comes as their list, or as a record that tells by its `status`
 * whether the check ran and holds the list as `data`.
 */
export function orderStock(answer: unknown): 'available' | 'short' | 'unknown' {
  const { status, data } = (
    Array.isArray(answer) ? { status: answer.length ? 'success' : '', data: answer } : (answer ?? {})
  ) as { status?: string; data?: StockLine[] };
  if (status !== 'success' || !Array.isArray(data)) return 'unknown';
  return data.some(isShort) ? 'short' : 'available';
}
