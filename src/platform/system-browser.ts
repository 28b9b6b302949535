import { Injectable } from '@angular/core';
import { attempt } from './plugin';

@Injectable({ providedIn: 'root' })
export class SystemBrowser {
  /** Opens the address outside the app, in the phone's browser or store. */
  open(address: string): void {
    window.open(address, '_blank', 'noopener');
  }

  /** Shows a web page over the app. */
  async openInApp(url: string): Promise<void> {
    await attempt(async () => (await import('@capacitor/browser')).Browser.open({ url }));
  }
}
