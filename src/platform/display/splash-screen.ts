import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { SplashScreen as plugin } from '@capacitor/splash-screen';
import { ifPossible } from '@/platform/plugin';

@Injectable({ providedIn: 'root' })
export class SplashScreen {
  async hide(): Promise<void> {
    if (Capacitor.isNativePlatform()) await ifPossible(() => plugin.hide());
  }
}
