/*
 * Ties the one-screen checkout together: it loads the data, shows the accordion and hands the work
 * to its providers. On entry the deliveries and the ways to pay are loaded side by side, and the
 * promotion begins only if the screen stays. `Accordion`, `FastDelivery`, `FastPayment`,
 * `FastPurchase` and `Promotion` are created for each page and end with it, while `CheckoutState`
 * is shared with the rest of the checkout. A failed load closes the page, whereas an address
 * without deliveries keeps it open on the address section.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { TextPipe } from '@/components/text/text';
import { InvoiceReceiver } from '@/modules/checkout/components/invoice-receiver/invoice-receiver';
import { OrderLine } from '@/modules/checkout/components/order-line/order-line';
import { PlanSelect } from '@/modules/checkout/components/plan-select/plan-select';
import { PromotionCode } from '@/modules/checkout/components/promotion-code/promotion-code';
import { Cancellation } from '@/modules/checkout/providers/cancellation';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { InstallmentPlans } from '@/modules/checkout/providers/installment-plans';
import { InvoiceData } from '@/modules/checkout/providers/invoice-data';
import { Promotion } from '@/modules/checkout/providers/promotion';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { OrderTotals } from '@/modules/orders/components/order-totals/order-totals';
import { CardForm } from '@/modules/payments/components/card-form/card-form';
import { PaymentOption } from '@/modules/payments/components/payment-option/payment-option';
import { PaymentProgress } from '@/modules/payments/components/payment-progress/payment-progress';
import { PaymentReceived } from '@/modules/payments/components/payment-received/payment-received';
import { FAST_CHECKOUT } from '@/modules/payments/model/checkout-variant';
import { PaymentFeedback } from '@/modules/payments/providers/payment-feedback';
import { Address } from '@/modules/profile/components/address/address';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { clean } from '@/util/clean';
import { textOf } from '@/util/texts';
import { Accordion, AccordionStep } from './accordion';
import { DeliveryChoice } from './delivery-choice';
import { FastDelivery } from './fast-delivery';
import { FastPayment } from './fast-payment';
import { FastPurchase } from './fast-purchase';
import { PaymentChoice } from './payment-choice';

/** The checkout on one screen. It opens on the confirmation, with the customer's usual choices made. */
@Component({
  selector: 'page-fast-checkout-modal',
  imports: [
    AccordionStep,
    Address,
    CardForm,
    DeliveryChoice,
    Header,
    Icon,
    InvoiceReceiver,
    IonContent,
    OrderLine,
    OrderTotals,
    PaymentChoice,
    PaymentOption,
    PaymentProgress,
    PaymentReceived,
    PlanSelect,
    PromotionCode,
    TextPipe,
  ],
  providers: [Accordion, FastDelivery, FastPayment, FastPurchase, Promotion],
  templateUrl: './fast-checkout-modal.html',
  styleUrl: './fast-checkout-modal.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FastCheckoutModalPage {
  protected readonly delivery = inject(FastDelivery);
  private readonly feedback = inject(PaymentFeedback);
  private readonly navigation = inject(Navigation);
  private readonly lifetime = inject(DestroyRef);
  private readonly viewUtils = inject(ViewUtils);
  protected readonly accordion = inject(Accordion);
  protected readonly cancellation = inject(Cancellation);
  protected readonly invoice = inject(InvoiceData);
  protected readonly payment = inject(FastPayment);
  protected readonly plans = inject(InstallmentPlans);
  protected readonly promotion = inject(Promotion);
  protected readonly purchase = inject(FastPurchase);
  protected readonly state = inject(CheckoutState);

  private readonly screen = useScreen({
    // Back presses are ignored until the promise of this handler resolves. `void` returns no promise, so that the next
    // press can close the question that `goBack` may ask.
    back: () => void this.cancellation.goBack({ withCode: this.promotion.hasCouponAplied() }),
  });
  /**
   * Set when a load starts, not when it succeeds, and cleared only when the customer goes to
   * choose another address.
   */
  private alreadyload = false;

  /**
   * Runs on each entry, also on the return from another screen. The variant is therefore set every
   * time, but the data is loaded only when the flag asks for it. The review is not awaited, so it
   * does not hold up the load.
   */
  async ionViewWillEnter(): Promise<void> {
    this.state.variant.set(FAST_CHECKOUT);
    void this.state.review();
    if (this.alreadyload || (await this.load())) this.promotion.begin();
  }

  /**
   * Only the first visit jumps to the confirmation. On a return the accordion keeps the section
   * that the customer left.
   */
  ionViewDidEnter(): void {
    if (this.screen.visits() === 1) this.accordion.irASeccion('confirmacion');
  }

  /** Another address has other delivery options, so the return loads them again. */
  protected async chooseCustomAddress(): Promise<void> {
    // Cleared before leaving, because `ionViewWillEnter` reads it on the way back. The callback
    // only stores the address, and a return without a choice loads again too.
    this.alreadyload = false;
    await this.navigation.push('AddressBookSelectionPage', {
      chosen: (address) => this.state.address.set(address),
    });
  }

  /**
   * A pickup without its branch stays in the delivery section, and `requireBranch` has already
   * told the customer why.
   */
  protected confirmDelivery(): void {
    if (this.delivery.requireBranch()) this.accordion.gotostep('confirmacion');
  }

  /** Resolves to whether the screen stays. */
  private async load(): Promise<boolean> {
    // Set before the first wait, so that another entry during the load does not start a second
    // one.
    this.alreadyload = true;
    // Runs beside the load: its outcome does not decide whether the screen stays.
    void this.invoice.verifyFEInfo();
    // The requests start first, so that they do not wait for the indicator.
    const loading = Promise.all([this.delivery.fetchFreights(), this.payment.load()]).then(
      () => true,
      (error: unknown) => void console.error(clean(error)),
    );
    // The failure was already turned into undefined above, so this does not throw, and `isLoaded`
    // is either true or undefined.
    const isLoaded = await this.viewUtils.whileLoading(() => loading, '');
    // The customer may have left during the wait. Going on would then pop a screen that is not
    // this one.
    if (this.lifetime.destroyed) return false;
    if (this.delivery.isNowhere()) this.accordion.gotostep('direccion');
    if (isLoaded) return true;
    // The message is not awaited, so the page closes behind it without waiting for the customer to
    // dismiss it.
    void this.feedback.showErrorModal(textOf('messages.dataNotLoaded'), textOf('messages.warning'));
    await this.navigation.pop();
    return false;
  }
}
