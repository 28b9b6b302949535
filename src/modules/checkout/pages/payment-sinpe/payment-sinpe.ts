/*
 * Takes the payment by SINPE Móvil with a form that names the payer. Entering the screen reviews
 * the purchase and loads the service's settings. On completion, `pay` calls `choose`, which has
 * the form confirm the payer and ties payer and order to a payment method. The purchase is then
 * reviewed again before the customer hears of the result. The payment's steps reach the purchase
 * log through `log`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Header } from '@/components/header/header';
import { Cancellation } from '@/modules/checkout/providers/cancellation';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { cartStep, PurchaseLog } from '@/modules/orders/providers/purchase-log';
import { PaymentProgress } from '@/modules/payments/components/payment-progress/payment-progress';
import { SinpeForm } from '@/modules/payments/components/sinpe-form/sinpe-form';
import { SinpeNotice } from '@/modules/payments/providers/methods/sinpe-movil';
import { CheckoutChoices, OrderPayment } from '@/modules/payments/providers/order-payment';
import { PaymentFeedback } from '@/modules/payments/providers/payment-feedback';
import { SinpeCheckout } from '@/modules/payments/providers/sinpe-checkout';
import { useScreen } from '@/platform/navigation/use-screen';
import { PressGuard } from '@/util/press-guard';

/** The last screen of either checkout when the order is paid by SINPE Móvil. */
@Component({
  selector: 'page-payment-sinpe',
  imports: [Header, IonContent, PaymentProgress, SinpeForm],
  providers: [SinpeCheckout],
  template: `
    <app-header>
      <button class="text-button" type="button" (click)="cancel()">Cancelar</button>
    </app-header>
    <ion-content>
      <app-sinpe-form #form (completed)="sinpeCheckout(form)">
        Debe hacer el pago antes de dar clic en el botón Completar orden.
      </app-sinpe-form>
    </ion-content>
    <app-payment-progress />
  `,
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentSinpePage {
  private readonly cancellation = inject(Cancellation);
  private readonly feedback = inject(PaymentFeedback);
  private readonly orderPayment = inject(OrderPayment);
  private readonly purchaseLog = inject(PurchaseLog);
  private readonly viewUtils = inject(ViewUtils);
  /**
   * Shared by completing and cancelling, so that the two do not run side by side.
   */
  private readonly presses = new PressGuard();

  protected readonly sinpe = inject(SinpeCheckout);
  private readonly state = inject(CheckoutState);

  constructor() {
    useScreen();
  }

  /**
   * The review runs beside the request for the settings. The loading indicator covers only that
   * request, and its result is told afterwards.
   */
  async ionViewWillEnter(): Promise<void> {
    void this.review();
    await this.sinpe.tell(await this.viewUtils.whileLoading(() => this.sinpe.getSinpeInfo()));
  }

  protected sinpeCheckout(form: SinpeForm): Promise<void> {
    return this.presses.run(async () => {
      const result = await this.orderPayment.pay(() => this.choose(form));
      // Comes before any message, so that the screen behind it already shows what has arrived and
      // what is missing.
      await this.review();
      if (result.kind === 'refused') await this.sinpe.tell(result.reason);
      if (result.kind === 'failed') this.log('ERROR AL REALIZAR EL CHECKOUT');
      await this.feedback.finishCheckOut(result);
    });
  }

  protected cancel(): Promise<void> {
    return this.presses.run(() => this.cancellation.cancel());
  }

  /**
   * Reads the choices only after the form is confirmed, so they are current at that moment. Gives
   * undefined if either the payer or the choices are missing.
   */
  private async choose(form: SinpeForm): Promise<CheckoutChoices<SinpeNotice> | undefined> {
    const payer = await form.confirm();
    const choices = this.state.choices();
    if (!payer || !choices) return undefined;
    const sale = { orderId: this.state.order().orderId ?? 0, log: (step: string) => this.log(step) };
    return { ...choices, method: this.sinpe.method(sale, payer) };
  }

  private async review(): Promise<void> {
    // Read before either review starts, so the SINPE Móvil side works with the order as it stood
    // at the call. A missing number or total becomes 0.
    const { orderId, total } = this.state.order();
    await Promise.all([this.state.review(), this.sinpe.review(orderId ?? 0, total ?? 0)]);
  }

  /**
   * Reads the order anew for each step, so an entry shows it as it is at that moment.
   */
  private log(step: string): void {
    const order = this.state.order();
    this.purchaseLog.addPurchaseLog(cartStep(order.orderId, `CHECKOUT (${step})`), order);
  }
}
