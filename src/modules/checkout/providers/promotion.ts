import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AppConfig } from '@/config/config';
import { CartCodes } from '@/modules/cart/providers/cart-codes';
import { CartLines } from '@/modules/cart/providers/cart-lines';
import { LineProducts } from '@/modules/cart/providers/line-products';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { PaymentTurn } from '@/modules/ledger/providers/payment-turn';
import { cartStep, PurchaseLog } from '@/modules/orders/providers/purchase-log';
import { DOUBLE_TAP_MS } from '@/platform/navigation/double-tap';
import { Events } from '@/util/events';
import { MessageKey } from '@/util/texts';
import { wait } from '@/util/wait';
import { CheckoutState } from './checkout-state';

/** The one coupon or gift-card code of a checkout screen, which lists this service in its `providers`. */
@Injectable()
export class Promotion {
  private readonly codes = inject(CartCodes);
  private readonly cartLines = inject(CartLines);
  private readonly lineProducts = inject(LineProducts);
  private readonly cart = inject(OpenOrder);
  private readonly purchaseLog = inject(PurchaseLog);
  private readonly state = inject(CheckoutState);
  private readonly turn = inject(PaymentTurn);
  private readonly viewUtils = inject(ViewUtils);

  /** As it is typed; it stays while the customer edits their address. */
  readonly giftCardCode = signal(this.cart.order().coupon ?? '');
  readonly applyingCoupon = signal(false);
  /** The shop has taken a code; leaving the checkout undoes it. */
  readonly hasCouponAplied = computed(() => !!this.cart.order().coupon);
  readonly isLocked = this.state.isSettled;
  /** A message has told the customer that this typed code is not applied. The next "Procesar" pays without it. */
  private leftOut = '';

  constructor() {
    inject(Events)
      .on(AppConfig.event.SHOPPING_CART_PURCHASE_TIMER_EXPIRED_ACTION_TIMEOUT)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.hasCouponAplied() && void this.codes.restoreToBackup());
  }

  /**
   * Stores a copy of the order if it has no code yet. Restoring the copy later removes a code. Call it whenever the
   * screen opens.
   */
  begin(): void {
    if (!this.hasCouponAplied()) this.codes.performBackup(this.state.orderChoices());
  }

  /**
   * Whether a press of "Procesar" may go on. The first one only tells of a code that was typed and not applied, or the
   * whole price would be charged in silence; the next one pays without it.
   */
  async letsPay(): Promise<boolean> {
    if (this.applyingCoupon()) return false;
    const code = this.typedCode();
    if (!code || code === this.leftOut || this.hasCouponAplied() || this.isLocked()) return true;
    this.leftOut = code;
    this.viewUtils.tell('messages.promotionNotApplied');
    // The second tap of a double one is not that next press.
    await wait(DOUBLE_TAP_MS);
    return false;
  }

  /** "Aplicar". */
  async applyUserGiftCard(): Promise<void> {
    // While a payment runs, the former total is being charged.
    if (this.applyingCoupon() || this.hasCouponAplied() || this.isLocked() || this.turn.isTaken()) return;
    const code = this.typedCode();
    if (!this.viewUtils.requireNetwork()) return;
    if (!code) return this.viewUtils.tell('messages.enterValidValues');

    this.leftOut = code;
    this.applyingCoupon.set(true);
    // On one screen, the choices may have changed since the visit began.
    if (this.state.variant().name === 'fast') this.codes.performBackup(this.state.orderChoices());
    try {
      this.viewUtils.tell(await this.viewUtils.whileLoading(() => this.performCouponDiscount(code), ''));
    } finally {
      this.applyingCoupon.set(false);
    }
  }

  /** Resolves to the message that tells how it went. */
  private async performCouponDiscount(code: string): Promise<MessageKey> {
    if (!(await this.state.saveDraft())) return 'messages.giftCardsUnknownError';
    const costBefore = this.state.deliveryCost();
    this.log('(CUPON) ANTES DE APLICAR CUPON ');

    const outcome = await this.codes.applyCoupon(code);
    if (outcome === 'refused') return 'messages.giftCardNotFoundError';
    if (outcome === 'failed') return 'messages.giftCardsUnknownError';

    // `applyCoupon` has read all lines again, also those without units, which the checkout leaves out.
    this.cartLines.validateConsistencyOfDetails();
    if (costBefore > 0 && this.cart.order().deliveryCost === 0) this.state.makeFreightFree();
    this.giftCardCode.set(code);
    this.log('(CUPON) CUPON APLICADO ');
    return (await this.lineProducts.refreshReserved())
      ? 'messages.giftCardApplied'
      : 'messages.giftCardsUnknownError';
  }

  private typedCode(): string {
    return this.giftCardCode().trim().toUpperCase();
  }

  private log(step: string): void {
    const order = this.state.order();
    this.purchaseLog.addPurchaseLog(cartStep(order.orderId, step), order);
  }
}
