import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { useMoney } from '@/modules/session/providers/use-money';

/** What the order comes to with the customer's choices. What stands between its tags follows the delivery cost. */
@Component({
  selector: 'app-order-totals',
  templateUrl: './order-totals.html',
  styleUrl: './order-totals.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderTotals {
  protected readonly money = useMoney();
  protected readonly state = inject(CheckoutState);

  readonly deliveryLabel = input.required<string>();
}
