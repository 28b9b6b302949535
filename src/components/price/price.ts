import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { useMoney } from '@/modules/session/providers/use-money';

/**
 * The price to pay in the customer's currency, and the one before the discount struck through. No screen reader says
 * that it is: hence the "Antes".
 */
@Component({
  selector: 'app-price',
  template: `{{ now() }}
    @if (before(); as before) {
      <s><span class="visually-hidden">Antes</span> {{ before }}</s>
    }`,
  styleUrl: './price.scss',
  host: { '[class.reduced]': 'before()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Price {
  readonly price = input.required<number>();
  readonly realPrice = input(0);

  private readonly money = useMoney();

  protected readonly now = computed(() => this.money(this.price()));
  protected readonly before = computed(() => {
    const before = this.money(this.realPrice());
    return this.realPrice() > this.price() && before !== this.now() ? before : '';
  });
}
