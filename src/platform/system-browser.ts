import { Injectable } from '@angular/core';

@Injectable({ providedIn: 'root' })
export class SystemBrowser {
  /** Opens the address outside the app, in the phone's browser or store. */
  open(address: string): void {
    window.open(address, '_blank', 'noopener');
  }
}
