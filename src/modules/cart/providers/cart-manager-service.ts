import { inject, Injectable, signal } from '@angular/core';
import { catchError, defer, firstValueFrom, map, Observable, of } from 'rxjs';
import { AppConfig } from '@/config/config';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Events } from '@/util/events';
import { StringUtils } from '@/util/string-utils';
import { PurchaseOrderService } from '@/modules/orders/providers/purchase-order-service';

const { app, cart, event } = AppConfig;
const { RECEIVED_STATUS } = AppConfig.order;

declare module '@/util/events' {
  interface EventPayloads {
    /** The number of units in the cart. */
    'order-cart-changed': number;
  }
}

/** The cart: the customer's open order at the shop. */
@Injectable({ providedIn: 'root' })
export class CartManagerService {
  private readonly orders = inject(PurchaseOrderService);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly events = inject(Events);

  currentOrder: PurchaseOrder = {};
  private expirationCallback?: (action: string) => void;

  private readonly storedItemsQuantity = signal(0);
  private readonly referralEntry = signal({ active: true, title: '', line: '', color: '' });

  /** The number of units in the cart. */
  readonly units = this.storedItemsQuantity.asReadonly();
  /** The referral entry of the side menu; its colour comes without the "#". */
  readonly referral = this.referralEntry.asReadonly();

  constructor() {
    this.events.on(event.SESSSION_RESET).subscribe(() => {
      this.clear();
      this.saveCartStoredItemsQuantity();
      this.setReferral({ IA_Activo: app.defaultYES });
    });
  }

  performInit(): Observable<PurchaseOrder> {
    return this.fetchActiveOrder();
  }

  initialize(): void {
    this.fetchActiveOrder().subscribe();
  }

  /** The open order with its lines; without one, a new one is made. It never fails. */
  fetchActiveOrder(): Observable<PurchaseOrder> {
    return defer(() => this.load(true));
  }

  /** The open order as the shop has it; null when there is none or it cannot be read. */
  fetchPendingOrder(): Observable<PurchaseOrder | null> {
    return defer(() =>
      this.orders.getPurchaseOrders({ ...this.credentials(), orderStatus: RECEIVED_STATUS }),
    ).pipe(
      map((orders) => orders.find(({ orderStatus }) => orderStatus === RECEIVED_STATUS) ?? null),
      catchError(() => of(null)),
    );
  }

  /** Loads the order's lines into it; without an answer it keeps those it has. */
  fetchOrderDetails(order: PurchaseOrder): Observable<PurchaseOrderDetail[]> {
    return defer(() => this.orders.getPurchaseOrderDetail(Object.assign(order, this.credentials()))).pipe(
      map((details) => {
        order.details = details.filter(({ productCode }) => StringUtils.isNotEmpty(productCode));
        if (order === this.currentOrder) this.saveCartStoredItemsQuantity();
        return order.details;
      }),
      catchError(() => of([])),
    );
  }

  /** Delivers whether the shop took the new order. Its number comes with the next load. */
  createOrder(): Observable<boolean> {
    return defer(() => {
      const now = Date.now();
      this.currentOrder = {
        ...this.credentials(),
        creationDate: now,
        confirmationDate: now,
        deliveryDate: now,
        currency: this.sessionManager.getPrincipal()?.currency,
        earlyPurchaseDiscount: 0,
        subtotal: 0,
        tax: 0,
        taxPercentage: 0,
        discount: 0,
        discountPercentage: 0,
        deliveryCost: 0,
        total: 0,
        productQuantity: 0,
        orderStatus: RECEIVED_STATUS,
      };
      return this.orders.addPurchaseOrder(this.currentOrder);
    }).pipe(
      map(() => true),
      catchError(() => of(false)),
    );
  }

  saveCartStoredItemsQuantity(): void {
    const details = this.currentOrder.details ?? [];
    this.storedItemsQuantity.set(details.reduce((sum, { quantity }) => sum + (quantity ?? 0), 0));
    this.events.publish(event.SHOPPING_CART_REFRESHED, this.units());
  }

  /** Empties the cart on the phone; the order stays at the shop. */
  clear(): void {
    this.currentOrder = {};
    this.storedItemsQuantity.set(0);
    this.clearTimer();
  }

  /** Told why a purchase under way has ended for want of time. */
  setExpirationCallback(callback: (action: string) => void): void {
    this.expirationCallback = callback;
  }

  /** While the app was away, the shop may have ended the purchase. */
  checkForCheckoutProcessOnResume(): void {
    if (!this.sessionManager.isCheckoutProcessStarted()) return;
    this.fetchPendingOrder().subscribe((order) => {
      if (order?.expired !== app.defaultYES || !this.sessionManager.isCheckoutProcessStarted()) return;
      this.sessionManager.setCheckoutProcessStarted(false);
      this.clearTimer();
      this.expirationCallback?.(cart.TIMER_BACKEND_EXPIRATION_ACTION_TIMEOUT);
    });
  }

  private async load(mayCreate: boolean): Promise<PurchaseOrder> {
    this.clear();
    const cleared = this.currentOrder;
    const order = await firstValueFrom(this.fetchPendingOrder());
    // A later load, or the end of the session, has replaced the cart that this answer was for.
    if (this.currentOrder !== cleared) return this.currentOrder;

    if (order) {
      this.setReferral(order);
      this.currentOrder = order;
      await firstValueFrom(this.fetchOrderDetails(order));
    } else if (mayCreate) {
      const creation = firstValueFrom(this.createOrder());
      const created = this.currentOrder;
      if ((await creation) && this.currentOrder === created) return this.load(false);
    }
    return this.currentOrder;
  }

  /** Ends the time that a purchase under way has left. */
  clearTimer(): void {
    this.events.publish(event.SHOPPING_CART_PURCHASE_TIMER_RESET);
  }

  private setReferral({ IA_Activo, Texto_IA_1, Texto_IA_2, Fondo_IA }: PurchaseOrder): void {
    this.referralEntry.set({
      active: IA_Activo === app.defaultYES,
      title: Texto_IA_1 ?? '',
      line: Texto_IA_2 ?? '',
      color: Fondo_IA ?? '',
    });
  }

  private credentials() {
    return this.sessionManager.getSession().toModel();
  }
}
