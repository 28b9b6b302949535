import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { ignoreSecondTap } from './navigation/double-tap';
import { ifPossible } from './plugin';

@Injectable({ providedIn: 'root' })
export class SystemBrowser {
  /** Opens the address outside the app, in the app that it belongs to. Resolves to whether there is one. */
  async open(address: string): Promise<boolean> {
    // A second tap comes before the other app does, and would open it twice.
    ignoreSecondTap();
    if (!Capacitor.isNativePlatform()) {
      window.open(address, '_blank', 'noopener');
      return true;
    }
    // iOS ignores `window.open` unless a finger has just touched the page.
    const launch = await ifPossible(async () => {
      const { AppLauncher } = await import('@capacitor/app-launcher');
      return AppLauncher.openUrl({ url: address });
    });
    return launch?.completed ?? false;
  }
}
