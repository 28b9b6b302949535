import { Injectable, signal } from '@angular/core';
import { ifPossible } from '@/platform/plugin';

/** A desktop's screen is wide, too, but the app on it is not. */
const isLandscape = () =>
  !!screen.orientation?.type.startsWith('landscape') && !matchMedia('(pointer: fine)').matches;

@Injectable({ providedIn: 'root' })
export class ScreenOrientation {
  private readonly landscape = signal(isLandscape());
  /** Comes from the browser: the plugin reports how an iPhone is held, even while its screen is locked upright. */
  readonly isLandscape = this.landscape.asReadonly();

  constructor() {
    screen.orientation?.addEventListener('change', () => this.landscape.set(isLandscape()));
  }

  async lockPortrait(): Promise<void> {
    await ifPossible(async () => {
      const { ScreenOrientation: plugin } = await import('@capacitor/screen-orientation');
      await plugin.lock({ orientation: 'portrait' });
    });
  }
}
