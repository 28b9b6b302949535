/*
 * Draws a cart icon with the unit count of the open order beside it, and asks the navigation for
 * the cart page when pressed.
 */
import { ChangeDetectionStrategy, Component, inject, output } from '@angular/core';
import { Icon } from '@/components/icon/icon';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { Navigation } from '@/platform/navigation/navigation';

/** The header's way to the cart, with the number of units in it. */
@Component({
  selector: 'app-cart-button',
  imports: [Icon],
  template: `
    <button class="icon-button" type="button" aria-label="Carrito" (click)="openCart()">
      <app-icon name="cart" />
    </button>
    <!-- Outside the button, whose label would hide it from a screen reader. -->
    @if (units()) {
      <span class="units">{{ units() }}</span>
    }
  `,
  styleUrl: './cart-button.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartButton {
  private readonly navigation = inject(Navigation);
  private readonly cart = inject(OpenOrder);

  /** Emits once the cart covers the screen. */
  readonly opened = output();

  /**
   * The order's own signal, not a copy, so the number follows the cart; at 0 units the template
   * leaves it out.
   */
  protected readonly units = this.cart.units;

  /**
   * `opened` stays silent when the push resolves to false, so the parent does not react to a cart
   * that never appeared.
   */
  protected async openCart(): Promise<void> {
    if (await this.navigation.push('CartPage', {}, { keepHomeTab: true })) this.opened.emit();
  }
}
