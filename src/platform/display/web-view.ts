import { Keyboard } from '@capacitor/keyboard';
import { ifPossible } from '@/platform/plugin';

/** Adds what a phone's web view lacks. In a desktop browser it changes nothing. */
export function completeWebView(): void {
  // An iPhone's keyboard shrinks the page and scrolls nothing: the field that was tapped may lie under it.
  addEventListener('resize', () => {
    const field = document.activeElement;
    if (field?.matches('input, textarea')) field.scrollIntoView({ block: 'nearest' });
  });

  // The browser cancels a touch when it begins to scroll. Over what a search has found, that closes the keyboard.
  addEventListener('pointercancel', ({ target }) => {
    const field = document.activeElement;
    const isOverResults = target instanceof Element && target !== field && target.closest('ion-content');
    if (isOverResults && field instanceof HTMLInputElement && field.type === 'search') field.blur();
  });

  // A pressed button looks pressed only on a page that listens to touches.
  addEventListener('touchstart', () => undefined, { passive: true });

  // The keyboard for digits has no return key. This bar above it can close it.
  void ifPossible(() => Keyboard.setAccessoryBarVisible({ isVisible: true }));
}
