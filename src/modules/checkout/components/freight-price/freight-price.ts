import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { Freight } from '@/modules/orders/model/freight';
import { formatAmount } from '@/util/amount';

/** What a delivery option costs, in its own currency. */
@Component({
  selector: 'app-freight-price',
  template: `
    @if (freight().amount > 0) {
      {{ format(freight().amount, freight().currencySymbol) }}
    } @else if (freight().amount === 0) {
      <span>GRATIS</span>
    }
  `,
  styles: `
    :host {
      flex: none;
      font-weight: 700;
    }

    span {
      padding: 2px var(--space-s);
      border-radius: var(--radius-full);
      background: var(--color-accent-soft);
      color: var(--color-error);
      font-size: var(--text-xs);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FreightPrice {
  readonly freight = input.required<Freight>();

  protected readonly format = formatAmount;
}
