import { inject, Injectable, signal } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';

/** The side menu. It is created late, since the first screens have no button for it. */
@Injectable({ providedIn: 'root' })
export class Menu {
  private readonly controller = inject(MenuController);

  readonly wanted = signal(false);

  /** Called by the menu itself once it stands beside the screens. */
  readonly arrived: () => void;
  private readonly arrival: Promise<void>;

  constructor() {
    let arrived = () => undefined as void;
    this.arrival = new Promise((resolve) => (arrived = resolve));
    this.arrived = arrived;
  }

  async open(): Promise<void> {
    this.wanted.set(true);
    await this.arrival;
    await this.controller.open();
  }
}
