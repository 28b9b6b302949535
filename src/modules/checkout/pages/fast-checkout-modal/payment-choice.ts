import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Choice } from '@/components/form/choice';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { InstallmentPlans } from '@/modules/checkout/providers/installment-plans';
import { PaymentOption } from '@/modules/payments/components/payment-option/payment-option';
import { wayToPay } from '@/modules/profile/model/way-to-pay';
import { PressGuard } from '@/util/press-guard';
import { FastPayment } from './fast-payment';

/** The ways to pay of the one-screen checkout. */
@Component({
  selector: 'payment-choice',
  imports: [Choice, Icon, ListState, PaymentOption],
  templateUrl: './payment-choice.html',
  styleUrl: './choice.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentChoice {
  protected readonly payment = inject(FastPayment);
  protected readonly plans = inject(InstallmentPlans);
  protected readonly wayToPay = wayToPay;
  protected readonly listed = this.payment.listed;
  /** Busy while the customer enters a new card. The row for a new card then looks selected, and no other row does. */
  protected readonly adding = new PressGuard();

  protected add(): Promise<void> {
    return this.adding.run(() => this.payment.addNewPaymentMethod());
  }
}
