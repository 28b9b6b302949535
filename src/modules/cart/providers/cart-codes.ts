import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { rounded, withQuantity } from '@/modules/orders/model/line-amounts';
import { OrderChoices, withAmounts } from '@/modules/orders/model/order-choices';
import { PurchaseOrder, withoutCode } from '@/modules/orders/model/purchase-order';
import { cartStep, PurchaseLog } from '@/modules/orders/providers/purchase-log';
import { PurchaseOrderService } from '@/modules/orders/providers/purchase-order-service';
import { ShopAmounts } from '@/modules/orders/providers/shop-amounts';
import { SessionService } from '@/modules/session/providers/session-service';
import { Events } from '@/util/events';
import { codeKey } from '@/util/wire';
import { CartLines } from './cart-lines';
import { OpenOrder } from './open-order';
import { hasCode } from './order-standing';

const BACKUP = AppConfig.session.BACKUP_CART_ORDER;

declare module '@/modules/session/model/session-keys' {
  interface StoredSessionValues {
    [BACKUP]: PurchaseOrder;
  }
}

/** "failed": nothing is said about the code itself, which may be good. */
export type CouponOutcome = 'applied' | 'refused' | 'failed';

/** Promotion and gift-card codes, and the copy of the order from before a code by which it is undone. */
@Injectable({ providedIn: 'root' })
export class CartCodes {
  private readonly amounts = inject(ShopAmounts);
  private readonly lines = inject(CartLines);
  private readonly cart = inject(OpenOrder);
  private readonly orders = inject(PurchaseOrderService);
  private readonly purchaseLog = inject(PurchaseLog);
  private readonly session = inject(SessionService);

  private backUpCurrentOrder: PurchaseOrder | null = null;
  private restoring?: Promise<boolean>;

  constructor() {
    inject(Events)
      .on(AppConfig.event.SESSSION_RESET)
      .subscribe(() => (this.backUpCurrentOrder = null));
  }

  /** The shop works the discount out; the order that it then holds becomes the cart. */
  async applyCoupon(code: string): Promise<CouponOutcome> {
    const outcome = await this.cart.inTurn(async (): Promise<CouponOutcome> => {
      const { orderId } = this.cart.order();
      if (!orderId) return 'failed';
      const request = { purchaseOrderId: orderId, cardPublicCode: code };
      const response = await this.orders.applyCoupon(request).catch(() => null);
      if (response && response.status !== 0) return 'refused';

      const order = await this.cart.fetchPendingOrder();
      // Without a response, only the order tells whether the request has arrived.
      if (order?.orderId !== orderId || (!response && !hasCode(order, code))) return 'failed';
      // The shop may return the code without its leading zeros, or not at all. The next save sends `coupon`, so it has
      // to be the code that the customer typed.
      const coupon = !order.coupon || order.coupon === codeKey(code) ? code : order.coupon;
      return (await this.takeOver({ ...order, coupon })) ? 'applied' : 'failed';
    });
    return outcome ?? 'failed';
  }

  /**
   * Keeps a copy of the order, to undo a code that is applied later. The copy is also stored on the phone: if the app
   * is closed during a checkout, the cart screen uses the copy to take the code off when it opens next.
   */
  performBackup(choices?: OrderChoices): void {
    const backup = { ...withAmounts(this.cart.order(), choices), userId: this.session.toModel().userId };
    this.backUpCurrentOrder = backup;
    void this.session.storeItem(BACKUP, backup);
  }

  clearBackup(): void {
    this.backUpCurrentOrder = null;
    void this.session.removeItem(BACKUP);
  }

  /**
   * Saves the backup at the shop and makes it the cart. It is used up by that, and kept when the shop could
   * not save it. Callers that come meanwhile join the restore.
   */
  restoreToBackup(): Promise<boolean> {
    return (this.restoring ??= this.cart
      .inTurn(() => this.restore())
      .then((restored = false) => restored)
      .finally(() => (this.restoring = undefined)));
  }

  /** Whether the cart will undo the order's code when it opens. */
  hasAbandonedCode(): boolean {
    return !!this.cart.order().coupon && !!this.ownBackup();
  }

  /** Undoes a code that a checkout has left on the order. Resolves to false when it is still there. */
  async undoAbandonedCode(): Promise<boolean> {
    await this.fetchSavedBackup();
    if (this.hasAbandonedCode()) return this.restoreToBackup();
    this.clearBackup();
    return true;
  }

  private async fetchSavedBackup(): Promise<void> {
    const stored = await firstValueFrom(this.session.getItem(BACKUP)).catch(() => null);
    if (stored) this.backUpCurrentOrder = stored;
  }

  private ownBackup(): PurchaseOrder | null {
    const backup = this.backUpCurrentOrder;
    const isOwn = backup?.userId === this.session.toModel().userId;
    return isOwn && backup.orderId === this.cart.order().orderId ? backup : null;
  }

  private async restore(): Promise<boolean> {
    const backup = this.ownBackup();
    if (!backup) return false;
    const { orderId } = backup;
    this.purchaseLog.addPurchaseLog(cartStep(orderId, '(CUPON) RESTAURAR BACKUP DE CUPON '), backup);
    if (!(await this.cart.save(backup))) return false;

    // The customer may have shopped on since: only the amounts go back, not which products or how many.
    const details = (withoutCode(this.cart.order()).details ?? []).map((line) => {
      const before = backup.details?.find(({ key }) => key === line.key);
      if (!before) return line;
      return before.quantity === line.quantity ? before : rounded(withQuantity(before, line.quantity ?? 0));
    });
    await Promise.all(details.map((line) => this.lines.updateOrderDetail({ ...line, orderId })));
    this.cart.update((order) =>
      order.orderId === orderId ? { ...backup, details, expired: order.expired } : order,
    );
    this.clearBackup();
    return true;
  }

  /**
   * Replaces the cart's order with the one that the shop has returned, and reads its lines. Resolves to false if these
   * cannot be read, or if the cart holds another order by then.
   */
  private async takeOver(read: PurchaseOrder): Promise<boolean> {
    // A code for free delivery leaves the discount as the app has sent it. The lines' discounts are part of that sum,
    // so `split` takes them out.
    const isForDelivery = read.deliveryCost === 0 && !!this.cart.order().deliveryCost;
    // With any other code, the whole discount is the order's own, as `read.orderDiscount` already says.
    const order = isForDelivery ? await this.amounts.split(read) : read;
    this.amounts.saved(order);
    const lines = await this.cart.fetchOrderDetails(order);
    if (!lines || order.orderId !== this.cart.order().orderId) return false;
    const details = lines.map((line) => ({
      ...line,
      // The shop sends the lines without their products.
      relatedProduct: this.lines.findOrderDetailForProduct(line)?.relatedProduct,
    }));
    this.cart.update(() => ({ ...order, details }));
    return true;
  }
}
