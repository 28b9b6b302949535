import { Keyboard } from '@capacitor/keyboard';
import { ifPossible } from '@/platform/plugin';

/** On an iPhone, whatever gives these the focus opens their keyboard or their list, also when nobody has touched them. */
export const OPENED_BY_FOCUS = 'textarea, select, input:not([type=radio], [type=checkbox], [type=range])';

/** Adds what a phone's web view lacks. */
export function completeWebView(): void {
  // An iPhone's keyboard shrinks the page and scrolls nothing: the field that was tapped may lie under it.
  addEventListener('resize', () => {
    const field = document.activeElement;
    if (field?.matches('input, textarea')) field.scrollIntoView({ block: 'nearest' });
  });

  // A finger that scrolls what a search has found closes the keyboard.
  const closeOverResults = ({ target }: Event) => {
    const field = document.activeElement;
    const isOverResults = target instanceof Element && target !== field && target.closest('ion-content');
    if (isOverResults && field instanceof HTMLInputElement && field.type === 'search') field.blur();
  };
  addEventListener('touchmove', closeOverResults, { passive: true });

  // A key that is held down repeats itself, and would press the button each time.
  addEventListener('keydown', (event) => {
    const isOnButton = event.target instanceof Element && event.target.closest('button');
    if (event.repeat && event.key === 'Enter' && isOnButton) event.preventDefault();
  });

  // A pressed button looks pressed only on a page that listens to touches.
  addEventListener('touchstart', () => undefined, { passive: true });

  // The keyboard for digits has no return key. This bar above it can close it.
  void ifPossible(() => Keyboard.setAccessoryBarVisible({ isVisible: true }));
}
