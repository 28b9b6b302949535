import { computed, signal } from '@angular/core';
import { Subject } from 'rxjs';

/** Emits when the customer starts an action. `Dialogs` then closes the toast about the previous action. */
export const stepStarts = new Subject<void>();

/** Guards many controls at once: a step holds up only further presses with its own key. */
export class KeyedPressGuard {
  private readonly running = signal<readonly string[]>([]);
  readonly isBusy = computed(() => this.running().length > 0);

  async run(key: string, step: () => Promise<unknown>): Promise<void> {
    if (this.running().includes(key)) return;
    this.running.update((keys) => [...keys, key]);
    stepStarts.next();
    try {
      await step();
    } finally {
      this.running.update((keys) => keys.filter((other) => other !== key));
    }
  }
}

/** Lets one step run at a time: a press that comes before it has ended is ignored. */
export class PressGuard {
  private readonly presses = new KeyedPressGuard();
  readonly isBusy = this.presses.isBusy;

  run(step: () => Promise<unknown>): Promise<void> {
    return this.presses.run('', step);
  }
}
