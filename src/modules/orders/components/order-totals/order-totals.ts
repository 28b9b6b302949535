import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { Heard } from '@/components/heard/heard';
import type { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { useMoney } from '@/modules/session/providers/use-money';
import { formatPercentage } from '@/util/amount';

type Amounts = Pick<PurchaseOrder, 'subtotal' | 'tax' | 'discount' | 'total'> & {
  hasExcentProducts?: boolean;
};

/**
 * What an order comes to. Its subtotal contains the delivery cost, which stands apart, followed by what stands between
 * the tags.
 */
@Component({
  selector: 'app-order-totals',
  imports: [Heard],
  templateUrl: './order-totals.html',
  styleUrl: './order-totals.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderTotals {
  protected readonly money = useMoney();
  protected readonly formatPercentage = formatPercentage;

  readonly amounts = input.required<Amounts>();
  readonly deliveryCost = input.required<number | null | undefined>();
  readonly discountPercentage = input<number | null>();
  readonly deliveryLabel = input('Costo envío:');
  readonly totalLabel = input('TOTAL FACTURA');
}
