import { inject, Injectable } from '@angular/core';
import { AppConfig } from '@/config/config';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { PurchaseOrderDetail, quantityAtShop } from '@/modules/orders/model/purchase-order-detail';
import { ShopAmounts } from '@/modules/orders/providers/shop-amounts';
import { codeKey } from '@/util/wire';
import { OpenOrder } from './open-order';

/** What has become of an order at the shop, where every device of the customer can change it. */
export type Standing =
  /** It is as the customer sees it. */
  | 'same'
  /** The contents are the same, but the time limit has passed and the shop has released the units. */
  | 'expired'
  /** It holds other goods or another code. */
  | 'changed'
  /** The shop has no such open order: it may have been bought. */
  | 'gone';

/** Tells whether the order is still the one that the customer sees. */
@Injectable({ providedIn: 'root' })
export class OrderStanding {
  private readonly amounts = inject(ShopAmounts);
  private readonly cart = inject(OpenOrder);

  /** Of the cart, or of an order that is about to be charged. Undefined when nobody can tell. */
  async of(order = this.cart.order()): Promise<Standing | undefined> {
    const { orderId } = order;
    const [open, lines] = await Promise.all([
      this.cart.fetchPendingOrder(order),
      this.cart.fetchOrderDetails({ orderId }),
    ]);
    if (open === undefined) return undefined;
    if (!open || open.orderId !== orderId) return 'gone';
    if (!lines) return undefined;
    // What the customer has changed on this phone only is no news.
    const holdsSame = contentsOf(lines) === contentsOf(order.details ?? [], quantityAtShop);
    const holdsCode = hasCode(await this.amounts.withKnownCode(open), order.coupon);
    if (!holdsSame || !holdsCode) return 'changed';
    return open.expired === AppConfig.app.defaultYES ? 'expired' : 'same';
  }
}

/** Which products there are and how many of each. */
export const contentsOf = (
  lines: readonly PurchaseOrderDetail[],
  unitsOf = ({ quantity }: PurchaseOrderDetail) => quantity,
): string =>
  lines
    .flatMap((line) => (unitsOf(line) ? `${codeKey(line.productCode)} ${unitsOf(line)}` : []))
    .sort()
    .join();

/** Whether this code is on the order; without one, whether the order has none. */
export const hasCode = ({ coupon }: PurchaseOrder, code: string | null | undefined): boolean =>
  codeKey(coupon).toUpperCase() === codeKey(code).toUpperCase();
