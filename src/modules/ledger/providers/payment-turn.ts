import { computed, Injectable, signal } from '@angular/core';

/** "asking": the customer answers the app's questions. */
export type PaymentStage = 'idle' | 'asking' | 'paying';

/** One payment runs at a time, from the press to its outcome. Whatever would change its purchase waits for it. */
@Injectable({ providedIn: 'root' })
export class PaymentTurn {
  readonly stage = signal<PaymentStage>('idle');
  readonly isTaken = computed(() => this.stage() !== 'idle');
  private running: Promise<unknown> = Promise.resolve();

  /** Undefined, without running `payment`, while another one runs. */
  take<T>(payment: () => Promise<T>): Promise<T> | undefined {
    if (this.isTaken()) return undefined;
    this.stage.set('asking');
    const result = payment().finally(() => this.stage.set('idle'));
    this.running = result.catch(() => undefined);
    return result;
  }

  /** Resolves once no payment runs. */
  async idle(): Promise<void> {
    while (this.isTaken()) await this.running;
  }
}
