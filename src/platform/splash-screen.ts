import { Injectable } from '@angular/core';
import { attempt } from './plugin';

@Injectable({ providedIn: 'root' })
export class SplashScreen {
  async hide(): Promise<void> {
    await attempt(async () => (await import('@capacitor/splash-screen')).SplashScreen.hide());
  }
}
