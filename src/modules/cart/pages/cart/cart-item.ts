/*
 * Shows one product with its picture, name, amount and stock notice, and projects the parent's
 * controls beneath them. The parent hands in the item, the amount and, if it wants a notice, the
 * stock; picture and price are computed from those inputs and follow them. Pressing the face just
 * emits `opened`, so what happens next is up to the parent.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Picture } from '@/components/picture/picture';
import { Product } from '@/modules/catalogue/model/product';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { formatAmount } from '@/util/amount';

/** A line of the cart or a saved product. Its controls stand between its tags. */
@Component({
  selector: 'app-cart-item',
  imports: [Picture, TranslatePipe],
  template: `
    <button class="face" type="button" (click)="opened.emit()">
      <img [appPicture]="picture()" alt="" />
      <span class="name">{{ item().description }}</span>
      <strong>{{ price() }}</strong>
    </button>
    @if (item().installment === 'S') {
      <p class="installments">Disponible para pago en cuotas</p>
    }
    @if (stock(); as stock) {
      @let units = stock.availableUnits;
      @let days = stock.availableInDays;
      @if (units === 0 && days > 0) {
        <p class="notice">
          Este producto no está disponible, volverá en {{ days }} {{ days > 1 ? 'días.' : 'día.' }}
        </p>
      } @else if (units === 0) {
        <p class="notice">Este producto no está disponible.</p>
      } @else if (units && units < (item().quantity ?? 0)) {
        <p class="notice">{{ 'messages.fewQuantityAvailable' | translate: { quantity: units } }}</p>
      }
    }
    <div class="controls"><ng-content /></div>
  `,
  styleUrl: './cart-item.scss',
  host: { role: 'listitem' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartItem {
  /**
   * Read once, when the component is created; a line already on screen keeps this symbol.
   */
  private readonly symbol = inject(SessionManagerService).getCurrencySymbol();

  /**
   * Without a quantity the item counts as wanting 0 units, so a positive stock brings no notice of
   * too few.
   */
  readonly item = input.required<{
    description?: string | null;
    image?: string | null;
    quantity?: number | null;
    /**
     * Exactly 'S' shows the installments text; null or another value hides it.
     */
    installment?: string | null;
  }>();
  /**
   * Shown as given, not multiplied by the item's quantity: a parent that wants the line's total
   * has to pass that total.
   */
  readonly amount = input.required<number>();
  /** Without it nothing is said of the stock. */
  readonly stock = input<Pick<Product, 'availableUnits' | 'availableInDays'> | null>();

  readonly opened = output();

  /** A distributor's product comes with all its pictures in one field. */
  protected readonly picture = computed(() => this.item().image?.split(';')[0]);
  protected readonly price = computed(() => formatAmount(this.amount(), `${this.symbol} `));
}
