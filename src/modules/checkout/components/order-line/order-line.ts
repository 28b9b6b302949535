import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { Picture } from '@/components/picture/picture';
import { lineAmount } from '@/modules/orders/model/line-amounts';
import { PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { useMoney } from '@/modules/session/providers/use-money';

/** A line of the order at a checkout. What stands between its tags follows the amount; `slot="end"` ends the row. */
@Component({
  selector: 'app-order-line',
  imports: [Picture],
  template: `
    <img alt="" [appPicture]="line().image" />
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
  private readonly money = useMoney({ spaced: true });

  readonly line = input.required<PurchaseOrderDetail>();
  /** Gives a line without tax the asterisk that the note under the totals explains. */
  readonly marksExempt = input(false);

  protected readonly amount = computed(() => this.money(lineAmount(this.line())));
}
