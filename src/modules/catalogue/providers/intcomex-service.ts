import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { catchError, defer, firstValueFrom, map, Observable, of } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { settings } from '@/config/settings';
import {
  ExternalOrderLine,
  MakerPart,
  makerPart,
  OrderStock,
  orderStock,
  unitsInStock,
} from '@/modules/catalogue/model/distributor';
import { MakerContent, readMakerContent } from '@/modules/catalogue/model/maker-content';
import { Product } from '@/modules/catalogue/model/product';
import { NativeHttp, NativeReply } from '@/platform/http/native-http';
import { clean } from '@/util/clean';
import { failWithError } from '@/util/request-error';

type DistributedProduct = Pick<Product, 'sku' | 'provider'>;

/** Products that the shop sells from a distributor's stock, and the makers' texts about them. */
@Injectable({ providedIn: 'root' })
export class IntcomexService {
  private readonly http = inject(HttpClient);
  private readonly nativeHttp = inject(NativeHttp);

  /** The units that the distributor holds. Never fails: null when it does not say. */
  getProductDataIntComex(product: DistributedProduct): Observable<number | null> {
    return this.productData(product).pipe(
      map(({ status, body }) => (status === 200 ? unitsInStock(body) : null)),
      catchError((failure: unknown) => {
        console.warn('Distributor stock', clean(failure));
        return of(null);
      }),
    );
  }

  /** What the content service knows the product by. Never fails: null when the distributor does not say. */
  getFullProductDataIntComex(product: DistributedProduct): Observable<MakerPart | null> {
    return this.productData(product).pipe(
      map(({ body }) => makerPart(body)),
      catchError((failure: unknown) => {
        console.warn('Distributor product', clean(failure));
        return of(null);
      }),
    );
  }

  /** Whether the distributors can serve the lines of an order. */
  getProductsDataExternalAreAvailableAwait(params: { data: ExternalOrderLine[] }): Observable<OrderStock> {
    return this.post(RESTConfig.WS_CONSULT_ARTICLES_BUNDLE_EXTERNAL, params).pipe(map(orderStock));
  }

  async placeOrderExternal(params: { data: ExternalOrderLine[]; order: number }): Promise<void> {
    await firstValueFrom(this.post(RESTConfig.WS_PLACE_ORDER_EXTERNAL, params));
  }

  getProductIcecat(mpn: string, brand: string): Observable<MakerContent | null> {
    const params = {
      ProductCode: mpn,
      Brand: brand,
      Language: 'es_MX',
      UserName: settings.contentServiceUser,
    };
    return defer(() => this.nativeHttp.get(RESTConfig.WS_CONSULT_ARTICLES_ICECAT, { params })).pipe(
      map(({ body }) => readMakerContent(body)),
    );
  }

  /** The address comes from outside: nothing but a web page is fetched. */
  async getProductStoryFromHtml(url: string): Promise<NativeReply> {
    const { protocol, href } = new URL(url);
    if (!/^https?:$/.test(protocol)) throw new Error('Not the address of a web page');
    return this.nativeHttp.get(href, { headers: { Accept: 'text/html' }, isForeign: true });
  }

  private productData({ sku, provider }: DistributedProduct): Observable<NativeReply> {
    return defer(() =>
      this.nativeHttp.get(RESTConfig.WS_CONSULT_EXTERNAL_ARTICLES, {
        params: { sku, provider },
        // Longer than usual: if the distributor does not answer in time, the cart shows the product as sold out.
        timeoutMs: AppConfig.app.timeout,
      }),
    );
  }

  private post(url: string, body: object): Observable<unknown> {
    return this.http.post(url, body).pipe(failWithError());
  }
}
