import { inject, Injectable } from '@angular/core';
import { catchError, forkJoin, map, Observable, of, switchMap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { PurchaseOrderService } from '@/modules/orders/providers/purchase-order-service';
import { mostUnits, RefundItem } from '@/modules/support/model/refund-item';
import { StringUtils } from '@/util/string-utils';
import { RefundService } from './refund-service';

const REFUND_DAYS = 60;

/** What a customer can return, and the sending of a request to return it. */
@Injectable({ providedIn: 'root' })
export class RefundWizardService {
  private readonly orders = inject(PurchaseOrderService);
  private readonly refunds = inject(RefundService);

  /**
   * The lines of recent deliveries that have units left. An order whose lines fail to load is left out,
   * unless that would pass for having nothing to return.
   */
  getRefundableItems(): Observable<RefundItem[]> {
    const start = new Date();
    const finishDate = start.getTime();
    const startDate = start.setDate(start.getDate() - REFUND_DAYS);
    return this.orders
      .getPurchaseOrders({ orderStatus: AppConfig.order.DELIVERED, startDate, finishDate })
      .pipe(
        map((orders) =>
          orders.filter(({ orderId }) => orderId).map((order) => this.fetchOrderDetails(order)),
        ),
        switchMap((requests) => (requests.length ? forkJoin(requests) : of([]))),
        map((lists) => {
          const items = lists.flatMap((list) => list ?? []);
          if (!items.length && lists.includes(null)) throw new Error('The lines of an order did not load');
          return items;
        }),
      );
  }

  /**
   * Creates the refund and uploads its photos. The item records what the shop has received, so that after a
   * rejection the next call sends only the rest.
   */
  async submit(item: RefundItem): Promise<void> {
    const refundId = (item.refundOrderId ??= await this.create(item));
    const missing = item.refundPictures.filter(({ isSent }) => !isSent);
    // Waits for every upload: one that is still under way would be sent twice by the next attempt.
    await Promise.allSettled(
      missing.map(async (picture) => {
        await this.refunds.addRefundImage({ refundId, image: picture.image });
        picture.isSent = true;
      }),
    );
    if (missing.some(({ isSent }) => !isSent)) throw new Error('A photo was not uploaded');
  }

  private async create(item: RefundItem): Promise<number> {
    const { refundId } = await this.refunds.createRefundOrder({
      orderId: item.orderId,
      productCode: item.productCode,
      reasonId: item.refundReason?.reasonId,
      comments: item.refundComment,
      date: Date.now(),
      quantity: item.refundQuantity,
    });
    if (!refundId || refundId < 0) throw new Error('The shop did not create the refund');
    return refundId;
  }

  /** Emits null when the request fails. */
  private fetchOrderDetails(order: PurchaseOrder): Observable<RefundItem[] | null> {
    return this.orders.getPurchaseOrderDetailForRefund(order).pipe(
      map((lines) =>
        lines
          .filter((line) => StringUtils.isNotEmpty(line.productCode) && mostUnits(line) > 0)
          .map((line) => ({ ...line, orderId: order.orderId })),
      ),
      catchError(() => of(null)),
    );
  }
}
