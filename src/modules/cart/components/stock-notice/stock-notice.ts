/*
 * Shows at most one notice, testing for sold out with a return date first, then plain sold out,
 * then too few units.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TextPipe } from '@/components/text/text';
import { Product } from '@/modules/catalogue/model/product';

/** Tells that a product is sold out, or has fewer units than are wanted. */
@Component({
  selector: 'app-stock-notice',
  imports: [TextPipe],
  template: `
    @let units = stock().availableUnits;
    @let days = stock().availableInDays;
    @if (units === 0 && days > 0) {
      <p class="notice">
        Este producto no está disponible, volverá en {{ days }} {{ days > 1 ? 'días.' : 'día.' }}
      </p>
    } @else if (units === 0) {
      <p class="notice">Este producto no está disponible.</p>
    } @else if (units && units < (quantity() ?? 0)) {
      <p class="notice">{{ 'messages.fewQuantityAvailable' | text: { quantity: units } }}</p>
    }
  `,
  styleUrl: './stock-notice.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StockNotice {
  /**
   * Just an exact 0 counts as sold out; when the units are null or undefined, no branch matches
   * and nothing is shown.
   */
  readonly stock = input.required<Pick<Product, 'availableUnits' | 'availableInDays'>>();
  /**
   * Null or left out counts as 0, which no positive stock is below. With 3 units in stock, 5
   * brings the notice and 3 does not.
   */
  readonly quantity = input<number | null>();
}
