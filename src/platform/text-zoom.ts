import { Injectable } from '@angular/core';
import { attempt } from './plugin';

/** How much the system enlarges texts, in percent. */
@Injectable({ providedIn: 'root' })
export class TextZoom {
  /** What the customer has chosen in the phone's settings. */
  async get(): Promise<number> {
    const zoom = await attempt(async () => (await import('@capacitor/text-zoom')).TextZoom.getPreferred());
    return Math.round((zoom?.value ?? 1) * 100);
  }

  async set(percent: number): Promise<void> {
    await attempt(async () => (await import('@capacitor/text-zoom')).TextZoom.set({ value: percent / 100 }));
  }
}
