import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { SessionService } from '@/modules/session/providers/session-service';

/** Without "quobi", so that it outlasts the session, as the order does. */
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
 * What the shop holds of an order's amounts, as far as the phone knows. An order's discount goes out as the sum of its
 * own and those of its lines, and a shop may hand it back as it came. Taken for the order's own, it would take the
 * lines' discounts off once more at every checkout.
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
   * The order as the shop has sent it, with its own discount apart. A sum that another phone has sent is told
   * apart by the lines. With a code, the shop may also have worked the discount out for the order alone.
   */
  async split(order: PurchaseOrder): Promise<PurchaseOrder> {
    const known = (await this.of(order)).findLast((held) => isSame(held.discount, order.discount, 0));
    const ofLines = order.coupon && !isSum(order) ? 0 : sumOf(order.details ?? []);
    const own = known ? (known.orderDiscount ?? 0) : Math.max(0, (order.discount ?? 0) - ofLines);
    return { ...(await this.withKnownCode(order)), orderDiscount: own };
  }

  /** A shop may grant a code without naming it: it stands while nobody else has changed what the order comes to. */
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
