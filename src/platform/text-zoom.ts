import { Injectable } from '@angular/core';
import { TextZoom as plugin } from '@capacitor/text-zoom';
import { attempt } from './plugin';

/** How much the system enlarges texts, in percent. */
@Injectable({ providedIn: 'root' })
export class TextZoom {
  /** What the customer has chosen in the phone's settings. */
  async get(): Promise<number> {
    const zoom = await attempt(() => plugin.getPreferred());
    return Math.round((zoom?.value ?? 1) * 100);
  }

  async set(percent: number): Promise<void> {
    await attempt(() => plugin.set({ value: percent / 100 }));
  }
}
