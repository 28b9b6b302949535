import { Keyboard } from '@capacitor/keyboard';
import { ifPossible } from '@/platform/plugin';

/** Adds what an iPhone's web view lacks. Elsewhere it changes nothing. */
export function completeWebView(): void {
  // The keyboard shrinks the page and scrolls nothing: the field that was tapped may lie under it.
  addEventListener('resize', () => {
    const field = document.activeElement;
    if (field?.matches('input, textarea')) field.scrollIntoView({ block: 'nearest' });
  });

  // A pressed button looks pressed only on a page that listens to touches.
  addEventListener('touchstart', () => undefined, { passive: true });

  // The keyboard for digits has no return key. This bar above it can close it.
  void ifPossible(() => Keyboard.setAccessoryBarVisible({ isVisible: true }));
}
