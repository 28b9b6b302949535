import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { Picture } from '@/components/picture/picture';
import { InstallmentMethod } from '@/modules/orders/model/installments';
import { lenderOf } from '@/modules/payments/model/payment-options';
import { Card } from '@/modules/profile/model/card';
import { wayToPay } from '@/modules/profile/model/way-to-pay';

/** A way to pay as a checkout lists it, with the logo of its brand or of its lender. */
@Component({
  selector: 'app-payment-option',
  imports: [Picture],
  template: `
    <span>
      <b [class.plain]="plain()"
        >{{ option().cardNumberMask
        }}{{ wayToPay(option()) === 'installment' && !plain() ? ' EN CUOTAS' : '' }}</b
      >&ngsp;
      <small>{{ option().description }}</small>
    </span>
    @if (logo()) {
      <img alt="" [appPicture]="logo()" />
    }
  `,
  styleUrl: './payment-option.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentOption {
  readonly option = input.required<Card>();
  /** As the customer's own lists show it: only its name, in capitals. */
  readonly plain = input(false, { transform: booleanAttribute });
  readonly lenders = input<readonly InstallmentMethod[]>([]);

  protected readonly wayToPay = wayToPay;
  protected readonly logo = computed(
    () => lenderOf(this.option(), this.lenders())?.img ?? this.option().logo,
  );
}
