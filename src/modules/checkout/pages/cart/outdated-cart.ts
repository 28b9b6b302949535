import { inject } from '@angular/core';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { contentsOf } from '@/modules/cart/providers/order-standing';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { refreshWhenBack } from '@/platform/outdated';

interface CartScreen {
  /** Whether the customer looks at a loaded cart, and no press of theirs is under way. */
  isIdle: () => boolean;
  /** The total that the customer has read. */
  amount: () => number;
  /** Reads the cart anew, and resolves to whether it can be bought. */
  refresh: () => Promise<boolean>;
}

/**
 * Has the cart read anew once another device may have changed it, as after a long time away. Create it where the screen
 * is constructed.
 */
export class OutdatedCart {
  private readonly cart = inject(OpenOrder);
  private readonly viewUtils = inject(ViewUtils);

  constructor(private readonly screen: CartScreen) {
    // The cart is reloaded only once a press has been handled: the customer may still have to answer its question.
    refreshWhenBack(() => this.cart.isOutdated() && screen.isIdle(), screen.refresh);
  }

  /** For a purchase that is about to begin: whether the customer would still buy the same, for the same total. */
  async isSameAfterRefresh(): Promise<boolean> {
    const summary = () => `${this.screen.amount()} ${contentsOf(this.cart.lines())}`;
    const before = summary();
    if (!(await this.screen.refresh())) return false;
    const isSame = summary() === before;
    // They see what has changed, and press again.
    if (!isSame) this.viewUtils.tell('messages.orderUpdated');
    return isSame;
  }
}
