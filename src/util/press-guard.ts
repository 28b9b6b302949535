import { signal } from '@angular/core';

/** Lets one step run at a time: a press that comes before it has ended is ignored. */
export class PressGuard {
  readonly isBusy = signal(false);

  async run(step: () => Promise<unknown>): Promise<void> {
    if (this.isBusy()) return;
    this.isBusy.set(true);
    try {
      await step();
    } finally {
      this.isBusy.set(false);
    }
  }
}
