import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { SessionService } from '@/modules/session/providers/session-service';

/** Has no `SESSION_PREFIX`, so that the amounts stay stored when the session ends: the order stays, too. */
const KEY = 'shop-amounts';

/** `orderDiscount` is the order's own part of `discount`. */
type Amounts = Pick<PurchaseOrder, 'coupon' | 'discount' | 'deliveryCost' | 'total' | 'orderDiscount'>;

interface Held {
  orderId: PurchaseOrder['orderId'];
  /** What the shop has confirmed, and each save since: one that has failed may have arrived. */
  amounts: readonly Amounts[];
}

declare module '@/modules/session/model/session-keys' {
  interface StoredLastingValues {
    [KEY]: Held;
  }
}

/**
 * Remembers the amounts that the shop has of an order, to tell the order's own discount from the discounts of its
 * lines. The app sends both as one sum, and the shop may return this sum: 1500 for an order with a discount of 1000 and
 * lines with 500. If the app took all of it for the order's own discount, it would deduct the lines' 500 twice.
 */
@Injectable({ providedIn: 'root' })
export class ShopAmounts {
  private readonly session = inject(SessionService);
  private held?: Promise<Held | null>;

  async sending(order: PurchaseOrder): Promise<void> {
    this.note(order, await this.of(order));
  }

  /** What the shop holds from now on, whether the app has sent it or the shop worked it out. */
  saved(order: PurchaseOrder): void {
    this.note(order, []);
  }

  /**
   * Completes an order that the shop has sent: sets `orderDiscount` to the order's own part of the discount, and adds a
   * promotion code that the shop has not returned.
   */
  async split(order: PurchaseOrder): Promise<PurchaseOrder> {
    // This phone knows the parts of a discount that it has sent or read before.
    const known = (await this.of(order)).findLast((held) => isSame(held.discount, order.discount, 0));
    // Any other discount is a sum that another phone has sent, from which the lines' discounts are deducted. But with a
    // promotion code, the shop may have calculated the discount for the order alone.
    const ofLines = order.coupon && !isSum(order) ? 0 : sumOf(order.details ?? []);
    const own = known ? (known.orderDiscount ?? 0) : Math.max(0, (order.discount ?? 0) - ofLines);
    return { ...(await this.withKnownCode(order)), orderDiscount: own };
  }

  /**
   * Adds the promotion code if the shop has applied it but does not return it. This is so when the discount, the
   * delivery cost and the total are still those that were saved with the code.
   */
  async withKnownCode<T extends PurchaseOrder>(order: T): Promise<T> {
    if (order.coupon) return order;
    const known = (await this.of(order)).find(({ discount, deliveryCost, total }) =>
      [
        [discount, order.discount],
        [deliveryCost, order.deliveryCost],
        [total, order.total],
      ].every(([one, other]) => isSame(one, other)),
    );
    return { ...order, coupon: known?.coupon ?? null };
  }

  private note({ orderId, ...order }: PurchaseOrder, others: readonly Amounts[]): void {
    const { coupon, discount, deliveryCost, total, orderDiscount } = order;
    const held = { orderId, amounts: [...others, { coupon, discount, deliveryCost, total, orderDiscount }] };
    this.held = Promise.resolve(held);
    void this.session.storeItem(KEY, held);
  }

  private async of({ orderId }: PurchaseOrder): Promise<readonly Amounts[]> {
    const held = await (this.held ??= firstValueFrom(this.session.getItem(KEY)).catch(() => null));
    return held && held.orderId === orderId ? held.amounts : [];
  }
}

/** A shop may round what it is sent. */
const isSame = (one: number | null | undefined, other: number | null | undefined, tolerance = 1): boolean =>
  Math.abs((one ?? 0) - (other ?? 0)) <= tolerance;

/** Whether the discount is all that the total is lowered by; each amount is rounded by itself. */
const isSum = ({ subtotal, tax, discount, total }: PurchaseOrder): boolean =>
  isSame((subtotal ?? 0) + (tax ?? 0) - (discount ?? 0), total);

const sumOf = (lines: readonly PurchaseOrderDetail[]): number =>
  lines.reduce((sum, { discount }) => sum + (discount ?? 0), 0);
