import { Injectable, signal } from '@angular/core';
import { menuController } from '@ionic/core/components';

/** The side menu. It is created late, since the first screens have no button for it. */
@Injectable({ providedIn: 'root' })
export class Menu {
  readonly wanted = signal(false);
  /** Whether a swipe from the left edge opens it, as its button does. */
  readonly opensBySwipe = signal(false);

  /** Called by the menu itself once it stands beside the screens. */
  arrived!: () => void;
  private readonly arrival = new Promise<void>((resolve) => (this.arrived = resolve));

  async open(): Promise<void> {
    this.wanted.set(true);
    await this.arrival;
    await menuController.open();
  }
}
