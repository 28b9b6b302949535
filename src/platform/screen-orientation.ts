import { Injectable } from '@angular/core';
import { map } from 'rxjs';
import { eventsOf, ifPossible } from './plugin';

@Injectable({ providedIn: 'root' })
export class ScreenOrientation {
  /** The new type, each time the phone is turned. */
  readonly changes = eventsOf<{ type: OrientationType }>(async (callback) => {
    const { ScreenOrientation: plugin } = await import('@capacitor/screen-orientation');
    return plugin.addListener('screenOrientationChange', callback);
  }).pipe(map(({ type }) => type));

  get type(): OrientationType {
    // Web views before iOS 16.4 have no `screen.orientation`.
    return screen.orientation?.type ?? (innerWidth > innerHeight ? 'landscape-primary' : 'portrait-primary');
  }

  async lockPortrait(): Promise<void> {
    await ifPossible(async () => {
      const { ScreenOrientation: plugin } = await import('@capacitor/screen-orientation');
      await plugin.lock({ orientation: 'portrait' });
    });
  }
}
