import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { Picture } from '@/components/picture/picture';
import { StockNotice } from '@/modules/cart/components/stock-notice/stock-notice';
import { Product } from '@/modules/catalogue/model/product';
import { useMoney } from '@/modules/session/providers/use-money';

/** A line of the cart or a saved product. Its controls stand between its tags. */
@Component({
  selector: 'app-cart-item',
  imports: [Picture, StockNotice],
  template: `
    <button class="face" type="button" (click)="opened.emit()">
      <img [appPicture]="item().image" alt="" />
      <span class="name">{{ item().description }}</span>
      <strong>{{ price() }}</strong>
    </button>
    @if (item().installment === 'S') {
      <p class="installments">Disponible para pago en cuotas</p>
    }
    @if (stock(); as stock) {
      <app-stock-notice [stock]="stock" [quantity]="item().quantity" />
    }
    <div class="controls"><ng-content /></div>
  `,
  styleUrl: './cart-item.scss',
  host: { role: 'listitem' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartItem {
  private readonly money = useMoney({ spaced: true });

  readonly item = input.required<{
    description?: string | null;
    image?: string | null;
    quantity?: number | null;
    installment?: string | null;
  }>();
  readonly amount = input.required<number>();
  /** Without it nothing is said of the stock. */
  readonly stock = input<Pick<Product, 'availableUnits' | 'availableInDays'> | null>();

  readonly opened = output();

  protected readonly price = computed(() => this.money(this.amount()));
}
