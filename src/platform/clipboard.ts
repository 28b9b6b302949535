import { Injectable } from '@angular/core';
import { ifPossible } from './plugin';

@Injectable({ providedIn: 'root' })
export class Clipboard {
  /** Resolves to whether the text is on the clipboard; never rejects. */
  async copy(text: string): Promise<boolean> {
    const copied = await ifPossible(async () => {
      await (await import('@capacitor/clipboard')).Clipboard.write({ string: text });
      return true;
    });
    return copied ?? false;
  }
}
