import { inject, Injectable, signal } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';

/** The side menu. It is created late, since the first screens have no button for it. */
@Injectable({ providedIn: 'root' })
export class Menu {
  private readonly controller = inject(MenuController);

  readonly wanted = signal(false);

  /** Called by the menu itself once it stands beside the screens. */
  arrived!: () => void;
  private readonly arrival = new Promise<void>((resolve) => (this.arrived = resolve));

  async open(): Promise<void> {
    this.wanted.set(true);
    await this.arrival;
    await this.controller.open();
  }
}
