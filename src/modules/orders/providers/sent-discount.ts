import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { SessionService } from '@/modules/session/providers/session-service';

/** Without "quobi", so that it outlasts the session, as the order does. */
const KEY = 'sent-discount';

interface Sent {
  orderId: PurchaseOrder['orderId'];
  /** The order's own discount in each sum that the shop may hold: two while a save is under way. */
  own: Record<number, number>;
}

declare module '@/modules/session/model/session-keys' {
  interface StoredValues {
    [KEY]: Sent;
  }
}

/**
 * An order's discount goes out as the sum of its own and those of its lines, and a shop may hand it back as it
 * came. Taken for the order's own, it would take the lines' discounts off once more at every checkout.
 */
@Injectable({ providedIn: 'root' })
export class SentDiscount {
  private readonly session = inject(SessionService);
  private sent?: Promise<Sent | null>;

  sending(order: PurchaseOrder): Promise<void> {
    return this.note(order, true);
  }

  /** What the shop holds from now on, whether the app has sent it or the shop worked it out. */
  async saved(order: PurchaseOrder): Promise<void> {
    await this.note(order, false);
  }

  /**
   * The order as the shop has sent it, with its own discount apart. A sum that another phone has sent is told
   * apart by the lines. With a code, the shop may also have worked the discount out for the order alone.
   */
  async split(order: PurchaseOrder): Promise<PurchaseOrder> {
    const sent = await this.read();
    const own = sent?.orderId === order.orderId ? sent?.own[order.discount ?? 0] : undefined;
    const ofLines = order.coupon && !isSum(order) ? 0 : sumOf(order.details ?? []);
    return { ...order, orderDiscount: own ?? Math.max(0, (order.discount ?? 0) - ofLines) };
  }

  private async note(
    { orderId, discount, orderDiscount }: PurchaseOrder,
    keepsOthers: boolean,
  ): Promise<void> {
    const earlier = keepsOthers ? await this.read() : null;
    const own = {
      ...(earlier?.orderId === orderId && earlier?.own),
      [discount ?? 0]: orderDiscount ?? 0,
    };
    this.sent = Promise.resolve({ orderId, own });
    void this.session.storeItem(KEY, { orderId, own });
  }

  private read(): Promise<Sent | null> {
    return (this.sent ??= firstValueFrom(this.session.getItem(KEY)).catch(() => null));
  }
}

/** Whether the discount is all that the total is lowered by; each amount is rounded by itself. */
const isSum = ({ subtotal, tax, discount, total }: PurchaseOrder): boolean =>
  Math.abs((subtotal ?? 0) + (tax ?? 0) - (discount ?? 0) - (total ?? 0)) <= 1;

const sumOf = (lines: readonly PurchaseOrderDetail[]): number =>
  lines.reduce((sum, { discount }) => sum + (discount ?? 0), 0);
