import { effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import { AppConfig } from '@/config/config';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { Events } from '@/util/events';
import { NetUtils } from '@/util/net-utils';

/** After so long in the background, prices and stock may have changed, and another phone may have changed the lines. */
const OUTDATED_MS = 60_000;

interface Cart {
  /** Whether the customer looks at the cart, and no press of theirs is under way. */
  isIdle: () => boolean;
  /** The total that the customer has read. */
  amount: () => number;
  /** Reads the cart anew, and resolves to whether it can be bought. */
  refresh: () => Promise<boolean>;
}

/** Has the cart read anew after a long time away. Create it where the screen is constructed. */
export class OutdatedCart {
  private readonly open = inject(OpenOrder);
  private readonly viewUtils = inject(ViewUtils);

  /** From the return until the cart is loaded again. */
  readonly isOutdated = signal(false);

  constructor(private readonly cart: Cart) {
    inject(Events)
      .on(AppConfig.event.APP_PLATFORM_RESUME)
      .pipe(takeUntilDestroyed())
      .subscribe((away) => {
        if (away > OUTDATED_MS) this.isOutdated.set(true);
      });
    const onlineAgain = toSignal(fromEvent(window, 'online'));
    effect(() => {
      onlineAgain();
      // What the customer was asked before is answered first, and a phone that wakes up may have no network yet.
      if (this.isOutdated() && cart.isIdle() && !NetUtils.isOffline()) untracked(() => void this.refresh());
    });
  }

  /** For a purchase that is about to begin: whether the customer would still buy the same, for the same total. */
  async isSameAfterRefresh(): Promise<boolean> {
    const summary = () => {
      const units = this.open.lines().flatMap(({ key, quantity }) => (quantity ? [key, quantity] : []));
      return [this.cart.amount(), ...units].join();
    };
    const before = summary();
    if (!(await this.refresh())) return false;
    const isSame = summary() === before;
    // "La orden ha sido actualizada": they see what has changed, and press again.
    if (!isSame) this.viewUtils.tell('messages.giftCardApplied');
    return isSame;
  }

  private refresh(): Promise<boolean> {
    this.isOutdated.set(false);
    return this.cart.refresh();
  }
}
