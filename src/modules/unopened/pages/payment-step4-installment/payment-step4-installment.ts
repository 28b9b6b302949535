/*
 * Offers the lenders as radio choices and hands the chosen one to the checkout before the card
 * step opens. `installmentPayments` loads the lenders, the template puts the customer's pick into
 * `chosen`, and the frame's `next` event reads it. Until that event nothing is written to
 * `CheckoutState`, so picking a lender and leaving changes nothing there.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { Choice } from '@/components/form/choice';
import { ListState } from '@/components/list-state/list-state';
import { Picture } from '@/components/picture/picture';
import { Step } from '@/modules/checkout/components/step/step';
import { StepFrame } from '@/modules/checkout/components/step/step-frame';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { InstallmentMethod } from '@/modules/orders/model/installments';
import { InstallmentPaymentProvider } from '@/modules/payments/providers/installment-payment-provider';
import { Navigation } from '@/platform/navigation/navigation';

/** Chooses among all lenders. Not in use: `PaymentStep3Page` offers the lenders with the other ways to pay. */
@Component({
  selector: 'page-payment-step4-installment',
  imports: [Choice, ListState, Picture, StepFrame],
  template: `
    <app-step-frame
      name="Paso 4"
      subheading="ELIGE UNA OPCIÓN"
      action="Continuar"
      (next)="saveCartAndGoNext()"
    >
      <span slot="heading">MEDIO DE PAGO</span>
      @if (installmentPayments.hasValue()) {
        <div class="list" role="radiogroup" aria-label="Medio de pago">
          @for (lender of installmentPayments.value(); track lender) {
            <app-choice name="lender" [checked]="lender === chosen()" (chosen)="chosen.set(lender)">
              {{ lender.descripcion }}
              <img class="lender" alt="" [appPicture]="lender.img" />
            </app-choice>
          }
        </div>
      } @else if (installmentPayments.error()) {
        <app-list-state icon="sync" retry (retried)="installmentPayments.reload()" />
      }
    </app-step-frame>
  `,
  styleUrl: '../../../checkout/components/step/lender-logo.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentStep4InstallmentPage {
  private readonly navigation = inject(Navigation);
  private readonly installments = inject(InstallmentPaymentProvider);
  private readonly state = inject(CheckoutState);
  private readonly step = new Step();

  /**
   * Holds the lender object itself, since the template marks the checked choice by identity. Null
   * means that nothing has been picked.
   */
  protected readonly chosen = signal<InstallmentMethod | null>(null);
  /**
   * Lenders with an empty or absent `descripcion` are dropped, because that text is both the label
   * of the choice and the `cardName` stored later. While the request runs, the template shows
   * neither the list nor the retry.
   */
  protected readonly installmentPayments = rxResource({
    stream: () =>
      this.installments
        .getInstallmentPayments()
        .pipe(map((all) => all.filter(({ descripcion }) => descripcion))),
  });

  protected saveCartAndGoNext(): Promise<void> {
    return this.step.presses.run(async () => {
      // Read once, so that the check and both uses below concern the same lender.
      const lender = this.chosen();
      // Without a choice the task ends with a message, and neither the state nor the screen
      // changes.
      if (!lender) return this.step.tell('messages.cartChooseCard');
      // Stored before the push, so the state already holds the lender when the card page opens.
      this.state.chooseCard({ issuer: 'installment', cardName: lender.descripcion }, lender);
      await this.navigation.push('PaymentStep4InstallmentCardPage');
    });
  }
}
