import { ChangeDetectionStrategy, Component, computed, inject, input, model, output } from '@angular/core';
import { Quantity } from '@/components/quantity/quantity';
import { ShopHtml } from '@/components/shop-html/shop-html';
import { TitledCard } from '@/components/titled-card/titled-card';
import { Unavailable } from '@/components/unavailable/unavailable';
import { ProductActions } from '../product-actions';
import { ProductRecord } from '../record/product-record';

@Component({
  selector: 'product-purchase-card',
  imports: [Quantity, ShopHtml, TitledCard, Unavailable],
  template: `
    <app-titled-card heading="AGREGAR AL CARRITO">
      <div>
        <app-quantity
          editable
          [value]="quantity()"
          [limit]="limit()"
          (changed)="quantity.set($event)"
          (refused)="actions.showLimitReached()"
        />
        <button
          class="button"
          type="button"
          [unavailable]="record().purchaseState() !== 'ready' || record().current.isAwaited()"
          [attr.aria-busy]="record().isStockAwaited()"
          (click)="add()"
        >
          Agregar al carrito
        </button>
      </div>
      @if (record().product().quantityText; as text) {
        <app-shop-html [html]="text" />
      }
    </app-titled-card>
  `,
  styleUrl: './purchase-card.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PurchaseCard {
  protected readonly actions = inject(ProductActions);

  readonly record = input.required<ProductRecord>();
  readonly quantity = model.required<number>();
  readonly pressed = output();

  /** What the customer may still buy; below 0 any number. */
  protected readonly limit = computed(() => {
    const limit = this.record().product().maxQuantityToSell ?? -1;
    return limit > 0 ? Math.max(0, limit - this.record().unitsInCart()) : limit;
  });

  protected add(): void {
    void this.actions.addToCart(this.record(), this.quantity());
    this.pressed.emit();
  }
}
