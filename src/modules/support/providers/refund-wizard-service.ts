import { inject, Injectable } from '@angular/core';
import { catchError, forkJoin, map, Observable, of, switchMap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { PurchaseOrderService } from '@/modules/orders/providers/purchase-order-service';
import { isSameProduct, mostUnits, RefundItem } from '@/modules/support/model/refund-item';
import { confirmEmpty } from '@/util/confirm-empty';
import { StringUtils } from '@/util/string-utils';
import { RefundSender } from './refund-sender';

const REFUND_DAYS = 60;

export interface Refundable {
  items: RefundItem[];
  /** False when the lines of an order did not load. */
  isComplete: boolean;
}

/** What a customer can return. */
@Injectable({ providedIn: 'root' })
export class RefundWizardService {
  private readonly orders = inject(PurchaseOrderService);
  private readonly sender = inject(RefundSender);

  /**
   * Emits the refunds whose photos have not all been sent, followed by the lines of recent deliveries that can be
   * returned. A line comes with what the customer has entered for it in an unfinished request.
   */
  getRefundableItems(): Observable<Refundable> {
    const start = new Date();
    const finishDate = start.getTime();
    const startDate = start.setDate(start.getDate() - REFUND_DAYS);
    return this.orders
      .getPurchaseOrders({ orderStatus: AppConfig.order.DELIVERED, startDate, finishDate })
      .pipe(
        map((orders) =>
          orders.filter(({ orderId }) => orderId).map((order) => this.fetchOrderDetails(order)),
        ),
        confirmEmpty(),
        switchMap((requests) => (requests.length ? forkJoin(requests) : of([]))),
        switchMap(async (lists) => {
          const unfinished = await this.sender.getUnfinished();
          const draft = await this.sender.getDraft();
          const lines = lists.flatMap((list) => list ?? []);
          const items = [
            ...unfinished.filter(({ refundOrderId }) => refundOrderId),
            ...lines.flatMap((line) => {
              const earlier = [...unfinished, draft].find((item) => item && isSameProduct(item, line));
              if (earlier?.refundOrderId) return [];
              return { ...earlier, ...line, refundPictures: earlier?.refundPictures ?? [] };
            }),
          ];
          return { items, isComplete: !lists.includes(null) };
        }),
      );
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
