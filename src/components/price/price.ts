import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { formatAmount } from '@/util/amount';

/** The price to pay in the customer's currency, and the one before the discount struck through. */
@Component({
  selector: 'app-price',
  template: `{{ now() }}
    @if (before(); as before) {
      <s>{{ before }}</s>
    }`,
  styleUrl: './price.scss',
  host: { '[class.reduced]': 'before()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Price {
  readonly price = input.required<number>();
  readonly realPrice = input(0);

  private readonly symbol = inject(SessionManagerService).getCurrencySymbol();

  protected readonly now = computed(() => formatAmount(this.price(), this.symbol));
  protected readonly before = computed(() => {
    const before = formatAmount(this.realPrice(), this.symbol);
    return this.realPrice() > this.price() && before !== this.now() ? before : '';
  });
}
