/*
 * Shows the order before payment and carries out the press of "Procesar". A press first has to
 * pass the promotion's `letsPay`. SINPE Móvil then continues on a screen of its own, while the
 * other ways to pay go through `OrderPayment`, which fetches the confirmed choices by a callback
 * and whose result goes to `PaymentFeedback`. `CheckoutState` holds the order, the address and the
 * card that these steps read. The guard in `Step` spans the whole press, and `leave` does nothing
 * while it is busy.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { catchError, of } from 'rxjs';
import { Header } from '@/components/header/header';
import { StockNotice } from '@/modules/cart/components/stock-notice/stock-notice';
import { InvoiceReceiver } from '@/modules/checkout/components/invoice-receiver/invoice-receiver';
import { OrderLine } from '@/modules/checkout/components/order-line/order-line';
import { PromotionCode } from '@/modules/checkout/components/promotion-code/promotion-code';
import { Step } from '@/modules/checkout/components/step/step';
import { Cancellation } from '@/modules/checkout/providers/cancellation';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { InstallmentPlans } from '@/modules/checkout/providers/installment-plans';
import { InvoiceData } from '@/modules/checkout/providers/invoice-data';
import { Promotion } from '@/modules/checkout/providers/promotion';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { OrderTotals } from '@/modules/orders/components/order-totals/order-totals';
import { hasInterest } from '@/modules/orders/model/installments';
import { PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { PaymentProgress } from '@/modules/payments/components/payment-progress/payment-progress';
import { PaymentReceived } from '@/modules/payments/components/payment-received/payment-received';
import { STEPS_CHECKOUT } from '@/modules/payments/model/checkout-variant';
import { DistributorOrders } from '@/modules/payments/providers/distributor-orders';
import { CheckoutChoices, OrderPayment } from '@/modules/payments/providers/order-payment';
import { PaymentFeedback } from '@/modules/payments/providers/payment-feedback';
import { wayToPay } from '@/modules/profile/model/way-to-pay';
import { GeoZoneService } from '@/modules/profile/providers/geo-zone-service';
import { useMoney } from '@/modules/session/providers/use-money';
import { Navigation } from '@/platform/navigation/navigation';
import { textOf } from '@/util/texts';

/** The last step: the order as it will be paid, a code, the invoice's receiver, and "Procesar". */
@Component({
  selector: 'page-payment-confirm',
  imports: [
    Header,
    InvoiceReceiver,
    IonContent,
    OrderLine,
    OrderTotals,
    PaymentProgress,
    PaymentReceived,
    PromotionCode,
    StockNotice,
  ],
  providers: [Promotion],
  templateUrl: './payment-confirm.html',
  styleUrl: './payment-confirm.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentConfirmPage {
  private readonly cancellation = inject(Cancellation);
  private readonly distributors = inject(DistributorOrders);
  private readonly feedback = inject(PaymentFeedback);
  private readonly navigation = inject(Navigation);
  private readonly orderPayment = inject(OrderPayment);
  private readonly plans = inject(InstallmentPlans);
  protected readonly money = useMoney({ spaced: true });
  private readonly viewUtils = inject(ViewUtils);
  private readonly zones = inject(GeoZoneService);
  protected readonly invoice = inject(InvoiceData);
  protected readonly promotion = inject(Promotion);
  protected readonly state = inject(CheckoutState);
  /**
   * The step gets `leave` as its way back, so going back by that route is also refused while a
   * payment runs.
   */
  private readonly step = new Step({ browserBar: undefined, back: () => this.leave('goBack') });

  protected readonly variant = STEPS_CHECKOUT;
  /**
   * Loads again when the address changes, and sends nothing while `params` is undefined. A failed
   * request becomes an empty list, because reading `value()` of a resource in error throws, which
   * would break `place` too.
   */
  private readonly placeNames = rxResource({
    params: () => this.state.address() ?? undefined,
    stream: ({ params }) => this.zones.loadPlaceNames(params).pipe(catchError(() => of([]))),
    defaultValue: [],
  });
  /**
   * Reversing puts the street last: the direction "Calle 1" with the names "A" and "B" gives "B,
   * A, CALLE 1". Empty parts are dropped so that no stray commas remain, and without an address
   * the text is empty.
   */
  protected readonly place = computed(() =>
    [this.state.address()?.direction, ...this.placeNames.value()]
      .reverse()
      .filter(Boolean)
      .join(', ')
      .toUpperCase(),
  );

  /**
   * Ionic can show the same page instance again, so this work belongs to each entry and not to the
   * constructor. The screen does not wait for the review or the invoice check.
   */
  ionViewWillEnter(): void {
    void this.state.review();
    this.promotion.begin();
    void this.invoice.verifyFEInfo();
  }

  /**
   * The result is dropped here, so being offline does not block the screen. `isReady` asks again
   * before a payment.
   */
  ionViewDidEnter(): void {
    this.step.isOnline();
  }

  /**
   * Ignored during a press or while a coupon is being applied, so that the purchase is not
   * cancelled beneath a running payment. `way` is also the name of the method called on
   * `Cancellation`.
   */
  protected leave(way: 'cancel' | 'goBack'): void {
    if (!this.step.presses.isBusy() && !this.promotion.applyingCoupon())
      void this.cancellation[way]({ withCode: this.promotion.hasCouponAplied() });
  }

  /**
   * Gives undefined for a line without months. A plan with interest shows its own
   * `programa_cuota`, any other the monthly amount: 6 months without interest read as the lender's
   * description, then "A 6 MESES - Cuota" and the amount.
   */
  protected planText(line: PurchaseOrderDetail): string | undefined {
    const months = this.plans.monthsOf(line);
    if (months <= 0) return undefined;
    const plan = this.plans.chosenPlan(line);
    const terms = hasInterest(plan)
      ? (plan?.programa_cuota ?? '')
      : `Cuota ${this.money(this.plans.calculateMonthlyInstallment(line))}`;
    return `${this.state.lender()?.descripcion} A ${months} MESES - ${terms}`;
  }

  /**
   * `pay` receives a function and not the choices, so it decides when the customer is questioned.
   */
  protected checkout(): Promise<void> {
    return this.step.presses.run(async () => {
      if (!(await this.promotion.letsPay())) return;
      if (wayToPay(this.state.card()) === 'sinpe') return this.sinpeCheckout();
      await this.feedback.finishCheckOut(await this.orderPayment.pay(() => this.confirmedChoices()));
    });
  }

  /**
   * Charges nothing; it only decides whether the next screen may open. `isShown` is asked after
   * the wait, and passed on to `letTransfer`, because an answer can arrive when the customer has
   * already left.
   */
  private async sinpeCheckout(): Promise<void> {
    const { isShown } = this.step.screen;
    if (!(await this.isReady()) || !isShown()) return;
    if (this.state.needsTransfer() && !(await this.distributors.letTransfer(this.state.order(), isShown)))
      return;
    await this.navigation.push('PaymentSinpePage');
  }

  private async confirmedChoices(): Promise<CheckoutChoices | undefined> {
    const choices = this.state.choices(STEPS_CHECKOUT);
    if (!choices) return void this.step.tell('messages.enterValidValues');
    const question = this.state.question();
    // The order differs on purpose of each branch. With financing the question comes first, so
    // declining it saves nothing. Without financing the invoice has to be ready first, so
    // `saveUser` has already run when the customer is asked.
    const isConfirmed = choices.financing
      ? (await this.viewUtils.showConfirm(question, 'Confirmar', {
          header: textOf('messages.confirmPurchase'),
        })) &&
        this.step.isOnline() &&
        (await this.invoice.saveEdits())
      : (await this.isReady()) &&
        (await this.viewUtils.showConfirm(question, 'Aceptar', { backdropDismiss: false }));
    return isConfirmed ? choices : undefined;
  }

  /**
   * Stops at the first failure: offline, the invoice is not asked for, and without a complete
   * invoice nothing is saved.
   */
  private async isReady(): Promise<boolean> {
    return this.step.isOnline() && (await this.invoice.require()) && this.invoice.saveUser();
  }
}
