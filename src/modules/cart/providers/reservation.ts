import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { ProductSearchProvider } from '@/modules/catalogue/providers/product-search-provider';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { rounded, withinStock, withQuantity } from '@/modules/orders/model/line-amounts';
import { withAmounts } from '@/modules/orders/model/order-choices';
import { PurchaseOrderDetail, quantityAtShop } from '@/modules/orders/model/purchase-order-detail';
import { PurchaseOrderService } from '@/modules/orders/providers/purchase-order-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { FacebookAnalytics } from '@/platform/analytics/facebook-analytics';
import { clean } from '@/util/clean';
import { Events } from '@/util/events';
import { succeeds } from '@/util/succeeds';
import { CartLines } from './cart-lines';
import { LineProducts } from './line-products';
import { OpenOrder } from './open-order';
import { OrderStanding, Standing } from './order-standing';
import { PurchaseCountdown } from './purchase-countdown';

const { app, cart, event } = AppConfig;

type Lines = readonly PurchaseOrderDetail[];

/** Has no `SESSION_PREFIX`, so that the value stays stored when the session ends: the order stays, too. */
const LEFT_OUT = 'left-out';

declare module '@/modules/session/model/session-keys' {
  interface StoredLastingValues {
    /** By the lines' keys, what the customer wants of the lines that a purchase went on without. */
    [LEFT_OUT]: { orderId: PurchaseOrderDetail['orderId']; wanted: Record<string, number> };
  }
}

/** Why a purchase has ended by itself. */
export type PurchaseEnd =
  /** The countdown has run out on the phone, or at the shop while the app was away. */
  | typeof cart.TIMER_EXPIRATION_ACTION_TIMEOUT
  | typeof cart.TIMER_BACKEND_EXPIRATION_ACTION_TIMEOUT
  /** Another device has changed or bought the order. */
  | 'changed'
  /** A distributor no longer has all that the order holds. */
  | 'short';

const ends = {
  expired: cart.TIMER_BACKEND_EXPIRATION_ACTION_TIMEOUT,
  changed: 'changed',
  gone: 'changed',
  short: 'short',
} as const satisfies Record<Exclude<Standing, 'same'> | 'short', PurchaseEnd>;

export type PurchaseStart =
  /** The countdown runs. Every line is reserved, except those that `proceedPurchase` has left without units. */
  | { outcome: 'started' }
  /** Some lines could not be reserved. The others stay reserved until `proceedPurchase` or `cancelPurchase`. */
  | { outcome: 'short'; acceptedProducts: Lines }
  /** A reservation has failed, or the shop did not take a changed quantity; nothing is reserved. */
  | { outcome: 'failed' }
  /** Another device has changed or bought the order; nothing is reserved. */
  | { outcome: 'changed' }
  /** The customer has left meanwhile; nothing is reserved. */
  | { outcome: 'abandoned' };

/** Holds the stock of the cart's lines from "Comprar" until the order is placed, given up or out of time. */
@Injectable({ providedIn: 'root' })
export class Reservation {
  private readonly countdown = inject(PurchaseCountdown);
  private readonly events = inject(Events);
  private readonly facebook = inject(FacebookAnalytics);
  private readonly lineProducts = inject(LineProducts);
  private readonly lines = inject(CartLines);
  private readonly cart = inject(OpenOrder);
  private readonly orders = inject(PurchaseOrderService);
  private readonly ledger = inject(Ledger);
  private readonly productSearch = inject(ProductSearchProvider);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly standing = inject(OrderStanding);

  private expirationCallback?: (end: PurchaseEnd) => void;
  private expiry = Promise.resolve(false);

  constructor() {
    this.events.on(event.APP_PLATFORM_RESUME).subscribe(() => void this.checkForCheckoutProcessOnResume());
    this.events.on(event.SESSSION_RESET).subscribe(() => this.countdown.leaveCheckout());
  }

  /** Sets what runs when a purchase ends by itself. Replaces the earlier callback. */
  setExpirationCallback(callback: (end: PurchaseEnd) => void): void {
    this.expirationCallback = callback;
  }

  /**
   * Resolves to true if the purchase's time has run out and the customer was sent back to the cart. If the time runs
   * out during a payment, this waits for the payment's end, and resolves to false if the order was paid.
   */
  hasExpired(): Promise<boolean> {
    return this.expiry;
  }

  async startPurchase(): Promise<PurchaseStart> {
    this.sessionManager.setCheckoutProcessStarted(true);
    const start = await this.cart.inTurn(async (): Promise<PurchaseStart> => {
      const wanted = this.cart.lines().length;
      const acceptedProducts = await this.lockDetailState();
      if (!Array.isArray(acceptedProducts)) {
        this.countdown.leaveCheckout();
        return { outcome: acceptedProducts };
      }
      if (acceptedProducts.length < wanted && this.sessionManager.isCheckoutProcessStarted()) {
        if (acceptedProducts.length === 0) this.countdown.leaveCheckout();
        return { outcome: 'short', acceptedProducts };
      }
      const begun = await this.begin(acceptedProducts);
      if (begun.outcome !== 'started') return begun;
      this.facebook.log('fb_mobile_initiated_checkout', {
        fb_content_id: `Orden de Campra ${this.cart.order().orderId}`,
        fb_content_type: 'Carrito',
        fb_num_items: this.cart.units(),
        fb_payment_info_available: '1',
      });
      return begun;
    });
    return start ?? { outcome: 'abandoned' };
  }

  /** Goes on with the reserved lines; the others get no units. */
  async proceedPurchase(acceptedProducts: Lines): Promise<PurchaseStart> {
    return (await this.cart.inTurn(() => this.begin(acceptedProducts))) ?? { outcome: 'abandoned' };
  }

  async cancelPurchase(acceptedProducts: Lines): Promise<void> {
    this.countdown.leaveCheckout();
    await this.cart.inTurn(() => this.releaseCustomDetailState(acceptedProducts));
  }

  /**
   * Gives the order the status "processing" on the phone and stops the countdown. Releases and time-outs wait for a
   * running payment and skip an order with this status, so a payment calls this before it ends.
   */
  markPlaced(): void {
    this.cart.update((order) => ({ ...order, orderStatus: AppConfig.order.PROCESSING_STATUS }));
    this.countdown.clearTimer();
  }

  /**
   * Resolves once every release has been answered or has failed. It waits for a running payment, which therefore
   * must not wait for it.
   */
  async stopPurchase(): Promise<void> {
    this.countdown.leaveCheckout();
    await this.releaseDetailState();
  }

  /**
   * Ends any purchase under way and loads the cart, with one look-up of the order for both. `released` runs once the
   * units are back in stock, before the lines are read.
   */
  async reloadCart(released: () => void): Promise<boolean> {
    this.countdown.leaveCheckout();
    // Waits for the earlier exchanges with the shop: one of them may still be loading the order. `isUnpaid` needs the
    // order, which may hold units that were reserved before the app was closed.
    await this.cart.inTurn(async () => undefined);
    const isUnpaid = await this.isUnpaid();
    return this.cart.fetchActiveOrder(async () => {
      if (isUnpaid) await this.releaseCustomDetailState(this.cart.lines());
      released();
    });
  }

  /** For a purchase that cannot go on because of what has become of its order. It waits for a running payment. */
  async endPurchase(standing: keyof typeof ends): Promise<void> {
    if (!(await this.isUnpaid()) || !this.sessionManager.isCheckoutProcessStarted()) return;
    this.countdown.leaveCheckout();
    this.expirationCallback?.(ends[standing]);
  }

  /**
   * Restores the quantities of the lines that an unfinished purchase has left out. These lines were not available, so
   * the purchase had saved them with 0 units. A line that cannot be saved is tried again at the next call.
   */
  async restoreLeftOut(): Promise<void> {
    const leftOut = await firstValueFrom(this.sessionManager.getSession().getItem(LEFT_OUT)).catch(
      () => null,
    );
    const { orderId } = this.cart.order();
    if (!leftOut || leftOut.orderId !== orderId) return;
    const wantedOf = ({ key }: PurchaseOrderDetail) => leftOut.wanted[key ?? ''] ?? 0;
    const missing = () => this.cart.lines().filter((line) => !line.quantity && wantedOf(line) > 0);
    // A line without units has no tax; only its product can tell it.
    await this.lineProducts.refresh(missing());
    const lines = missing()
      .filter(({ relatedProduct }) => relatedProduct)
      .map((line) => rounded(withQuantity({ ...line, orderId }, wantedOf(line))));
    await this.cart.inTurn(async () => {
      const saved = await Promise.all(lines.map((line) => this.lines.updateOrderDetail(line)));
      // One that is still sold out shows the units that the customer wants, and the shop has none of it.
      this.lines.replace(
        lines.map((line, index) => ({
          ...line,
          relatedProduct: this.lines.findOrderDetailForProduct(line)?.relatedProduct,
          savedQuantity: saved[index],
        })),
        orderId,
      );
    });
  }

  /** Gives back whatever the order may hold, unless it has been paid. */
  async releaseDetailState(): Promise<void> {
    if (await this.isUnpaid()) await this.releaseAll();
  }

  /** While the app was away, the shop may have ended the purchase and released its lines. */
  private async checkForCheckoutProcessOnResume(): Promise<void> {
    if (!this.sessionManager.isCheckoutProcessStarted() || !(await this.isUnpaid())) return;
    if ((await this.cart.fetchPendingOrder())?.expired !== app.defaultYES) return;
    await this.endPurchase('expired');
  }

  private async handleTimerExpiration(): Promise<boolean> {
    if (!(await this.isUnpaid()) || !this.sessionManager.isCheckoutProcessStarted()) return false;
    this.countdown.leaveCheckout();
    void this.releaseAll();
    this.events.publish(event.SHOPPING_CART_PURCHASE_TIMER_EXPIRED_ACTION_TIMEOUT);
    this.expirationCallback?.(cart.TIMER_EXPIRATION_ACTION_TIMEOUT);
    return true;
  }

  /** Waits for a running payment, and resolves to whether the cart is still the same open order after it. */
  private async isUnpaid(): Promise<boolean> {
    const { orderId } = this.cart.order();
    if (await this.ledger.mayBeSettled(orderId)) return false;
    const order = this.cart.order();
    return order.orderId === orderId && order.orderStatus === AppConfig.order.RECEIVED_STATUS;
  }

  private async begin(reserved: Lines): Promise<PurchaseStart> {
    let isSaved = true;
    if (this.sessionManager.isCheckoutProcessStarted()) {
      const unitsOf = (line: PurchaseOrderDetail) =>
        reserved.find(({ key }) => key === line.key)?.quantity ?? 0;
      await this.noteLeftOut(reserved);
      isSaved = await this.lines.save(this.cart.lines().map((line) => held(line, unitsOf(line))));
      if (!isSaved) this.countdown.leaveCheckout();
    }
    // The customer may also have left while the lines were saved.
    if (!this.sessionManager.isCheckoutProcessStarted()) {
      await this.releaseCustomDetailState(reserved);
      return { outcome: isSaved ? 'abandoned' : 'failed' };
    }
    // Else the next save would tell the shop again that the time of an earlier purchase has run out.
    this.cart.update((order) => ({ ...order, expired: app.defaultNO }));
    this.expiry = Promise.resolve(false);
    this.countdown.startTimer(() => {
      this.expiry = this.handleTimerExpiration();
    });
    return { outcome: 'started' };
  }

  /**
   * Clears the order's `expired` mark at the shop, which sells no order with this mark. A new reservation alone may
   * leave the mark in place.
   */
  private renew(): Promise<boolean> {
    const renewal = withAmounts({ ...this.cart.order(), expired: app.defaultNO });
    return succeeds(this.orders.modifyPurchaseOrder(renewal));
  }

  private async noteLeftOut(reserved: Lines): Promise<void> {
    const missing = this.lines.without(reserved);
    if (missing.length === 0) return;
    const wanted = Object.fromEntries(missing.map((line) => [line.key ?? '', line.quantity ?? 0]));
    const { orderId } = this.cart.order();
    // Without its record, a line would come back without units.
    await this.sessionManager
      .getSession()
      .storeItem(LEFT_OUT, { orderId, wanted })
      .catch(() => undefined);
  }

  /** Resolves to the reserved lines, or to why none is. */
  private async lockDetailState(): Promise<PurchaseOrderDetail[] | 'failed' | 'changed'> {
    const { orderId } = this.cart.order();
    const wanted = this.cart
      .lines()
      .map((line) => ({ ...withinStock(line), orderId, savedQuantity: quantityAtShop(line) }))
      // Whatever the shop would answer, nothing can be reserved of them.
      .filter(({ quantity }) => (quantity ?? 0) > 0);
    const [standing, ...outcomes] = await Promise.all([
      this.standing.of(),
      ...wanted.map((line) => this.orders.lockPurchaseOrderDetail(line)),
    ]);
    if (standing === 'gone') {
      // Nothing of it may change any more.
      this.cart.clear();
      return 'changed';
    }
    const reserved = wanted.filter((_, index) => outcomes[index]?.status === 0);
    const isAnswered = standing && !outcomes.includes(null);
    const mustRenew = standing === 'expired' && reserved.length > 0;
    if (standing === 'changed' || !isAnswered || (mustRenew && !(await this.renew()))) {
      // All of them: a request without a response may have reached the shop all the same.
      await this.releaseCustomDetailState(wanted);
      return standing === 'changed' ? 'changed' : 'failed';
    }
    this.lines.replace(reserved, orderId);
    return reserved;
  }

  /** Only of an order that is still open: another phone may have bought it, with the units that it holds. */
  private async releaseAll(): Promise<void> {
    await this.cart.inTurn(async () => {
      const lines = this.cart.lines();
      if (lines.length > 0 && (await this.cart.isPending())) await this.releaseCustomDetailState(lines);
    });
  }

  private async releaseCustomDetailState(lines: Lines): Promise<void> {
    const { orderId } = this.cart.order();
    if (!orderId) return;
    const outcomes = await Promise.all(
      lines.map((line) => this.orders.releasePurchaseOrderDetail({ ...line, orderId }).catch(() => null)),
    );
    if (outcomes.some((line) => line?.status === 0)) void this.algoliaIncreaseStock(orderId);
  }

  /** The search keeps a count of the stock of its own. */
  private async algoliaIncreaseStock(orderId: number): Promise<void> {
    try {
      await this.productSearch.increaseStockItemPirelService({ id_ordencompra: orderId });
    } catch (error) {
      console.warn('Search stock', clean(error));
    }
  }
}

/** Once units are reserved, the catalogue no longer counts them as available; for this customer they are. */
function held(line: PurchaseOrderDetail, units: number): PurchaseOrderDetail {
  const relatedProduct = line.relatedProduct && { ...line.relatedProduct, availableUnits: units };
  return withQuantity({ ...line, relatedProduct }, units);
}
