import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { Card } from '@/modules/profile/model/card';

/** A way to pay as customers read it: its name or last digits, what it is, and its brand. */
@Component({
  selector: 'app-payment-option',
  template: `
    <span>
      <strong>{{ option().cardNumberMask }}{{ suffix() }}</strong>
      @if (option().description) {
        &ngsp;<small>{{ option().description }}</small>
      }
    </span>
    @if (logo() || option().logo; as logo) {
      <img [src]="logo" alt="" />
    }
  `,
  styleUrl: './payment-option.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentOption {
  readonly option = input.required<Card>();
  readonly suffix = input('');
  /** A lender's, which its entry does not carry. */
  readonly logo = input<string | null>();
}
