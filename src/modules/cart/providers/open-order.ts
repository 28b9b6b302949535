import { computed, inject, Injectable, signal } from '@angular/core';
import { firstValueFrom, map } from 'rxjs';
import { AppConfig } from '@/config/config';
import { hasProductCode } from '@/modules/catalogue/model/product-utils';
import { withQuantity } from '@/modules/orders/model/line-amounts';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { PurchaseOrderDetail, unitsOf } from '@/modules/orders/model/purchase-order-detail';
import { PurchaseOrderService } from '@/modules/orders/providers/purchase-order-service';
import { ShopAmounts } from '@/modules/orders/providers/shop-amounts';
import { SessionService } from '@/modules/session/providers/session-service';
import { backAfterLong } from '@/platform/outdated';
import { confirmEmpty } from '@/util/confirm-empty';
import { Events } from '@/util/events';
import { succeeds } from '@/util/succeeds';
import { LenderRegistry } from './lender-registry';
import { PurchaseCountdown } from './purchase-countdown';

const { RECEIVED_STATUS } = AppConfig.order;
const DEFAULT_REFERRAL = { active: true, title: '', line: '', color: '' };

type Lines = readonly PurchaseOrderDetail[];

/**
 * The customer's open order, which is the cart. This service is part of the app's start bundle, because the cart
 * button shows the number of units. Most other services of the cart load later.
 */
@Injectable({ providedIn: 'root' })
export class OpenOrder {
  private readonly countdown = inject(PurchaseCountdown);
  private readonly amounts = inject(ShopAmounts);
  private readonly lenderRegistry = inject(LenderRegistry);
  private readonly orders = inject(PurchaseOrderService);
  private readonly session = inject(SessionService);

  private readonly state = signal<PurchaseOrder>({});
  private readonly referralEntry = signal(DEFAULT_REFERRAL);
  /** Raised by `clear`: what was asked before belongs to a cart that is gone. */
  private generation = 0;
  private queue: Promise<unknown> = Promise.resolve();
  private loading?: Promise<boolean>;

  /** Empty until it has been loaded. */
  readonly order = this.state.asReadonly();
  readonly lines = computed<Lines>(() => this.order().details ?? []);
  readonly units = computed(() => unitsOf(this.lines()));
  /** The referral entry of the side menu, which the shop sends with the order; its colour lacks the "#". */
  readonly referral = this.referralEntry.asReadonly();

  /**
   * True after the app was in the background for more than a minute, until the order has been loaded again: another
   * device may have changed it.
   */
  readonly isOutdated = signal(false);
  private longAbsences = 0;

  constructor() {
    backAfterLong().subscribe(() => {
      this.longAbsences++;
      this.isOutdated.set(true);
    });
    const events = inject(Events);
    events.on(AppConfig.event.SESSSION_RESET).subscribe(() => {
      this.clear();
      this.queue = Promise.resolve();
      this.referralEntry.set(DEFAULT_REFERRAL);
      // Here, because the session may end before the rest of the cart has been loaded.
      this.lenderRegistry.clear();
    });
  }

  update(change: (order: PurchaseOrder) => PurchaseOrder): void {
    this.state.update(change);
  }

  /** Does nothing once the cart is another order than the one that the change is for. */
  updateLines(orderId: PurchaseOrder['orderId'], change: (lines: Lines) => Lines): void {
    if (orderId && orderId === this.order().orderId) {
      this.update((order) => ({ ...order, details: change(order.details ?? []) }));
    }
  }

  /** Empties the cart on the phone; the order stays at the shop. */
  clear(): void {
    this.generation++;
    this.loading = undefined;
    this.countdown.clearTimer();
    this.update(() => ({}));
  }

  /**
   * Runs exchanges with the shop one after the other, so that each starts from what the last one left.
   * Resolves to undefined when the cart was cleared before the turn came.
   */
  inTurn<T>(work: () => Promise<T>): Promise<T | undefined> {
    const { generation } = this;
    const turn = this.queue.then(() => (generation === this.generation ? work() : undefined));
    this.queue = turn.catch(() => undefined);
    return turn;
  }

  /**
   * Loads the order with its lines, and opens one when there is none. Resolves to whether that went well;
   * otherwise the cart stays as it was. While a load is running, a call without `prepare` waits for that load and
   * starts none of its own. `prepare` runs before the lines are read, if the cart is still the same order.
   */
  fetchActiveOrder(prepare?: () => Promise<void>): Promise<boolean> {
    if (this.loading && !prepare) return this.loading;
    this.countdown.clearTimer();
    const loading = this.inTurn(() => this.load(prepare)).then((loaded = false) => {
      if (this.loading === loading) this.loading = undefined;
      return loaded;
    });
    return (this.loading = loading);
  }

  /** For work that has its turn and needs an order: its number, or null when none can be had. */
  async ensureLoaded({ anew = false } = {}): Promise<number | null> {
    const isOpen = !anew && this.order().orderStatus === RECEIVED_STATUS;
    return isOpen || (await this.load()) ? (this.order().orderId ?? null) : null;
  }

  /**
   * The open order as the shop has it, without lines; null when there is none, undefined when it cannot be read.
   * When two phones have each opened one, the result is `wanted` if that is open, else the first.
   */
  async fetchPendingOrder(wanted = this.order()): Promise<PurchaseOrder | null | undefined> {
    const search = this.orders.getPurchaseOrders({ orderStatus: RECEIVED_STATUS }).pipe(
      map((orders) => orders.filter(({ orderId }) => orderId)),
      confirmEmpty(),
    );
    const orders = await firstValueFrom(search).catch(() => undefined);
    if (!orders) return undefined;
    const open = orders.filter(({ orderStatus }) => orderStatus === RECEIVED_STATUS);
    return open.find(({ orderId }) => orderId === wanted.orderId) ?? open.at(0) ?? null;
  }

  /** Whether the shop has the order open, too. */
  async isPending(): Promise<boolean> {
    const { orderId } = this.order();
    return !!orderId && (await this.fetchPendingOrder())?.orderId === orderId;
  }

  /**
   * Saves the order as an open one. Resolves to false when that fails, and when the shop has no such order open any
   * more: another phone of the customer may have bought it, and the save would open it again.
   */
  async save(order: PurchaseOrder): Promise<boolean> {
    const pending = await this.fetchPendingOrder(order);
    if (!pending?.orderId || pending.orderId !== order.orderId) return false;
    // `expired` goes back as the shop has it. If this save cleared it, the customer could pay for units that the shop
    // has already released.
    return succeeds(this.orders.modifyPurchaseOrder({ ...order, expired: pending.expired }));
  }

  /** Null when they cannot be read. */
  async fetchOrderDetails(order: PurchaseOrder): Promise<Lines | null> {
    const lines = this.orders.getPurchaseOrderDetail(order).pipe(
      map((lines) => lines.filter(hasProductCode)),
      confirmEmpty(),
    );
    return firstValueFrom(lines).catch(() => null);
  }

  private async load(prepare?: () => Promise<void>): Promise<boolean> {
    if (!this.session.isAuthenticated()) return false;
    const { generation, longAbsences } = this;
    const isWanted = () => generation === this.generation;

    let order = await this.fetchPendingOrder();
    // After a failed look-up there may be an order already, even a paid one, which a second one would hide.
    if (order === null && isWanted() && (await this.createOrder()) && isWanted()) {
      order = await this.fetchPendingOrder();
    }
    if (!order || !isWanted()) return false;
    this.setReferral(order);

    if (order.orderId === this.order().orderId) await prepare?.();
    const details = await this.fetchOrderDetails(order);
    const loaded = details && (await this.amounts.split({ ...order, details }));
    if (!loaded || !isWanted()) return false;
    // Only `reloadCart` passes `prepare`, for the cart screen, which reads the products again. The old products must
    // not stay: a checkout has set their stock to the reserved units. All other callers keep the products and the
    // quantities that are not saved yet.
    const shown = !prepare && order.orderId === this.order().orderId ? this.lines() : [];
    this.update(() => ({ ...loaded, details: details.map((line) => withUnsaved(line, shown)) }));
    // Otherwise the answers may have been on their way before the app was left.
    if (longAbsences === this.longAbsences) this.isOutdated.set(false);
    return true;
  }

  /** The new order's number comes with the next look-up. */
  private createOrder(): Promise<boolean> {
    const now = Date.now();
    const creation = this.orders.addPurchaseOrder({
      orderStatus: RECEIVED_STATUS,
      creationDate: now,
      confirmationDate: now,
      deliveryDate: now,
      currency: this.session.getPrincipal()?.currency,
      earlyPurchaseDiscount: 0,
      subtotal: 0,
      tax: 0,
      taxPercentage: 0,
      discount: 0,
      discountPercentage: 0,
      deliveryCost: 0,
      total: 0,
      productQuantity: 0,
    });
    return succeeds(creation);
  }

  private setReferral({ IA_Activo, Texto_IA_1, Texto_IA_2, Fondo_IA }: PurchaseOrder): void {
    this.referralEntry.set({
      active: IA_Activo === AppConfig.app.defaultYES,
      title: Texto_IA_1 ?? '',
      line: Texto_IA_2 ?? '',
      color: Fondo_IA ?? '',
    });
  }
}

/** The shop's line with its product, and with the quantity that is still to be saved, if nobody else has changed it. */
function withUnsaved(line: PurchaseOrderDetail, shown: Lines): PurchaseOrderDetail {
  const own = shown.find(({ key }) => key === line.key);
  const known = { ...line, relatedProduct: own?.relatedProduct };
  return own && line.quantity && own.savedQuantity === line.quantity
    ? { ...withQuantity(known, own.quantity ?? 0), savedQuantity: line.quantity }
    : known;
}
