import { inject, Injectable } from '@angular/core';
import { PaymentTurn } from '@/modules/ledger/providers/payment-turn';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { OPENED_BY_FOCUS } from '@/platform/display/web-view';
import { Navigation } from '@/platform/navigation/navigation';
import { wait } from '@/util/wait';

/** What the app asks by itself comes one at a time, and breaks off nothing that the customer does. */
@Injectable({ providedIn: 'root' })
export class PromptQueue {
  private readonly navigation = inject(Navigation);
  private readonly payments = inject(PaymentTurn);
  private readonly sessionManager = inject(SessionManagerService);

  private last: Promise<unknown> = Promise.resolve();

  /** Shows it after a second in which the customer neither types, nor has a dialog open, nor buys. */
  show<T>(prompt: () => Promise<T>): Promise<T> {
    const shown = this.last.then(async () => {
      // One dialog often follows another, and for a moment none is open.
      for (let calm = 0; calm < 4; calm = this.isInUse() ? 0 : calm + 1) await wait(250);
      return prompt();
    });
    this.last = shown.catch(() => undefined);
    return shown;
  }

  private isInUse(): boolean {
    const isTyping = !!document.activeElement?.matches(OPENED_BY_FOCUS);
    // A gift card is paid without a checkout.
    const isBuying = this.sessionManager.isCheckoutProcessStarted() || this.payments.isTaken();
    return isTyping || this.navigation.isBusy() || isBuying;
  }
}
