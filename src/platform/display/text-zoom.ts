import { Injectable } from '@angular/core';
import { TextZoom as plugin } from '@capacitor/text-zoom';
import { ifPossible } from '@/platform/plugin';

/** How much the system enlarges texts, in percent. */
@Injectable({ providedIn: 'root' })
export class TextZoom {
  /** What the customer has chosen in the phone's settings. */
  async get(): Promise<number> {
    const zoom = await ifPossible(() => plugin.getPreferred());
    return Math.round((zoom?.value ?? 1) * 100);
  }

  async set(percent: number): Promise<void> {
    await ifPossible(() => plugin.set({ value: percent / 100 }));
  }
}
