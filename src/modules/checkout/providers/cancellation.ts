import { inject, Injectable } from '@angular/core';
import { CartCodes } from '@/modules/cart/providers/cart-codes';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { Reservation } from '@/modules/cart/providers/reservation';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { PaymentTurn } from '@/modules/ledger/providers/payment-turn';
import { receivedText } from '@/modules/payments/model/payment-messages';
import { Navigation } from '@/platform/navigation/navigation';
import { PressGuard } from '@/util/press-guard';
import { textOf } from '@/util/texts';
import { CheckoutState } from './checkout-state';

/** The ways out of a checkout. None of them does anything while a payment runs. */
@Injectable({ providedIn: 'root' })
export class Cancellation {
  private readonly codes = inject(CartCodes);
  private readonly cart = inject(OpenOrder);
  private readonly reservation = inject(Reservation);
  private readonly ledger = inject(Ledger);
  private readonly navigation = inject(Navigation);
  private readonly state = inject(CheckoutState);
  private readonly turn = inject(PaymentTurn);
  private readonly viewUtils = inject(ViewUtils);

  private readonly presses = new PressGuard();

  /** "Cancelar": asks, ends the purchase and leads to the home. The cart keeps its lines. */
  cancel({ withCode = false } = {}): Promise<void> {
    return this.leave(async () => {
      if (!(await this.endPurchase(withCode))) return;
      // Lines that were sold out are missing on the phone, and have the quantity 0 at the shop. So the cart is loaded
      // again, and these lines get their quantities back.
      void this.cart.fetchActiveOrder().then(() => this.reservation.restoreLeftOut());
      await this.viewUtils.handleNavigation('Root');
    });
  }

  /** The screen before knows no code, so going back with one ends the purchase and leads to the cart. */
  goBack({ withCode = false } = {}): Promise<void> {
    return this.leave(async () => {
      if (!withCode) await this.navigation.pop();
      else if (await this.endPurchase(true)) await this.viewUtils.handleNavigation('CartPage');
    });
  }

  /** From the first step. */
  backToCart(): Promise<void> {
    return this.leave(async () => {
      await this.viewUtils.whileLoading(() => this.reservation.stopPurchase(), '');
      await this.navigation.pop();
    });
  }

  /** A settled order can be neither changed nor cancelled: every way leads to the cart, which repeats its save. */
  private async leave(way: () => Promise<void>): Promise<void> {
    if (this.turn.isTaken()) return;
    await this.presses.run(this.state.isSettled() ? () => this.viewUtils.handleNavigation('CartPage') : way);
  }

  /** Resolves to whether the customer wanted that. */
  private async endPurchase(withCode: boolean): Promise<boolean> {
    const question = textOf(`messages.${withCode ? 'cancelWithCouponCart' : 'cancelCart'}`);
    const entry = await this.ledger.read(this.cart.order().orderId ?? 0).catch(() => null);
    if (!(await this.viewUtils.showConfirm(receivedText(entry?.charges ?? []) + question))) return false;
    await this.viewUtils.whileLoading(async () => {
      const isSettled = await this.ledger.mayBeSettled(this.cart.order().orderId);
      // The backup is the copy of the order from before the code. Restoring it removes the code from the order.
      if (withCode && !isSettled) await this.codes.restoreToBackup();
      // A paid order keeps its code, and an order without a code needs no backup. In any other case the backup stays,
      // and the cart restores it.
      else if (isSettled || !this.cart.order().coupon) this.codes.clearBackup();
      await this.reservation.stopPurchase();
    }, '');
    return true;
  }
}
