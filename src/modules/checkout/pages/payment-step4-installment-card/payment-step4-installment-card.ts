/*
 * Has the customer choose the installments of each product and type the card that the lender
 * charges. The plans load on entering, and the lender comes from the checkout state, where the
 * payment step has put it. Both the button of the frame and the submitted form lead to verifyCard,
 * which checks the card and the plans, stores the result and opens the confirmation.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Picture } from '@/components/picture/picture';
import { OrderLine } from '@/modules/checkout/components/order-line/order-line';
import { PlanSelect } from '@/modules/checkout/components/plan-select/plan-select';
import { Step } from '@/modules/checkout/components/step/step';
import { StepFrame } from '@/modules/checkout/components/step/step-frame';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { InstallmentPlans } from '@/modules/checkout/providers/installment-plans';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { CardEntry } from '@/modules/payments/components/card-form/card-entry';
import { CardForm } from '@/modules/payments/components/card-form/card-form';
import { Card } from '@/modules/profile/model/card';
import { Navigation } from '@/platform/navigation/navigation';
import { textOf } from '@/util/texts';

/** The plan of each product, and the card that the lender charges. */
@Component({
  selector: 'page-payment-step4-installment-card',
  imports: [CardForm, OrderLine, Picture, PlanSelect, StepFrame],
  template: `
    <app-step-frame name="Paso 4" action="Revisar" (next)="verifyCard()">
      <span slot="heading">Seleccione la cantidad de <br />cuotas para cada producto</span>
      @if (lines().length) {
        <div class="list" role="list">
          @for (line of lines(); track line.key) {
            <app-order-line [line]="line"><app-plan-select [line]="line" /></app-order-line>
          }
        </div>
      }
      @if (state.lender(); as lender) {
        <img class="lender" [appPicture]="lender.img" [alt]="lender.descripcion" />
      }
      <app-card-form [entry]="entry" (submitted)="verifyCard()" />
    </app-step-frame>
  `,
  styleUrl: '../../components/step/lender-logo.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentStep4InstallmentCardPage {
  private readonly navigation = inject(Navigation);
  private readonly plans = inject(InstallmentPlans);
  private readonly viewUtils = inject(ViewUtils);
  private readonly step = new Step();
  protected readonly state = inject(CheckoutState);

  /**
   * Shared with the card form in the template: the form works on this object, and verifyCard reads
   * the typed card from it.
   */
  protected readonly entry = new CardEntry();
  /** A line with a single plan leaves nothing to choose. */
  protected readonly lines = computed(() =>
    this.plans.installmentProducts().filter((line) => (this.plans.plansOf(line)?.length ?? 0) > 1),
  );

  ionViewWillEnter(): void {
    // Goes through the same guard as verifyCard, so the load and the check of the card are not
    // independent of each other.
    void this.step.presses.run(() =>
      this.viewUtils.whileLoading(() => this.plans.load(), textOf('messages.loadingData')),
    );
  }

  protected verifyCard(): Promise<void> {
    return this.step.presses.run(async () => {
      const lender = this.state.lender();
      // Without a lender there is nobody to charge the card for, so the customer is told to choose
      // a way to pay.
      if (!lender) return this.step.tell('messages.cartChooseCard');
      const typed = this.entry.verify(lender.descripcion);
      // The card is checked first, and the plans are asked for only once it is accepted. Either
      // one failing keeps the customer here with the state unchanged.
      if (!typed || !(await this.plans.require())) return;
      if (!this.step.screen.isShown()) return;
      // The lender finances the order, whatever the brand of its card.
      const card: Card = { ...this.state.card(), ...typed, description: lender.descripcion };
      // The spreads above let the typed data replace the fields of the option chosen before, while
      // fields that were not typed remain. The issuer is set last, so a "Visa" from either source
      // is stored as "installment".
      this.state.chooseCard({ ...card, issuer: 'installment' }, lender);
      this.step.logInstallments('saveCartAndGoNext-step4card');
      await this.navigation.push('PaymentConfirmPage');
    });
  }
}
