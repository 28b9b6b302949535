import { Injectable } from '@angular/core';
import { attempt } from './plugin';

@Injectable({ providedIn: 'root' })
export class SystemBrowser {
  /** Leaves the app for whatever the phone opens the address with: its browser or its store. */
  open(address: string): void {
    window.open(address, '_blank', 'noopener');
  }

  /** Shows a web page over the app. */
  async openInApp(url: string): Promise<void> {
    await attempt(async () => (await import('@capacitor/browser')).Browser.open({ url }));
  }
}
