import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Picture } from '@/components/picture/picture';
import { lineAmount } from '@/modules/checkout/providers/installment-plans';
import { PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { formatAmount } from '@/util/amount';

/** A line of the order at a checkout. What stands between its tags follows the amount; `slot="end"` ends the row. */
@Component({
  selector: 'app-order-line',
  imports: [Picture],
  template: `
    <img alt="" [appPicture]="picture()" />
    <div>
      <ng-content select="[slot=start]" />
      <p>{{ line().description }}</p>
      <strong>{{ amount() }}{{ marksExempt() && line().tax === 0 ? ' *' : '' }}</strong>
      <ng-content />
    </div>
    <ng-content select="[slot=end]" />
  `,
  styleUrl: './order-line.scss',
  host: { role: 'listitem' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderLine {
  private readonly symbol = inject(SessionManagerService).getCurrencySymbol();

  readonly line = input.required<PurchaseOrderDetail>();
  /** Gives a line without tax the asterisk that the note under the totals explains. */
  readonly marksExempt = input(false);

  /** A distributor's product comes with all its pictures in one field. */
  protected readonly picture = computed(() => this.line().image?.split(';')[0]);
  protected readonly amount = computed(() => formatAmount(lineAmount(this.line()), `${this.symbol} `));
}
