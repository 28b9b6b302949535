import { inject, Injectable } from '@angular/core';
import { AppConfig } from '@/config/config';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';

const TICK_MS = 1000;

/** The time for which a purchase holds its stock. */
@Injectable({ providedIn: 'root' })
export class PurchaseCountdown {
  private readonly sessionManager = inject(SessionManagerService);

  private timer?: ReturnType<typeof setInterval>;

  /** It follows the clock and not its ticks, which stand still while the app is in the background. */
  startTimer(onExpiry: () => void): void {
    this.clearTimer();
    const deadline = Date.now() + AppConfig.cart.CART_TIMER_MINUTES * 60_000;
    this.timer = setInterval(() => {
      if (deadline - Date.now() >= TICK_MS) return;
      this.clearTimer();
      onExpiry();
    }, TICK_MS);
  }

  clearTimer(): void {
    clearInterval(this.timer);
  }

  /**
   * Marks the checkout as left and stops the countdown. The home screens call this too: a customer who is there has
   * given up the purchase, and must not be sent to the cart when its time runs out.
   */
  leaveCheckout(): void {
    this.sessionManager.setCheckoutProcessStarted(false);
    this.clearTimer();
  }
}
