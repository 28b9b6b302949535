/*
 * Carries out a press on the pay button, from the checks to the payment or to the screen that
 * takes over. `process` settles the way to pay and then takes one of three paths: a SINPE transfer
 * goes to its own page, while installments and the remaining ways go through `OrderPayment` with a
 * callback that returns the customer's choices. A callback that returns undefined means that a
 * check failed or the customer declined. The checks run one after another and stop at the first
 * failure, and some of them open the accordion section where the choice can be corrected.
 */
import { DestroyRef, inject, Injectable } from '@angular/core';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { InstallmentPlans } from '@/modules/checkout/providers/installment-plans';
import { InvoiceData } from '@/modules/checkout/providers/invoice-data';
import { Promotion } from '@/modules/checkout/providers/promotion';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { allowsCashPayment } from '@/modules/orders/model/delivery';
import { CardEntry } from '@/modules/payments/components/card-form/card-entry';
import { DistributorOrders } from '@/modules/payments/providers/distributor-orders';
import { CheckoutChoices, OrderPayment } from '@/modules/payments/providers/order-payment';
import { PaymentFeedback } from '@/modules/payments/providers/payment-feedback';
import { SinpeStatus } from '@/modules/payments/providers/sinpe-status';
import { wayToPay } from '@/modules/profile/model/way-to-pay';
import { Navigation } from '@/platform/navigation/navigation';
import { PressGuard } from '@/util/press-guard';
import { textOf } from '@/util/texts';
import { Accordion } from './accordion';
import { FastDelivery } from './fast-delivery';
import { FastPayment } from './fast-payment';

/** "Procesar" on the one-screen checkout: the checks and the question of each way to pay. */
@Injectable()
export class FastPurchase {
  private readonly accordion = inject(Accordion);
  private readonly delivery = inject(FastDelivery);
  private readonly distributors = inject(DistributorOrders);
  private readonly feedback = inject(PaymentFeedback);
  private readonly invoice = inject(InvoiceData);
  private readonly navigation = inject(Navigation);
  private readonly orderPayment = inject(OrderPayment);
  private readonly payment = inject(FastPayment);
  private readonly plans = inject(InstallmentPlans);
  private readonly promotion = inject(Promotion);
  private readonly screen = inject(DestroyRef);
  private readonly sinpeStatus = inject(SinpeStatus);
  private readonly state = inject(CheckoutState);
  private readonly viewUtils = inject(ViewUtils);

  /**
   * Kept for as long as the page lives: a guard made for each press could not know about an
   * earlier one.
   */
  private readonly presses = new PressGuard();

  /** The card that a lender charges. */
  readonly creditCard = new CardEntry({ missing: 'messages.enterCard' });

  process(): Promise<void> {
    return this.presses.run(async () => {
      if (!(await this.promotion.letsPay())) return;
      // A press can come before the options or lenders are known, and would then be told to choose
      // a way to pay. The wait is limited, so the card may still be missing afterwards;
      // `suitsDelivery` handles that case.
      if (this.payment.isUndecided()) await this.viewUtils.whileLoading(() => this.payment.decide(), '');
      // Read after the wait, because the preselection may have set the card in the meantime.
      const way = wayToPay(this.state.card());
      if (way === 'sinpe') return this.sinpeCheckout();
      // Passed on as a function, so that the checks and the question run when `OrderPayment` calls
      // for them.
      const choose = () => (way === 'installment' ? this.showConfirmCheckoutInstallment() : this.checkout());
      await this.feedback.finishCheckOut(await this.orderPayment.pay(choose));
    });
  }

  private async checkout(): Promise<CheckoutChoices | undefined> {
    if (
      !this.viewUtils.requireNetwork() ||
      !(await this.invoice.require()) ||
      !this.hasBranch() ||
      !this.suitsDelivery()
    )
      return undefined;
    // The invoice data is saved before the question, and the choices are read only after a yes.
    return (await this.invoice.saveUser()) && (await this.confirm()) ? this.state.choices() : undefined;
  }

  /** The transfer has a screen of its own. Who has just saved their invoice data is not asked again. */
  private async sinpeCheckout(): Promise<void> {
    if (!this.viewUtils.requireNetwork() || !(await this.invoice.require()) || !this.hasBranch()) return;
    if (this.state.needsTransfer() && !(await this.letsTransfer())) return;
    // Taken before the save, so that it tells whether this press had edits to save. If so, the
    // confirmation below is skipped.
    const wasChanged = this.invoice.isFEInfoChanged();
    // The page may have been closed during the save, and the transfer screen must not open on top
    // of another one.
    if (!(await this.invoice.saveUser()) || this.screen.destroyed) return;
    if (wasChanged || (await this.confirm())) await this.navigation.push('PaymentSinpePage');
  }

  private async letsTransfer(): Promise<boolean> {
    // Handed over as a function, not a value, so that `letTransfer` can ask again after its own
    // waits.
    const isOpen = () => !this.screen.destroyed;
    return (
      (await this.sinpeStatus.isActive()) &&
      isOpen() &&
      this.distributors.letTransfer(this.state.order(), isOpen)
    );
  }

  private async showConfirmCheckoutInstallment(): Promise<CheckoutChoices | undefined> {
    if (!this.hasBranch()) return undefined;
    const option = this.state.card();
    // Without a card there is no lender either, so a missing choice and an option that finances
    // nothing end in the same message.
    const lender = option && (await this.plans.lenderFor(option));
    if (!lender) {
      this.viewUtils.tell('messages.cartChooseCard');
      this.accordion.gotostep('pago');
      return undefined;
    }
    // The option may have been chosen before its lender was known, so both are stored together
    // here, ahead of the plans and the question.
    this.state.chooseCard(option, lender);
    // Before the question: nobody should agree to months that have not been shown.
    if (!(await this.plans.require())) return undefined;
    if (!(await this.confirm())) return undefined;
    // The typed card is checked only after the customer has agreed. If it is incomplete, the
    // method returns undefined and the card is not passed on for payment.
    const typed = this.creditCard.verify();
    if (!typed || !this.viewUtils.requireNetwork()) return undefined;
    if (!(await this.invoice.saveEdits())) return undefined;
    const choices = this.state.choices();
    // Combines two cards: the number and the rest come from the form, while the id stays that of
    // the saved installment option.
    return choices && { ...choices, card: { ...typed, cardId: choices.card.cardId, issuer: 'installment' } };
  }

  private confirm(): Promise<boolean> {
    return this.viewUtils.showYesNoDialog(this.state.question(), textOf('messages.confirmPurchase'));
  }

  private hasBranch(): boolean {
    if (this.delivery.requireBranch()) return true;
    this.accordion.gotostep('entrega');
    return false;
  }

  /**
   * The delivery can change after cash was chosen, so the pair is checked at the press. Cash with
   * a delivery that takes cards only gets its own message; no choice at all gets the general one.
   */
  private suitsDelivery(): boolean {
    const card = this.state.card();
    if (card && (wayToPay(card) !== 'cash' || allowsCashPayment(this.state.freight()))) return true;
    this.viewUtils.tell(card ? 'messages.cashNotForDelivery' : 'messages.cartChooseCard');
    this.accordion.gotostep('pago');
    return false;
  }
}
