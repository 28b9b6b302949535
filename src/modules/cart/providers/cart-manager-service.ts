import { computed, inject, Injectable } from '@angular/core';
import { AppConfig } from '@/config/config';
import { CartDetailResult } from '@/modules/cart/model/cart-detail-result';
import { Product } from '@/modules/catalogue/model/product';
import { OrderChoices } from '@/modules/orders/model/order-choices';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { calculate } from '@/modules/orders/model/totals';
import { Card } from '@/modules/profile/model/card';
import { ShippingAddress } from '@/modules/profile/model/shipping-address';
import { CartCodes, CouponOutcome } from './cart-codes';
import { CartLines } from './cart-lines';
import { LineProducts } from './line-products';
import { OpenOrder } from './open-order';
import { OrderDraft } from './order-draft';
import { PurchaseCountdown } from './purchase-countdown';
import { Reservation } from './reservation';

/**
 * The cart as the other areas use it. No operation rejects; each is described where it is carried out.
 * Code of the first download injects `OpenOrder` instead, so that the rest loads with the screens that need it.
 */
@Injectable({ providedIn: 'root' })
export class CartManagerService {
  private readonly cartLines = inject(CartLines);
  private readonly codes = inject(CartCodes);
  private readonly countdown = inject(PurchaseCountdown);
  private readonly draft = inject(OrderDraft);
  private readonly open = inject(OpenOrder);
  private readonly products = inject(LineProducts);
  private readonly reservation = inject(Reservation);

  readonly currentOrder = this.open.order;
  readonly lines = this.open.lines;
  /** Of the lines that are in stock, without delivery. */
  readonly totals = computed(() =>
    calculate({ lines: this.lines(), orderDiscount: this.currentOrder().orderDiscount }),
  );
  /** Whether some line can be paid in installments. */
  readonly checkCartInstallment = computed(() =>
    this.lines().some(({ installment }) => installment === AppConfig.app.defaultYES),
  );

  // The open order

  performInit(): Promise<boolean> {
    return this.open.fetchActiveOrder();
  }

  update(change: (order: PurchaseOrder) => PurchaseOrder): void {
    this.open.update(change);
  }

  clear(): void {
    this.open.clear();
  }

  // Its lines

  addOrUpdateDetail(product: Product, quantity: number): Promise<CartDetailResult> {
    return this.cartLines.addOrUpdateDetail(product, quantity);
  }

  removeOrderDetail(line: Pick<PurchaseOrderDetail, 'productCode'>): Promise<boolean> {
    return this.cartLines.removeOrderDetail(line);
  }

  validateConsistencyOfDetails(): void {
    this.cartLines.validateConsistencyOfDetails();
  }

  refreshReservedProducts(): Promise<boolean> {
    return this.products.refreshReserved();
  }

  // The checkout

  setCreditCard(card: Card): void {
    this.draft.setCreditCard(card);
  }

  setDeliveryAddress(address: ShippingAddress): Promise<void> {
    return this.draft.setDeliveryAddress(address);
  }

  saveDraft(choices?: OrderChoices): Promise<PurchaseOrder | null> {
    return this.draft.saveDraft(choices);
  }

  clearTimer(): void {
    this.countdown.clearTimer();
  }

  /** It waits for a running payment, which therefore must not wait for it. */
  stopPurchase(): Promise<void> {
    return this.reservation.stopPurchase();
  }

  /** Called by a payment before it ends, once the shop has confirmed the order: nothing releases or undoes it. */
  markPlaced(orderId: PurchaseOrder['orderId']): void {
    // A purchase of an earlier visit may end while the cart is a new order already.
    if (orderId !== this.currentOrder().orderId) return;
    this.open.update((order) => ({ ...order, orderStatus: AppConfig.order.PROCESSING_STATUS }));
    this.countdown.clearTimer();
    this.codes.clearBackup();
  }

  // Codes

  applyCoupon(code: string): Promise<CouponOutcome> {
    return this.codes.applyCoupon(code);
  }

  performBackup(choices?: OrderChoices): void {
    this.codes.performBackup(choices);
  }

  restoreToBackup(): Promise<boolean> {
    return this.codes.restoreToBackup();
  }

  clearBackup(): void {
    this.codes.clearBackup();
  }
}
