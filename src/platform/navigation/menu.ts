import { Injectable, signal } from '@angular/core';
import { whileMarked } from './press-mark';

type Opening = { open(): Promise<unknown>; close(): Promise<unknown> };

/** The side menu. It is created late, since the first screens have no button for it. */
@Injectable({ providedIn: 'root' })
export class Menu {
  readonly wanted = signal(false);
  /** Whether a swipe from the left edge opens it, as its button does. */
  readonly opensBySwipe = signal(false);

  /** Called by the menu itself once it stands beside the screens. */
  arrived!: (menu: Opening) => void;
  private readonly arrival = new Promise<Opening>((resolve) => (this.arrived = resolve));

  async open(): Promise<void> {
    this.wanted.set(true);
    await whileMarked(async () => (await this.arrival).open());
  }

  async close(): Promise<void> {
    if (this.wanted()) await (await this.arrival).close();
  }
}
