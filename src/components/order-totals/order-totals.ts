import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { formatAmount } from '@/util/amount';

/** What the order comes to with the customer's choices. What stands between its tags follows the delivery cost. */
@Component({
  selector: 'app-order-totals',
  templateUrl: './order-totals.html',
  styleUrl: './order-totals.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderTotals {
  private readonly symbol = inject(SessionManagerService).getCurrencySymbol();
  protected readonly state = inject(CheckoutState);

  readonly deliveryLabel = input.required<string>();

  protected format(amount: number): string {
    return formatAmount(amount, this.symbol);
  }
}
