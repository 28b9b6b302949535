import { inject, Injectable } from '@angular/core';
import { catchError, firstValueFrom, map, Observable, of } from 'rxjs';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { CouponMapper, CouponRequest } from '@/modules/orders/model/coupon';
import { PurchaseOrder, PurchaseOrderMapper } from '@/modules/orders/model/purchase-order';
import {
  PurchaseOrderDetail,
  PurchaseOrderDetailMapper,
  withOwnKeys,
} from '@/modules/orders/model/purchase-order-detail';
import { RefundLine, toRefundLine } from '@/modules/orders/model/refund-line';
import {
  PurchaseOrderTrackingEntry,
  readPostalEntries,
  readTrackingEntry,
} from '@/modules/orders/model/tracking';
import { SessionService } from '@/modules/session/providers/session-service';
import { ShopClient } from '@/modules/session/providers/shop-client';
import { NativeHttp, NativeReply, timeLimits } from '@/platform/http/native-http';
import { NativeRESTClient } from '@/platform/http/native-rest-client';
import { RESTClient } from '@/platform/http/rest-client';
import { fromRows, readFlag, required } from '@/util/wire';
import { cartStep, PurchaseLog } from './purchase-log';
import { ShopAmounts } from './shop-amounts';

const INVALID_RESPONSE = 'Respuesta no es valida';

/** Orders and their lines at the shop. The `status` of a line in a response tells whether the shop agreed. */
@Injectable({ providedIn: 'root' })
export class PurchaseOrderService {
  private readonly amounts = inject(ShopAmounts);
  private readonly nativeHttp = inject(NativeHttp);
  private readonly nativeRest = inject(NativeRESTClient);
  private readonly purchaseLog = inject(PurchaseLog);
  private readonly rest = inject(RESTClient);
  private readonly session = inject(SessionService);
  private readonly shop = inject(ShopClient);

  // Orders

  getPurchaseOrders(
    search: Pick<PurchaseOrder, 'orderStatus' | 'startDate' | 'finishDate'>,
  ): Observable<PurchaseOrder[]> {
    return this.shop.list(RESTConfig.WS_CONSULT_PURCHASE_ORDER, PurchaseOrderMapper, search);
  }

  addPurchaseOrder(order: PurchaseOrder): Promise<PurchaseOrder> {
    return this.shop.write(RESTConfig.WS_ADD_PURCHASE_ORDER, PurchaseOrderMapper, order);
  }

  /** Rejects unless the shop has saved the order. */
  async modifyPurchaseOrder(order: PurchaseOrder): Promise<PurchaseOrder> {
    await this.amounts.sending(order);
    const saved = await this.writeOrder(RESTConfig.WS_MODIFY_PURCHASE_ORDER, order);
    if (!saved) throw new Error(INVALID_RESPONSE);
    if (saved.status === 1) throw new Error('La orden no se pudo guardar');
    this.amounts.saved(order);
    return saved;
  }

  /** Nothing calls it. */
  async deletePurchaseOrder(order: PurchaseOrder): Promise<PurchaseOrder> {
    const deleted = await this.writeOrder(RESTConfig.WS_DELETE_PURCHASE_ORDER, order);
    if (!deleted) throw new Error(INVALID_RESPONSE);
    return deleted;
  }

  /** Nothing calls it. */
  validatePurchaseOrder(order: PurchaseOrder): Promise<PurchaseOrder | null> {
    return this.writeOrder(RESTConfig.WS_VALIDATE_PURCHASE_ORDER, order);
  }

  /** Nothing calls it. */
  activePurchaseOrder(order: PurchaseOrder): Promise<PurchaseOrder | null> {
    return this.writeOrder(RESTConfig.WS_ACTIVE_PURCHASE_ORDER, order);
  }

  /** The `amountToCharge` and the `description` to charge it under; null for a response without a body. */
  getPurchaseOrderPaymentInfo(order: PurchaseOrder): Observable<PurchaseOrder | null> {
    return this.shop.find(RESTConfig.WS_ORDER_PAYMENT_INFO, PurchaseOrderMapper, order);
  }

  /** The code was applied when `status` is 0. */
  applyCoupon(request: CouponRequest): Promise<PurchaseOrder> {
    return this.shop.write(RESTConfig.WS_APPLY_ORDER_COUPON, CouponMapper, request);
  }

  /** Whether the shop wants the checkout on one screen. It never fails. */
  fastCheckotenabled(): Observable<boolean> {
    return this.rest.getVelmora(RESTConfig.WS_CONSULT_FAST_CHECKOUT_STATE).pipe(
      map((rows) => fromRows(rows, (row) => readFlag(row['estado']))[0] === AppConfig.app.defaultYES),
      catchError(() => of(false)),
    );
  }

  // Lines

  getPurchaseOrderDetail(order: PurchaseOrder): Observable<PurchaseOrderDetail[]> {
    return this.shop
      .list(RESTConfig.WS_CONSULT_PRODUCT_PURCHASE_ORDER, PurchaseOrderDetailMapper, order)
      .pipe(map(withOwnKeys));
  }

  /** The lines of which something is left to return. */
  getPurchaseOrderDetailForRefund(order: PurchaseOrder): Observable<RefundLine[]> {
    return this.getPurchaseOrderDetail(order).pipe(
      map((lines) => lines.map(toRefundLine).filter(({ canRefund }) => canRefund)),
    );
  }

  addPurchaseOrderDetail(line: PurchaseOrderDetail): Promise<PurchaseOrderDetail> {
    return this.writeLine(RESTConfig.WS_ADD_PRODUCT_PURCHASE_ORDER, line);
  }

  async modifyPurchaseOrderDetail(line: PurchaseOrderDetail): Promise<PurchaseOrderDetail> {
    const result = await this.writeLine(RESTConfig.WS_MODIFY_PRODUCT_PURCHASE_ORDER, line);
    const query = PurchaseOrderDetailMapper.convertModelToRequest({ ...this.session.toModel(), ...line });
    this.purchaseLog.addSimpleLog(
      cartStep(line.orderId, 'ACTUALIZANDO DETALLE'),
      `${query.replace(/&token=[^&]*/, '')}(RESULTADO estado: ${result.status} mensaje:${result.message})`,
    );
    return result;
  }

  deleteProductPurchaseOrder(line: PurchaseOrderDetail): Promise<PurchaseOrderDetail> {
    return this.writeLine(RESTConfig.WS_DELETE_PRODUCT_PURCHASE_ORDER, line);
  }

  /** Resolves to the line with the shop's `status`, 0 when it is reserved; to null when the request fails. */
  lockPurchaseOrderDetail(line: PurchaseOrderDetail): Promise<PurchaseOrderDetail | null> {
    return this.withOutcome(RESTConfig.WS_LOCK_PRODUCT_DETAIL, line).catch(() => null);
  }

  /** Resolves to the line with the shop's `status`, 0 when it is released. */
  releasePurchaseOrderDetail(line: PurchaseOrderDetail): Promise<PurchaseOrderDetail> {
    return this.withOutcome(RESTConfig.WS_RELEASE_PRODUCT_DETAIL, line);
  }

  /** Nothing calls it. */
  releasePurchaseOrderDetailViaNative(line: PurchaseOrderDetail): Promise<PurchaseOrderDetail> {
    const query = PurchaseOrderDetailMapper.convertModelToRequest({ ...this.session.toModel(), ...line });
    const response = this.nativeRest.getFirst(RESTConfig.WS_RELEASE_PRODUCT_DETAIL, query);
    return firstValueFrom(response.pipe(map(required(PurchaseOrderDetailMapper.convertResponseToModel))));
  }

  // Tracking

  trackPurchaseOrder(order: PurchaseOrder): Observable<PurchaseOrderTrackingEntry[]> {
    const mapper = {
      ...PurchaseOrderMapper,
      convertResponseListToModelList: (rows: unknown) => fromRows(rows, readTrackingEntry),
    };
    return this.shop.list(RESTConfig.WS_TRACING_PURCHASE_ORDER, mapper, order);
  }

  trackPurchaseOrderViaCCR(order: PurchaseOrder): Observable<PurchaseOrderTrackingEntry[]> {
    const mapper = { ...PurchaseOrderMapper, convertResponseListToModelList: readPostalEntries };
    return this.shop.list(RESTConfig.WS_TRACING_PURCHASE_ORDER_VIA_CCR, mapper, order);
  }

  // The shop's 3-D Secure proxy

  gpSetup3DS(body: object): Promise<NativeReply> {
    return this.postToProxy(RESTConfig.WS_GREENPAY_SETUP_3DS, body);
  }

  gpEnrollment3DS(body: object): Promise<NativeReply> {
    return this.postToProxy(RESTConfig.WS_GREENPAY_ENROLLMENT_3DS, body);
  }

  gpValidate3DS(body: object): Promise<NativeReply> {
    return this.postToProxy(RESTConfig.WS_GREENPAY_VALIDATE_3DS, body);
  }

  gpTokenizeCard3DS(body: object): Promise<NativeReply> {
    return this.postToProxy(RESTConfig.WS_GREENPAY_TOKENIZE_CARD_3DS, body);
  }

  /** Nothing calls it, and nothing may but a `PaymentMethod`: the ledger would not know of the charge. */
  gpTokenPayment3DS(body: object): Promise<NativeReply> {
    return this.postToProxy(RESTConfig.WS_GREENPAY_TOKEN_PAYMENT_3DS, body);
  }

  gpRevert3DS(body: object, timeoutMs: number): Promise<NativeReply> {
    return this.postToProxy(RESTConfig.WS_GREENPAY_REVERT_TRANSACTION_3DS, body, timeoutMs);
  }

  private postToProxy(
    url: string,
    body: object,
    timeoutMs: number = timeLimits.payment,
  ): Promise<NativeReply> {
    return this.nativeHttp.post(url, body, { timeoutMs });
  }

  /** The first row; null for a response without rows. */
  private async writeOrder(resource: string, order: PurchaseOrder): Promise<PurchaseOrder | null> {
    return (await firstValueFrom(this.shop.list(resource, PurchaseOrderMapper, order))).at(0) ?? null;
  }

  private writeLine(resource: string, line: PurchaseOrderDetail): Promise<PurchaseOrderDetail> {
    return this.shop.write(resource, PurchaseOrderDetailMapper, line);
  }

  private async withOutcome(resource: string, line: PurchaseOrderDetail): Promise<PurchaseOrderDetail> {
    const { status, message } = await this.writeLine(resource, line);
    return { ...line, status, message };
  }
}
