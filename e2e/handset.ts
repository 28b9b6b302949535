import type { Page } from '@playwright/test';

// What a phone has and a browser's window lacks. The viewport's size stands in `playwright.config.ts`.

/** What an iPhone's clock and home bar take of the page, in CSS pixels. */
export const BARS = { top: 59, bottom: 34 };

type Keyboard = 'open' | 'closed';

/**
 * Gives the page a phone's bars, and its keyboard: that one takes 40 % of the page while a text field has the focus,
 * and, as on an iPhone, scrolls nothing. A field that stays under it counts as an uncaught error.
 */
export async function putInHand(page: Page): Promise<void> {
  const { width, height } = page.viewportSize() ?? { width: 390, height: 844 };
  await page.exposeFunction('onKeyboard', (keyboard: Keyboard) =>
    page
      .setViewportSize({ width, height: keyboard === 'open' ? Math.round(height * 0.6) : height })
      // The page may have been closed meanwhile.
      .catch(() => undefined),
  );
  await page.addInitScript(addBarsAndKeyboard, BARS);
}

declare global {
  interface Window {
    onKeyboard(keyboard: Keyboard): Promise<void>;
    /** Whether the keyboard is about to open or close, which moves the page. */
    isKeyboardMoving?(): boolean;
  }
}

/** Runs in every frame, on timers that no test has replaced yet. */
function addBarsAndKeyboard(bars: typeof BARS): void {
  const { requestAnimationFrame, setTimeout } = window;
  const FIELDS =
    'textarea, input:not([type=checkbox], [type=radio], [type=file], [type=range], [type=button], [readonly])';
  let last: Keyboard | 'elsewhere' = 'closed';
  let isResizing = false;

  // Capacitor tells the page in the same way. An open keyboard lies over the lower bar.
  const insets = new CSSStyleSheet();
  const setInsets = (bottom: number) =>
    insets.replaceSync(
      `:root { --safe-area-inset-top: ${bars.top}px; --safe-area-inset-bottom: ${bottom}px }`,
    );
  setInsets(bars.bottom);
  document.adoptedStyleSheets.push(insets);

  // After the customer has scrolled, a field under the keyboard is no fault.
  let isLeft = false;
  addEventListener('focusin', () => (isLeft = false), true);
  addEventListener('touchmove', () => (isLeft = true), { capture: true, passive: true });

  const isCovered = (field: Element) => {
    const { top, bottom } = field.getBoundingClientRect();
    return top < 0 || bottom > innerHeight;
  };

  const stateFor = (field: Element | null) =>
    field?.matches(FIELDS) ? 'open' : field?.localName === 'iframe' ? 'elsewhere' : 'closed';
  window.isKeyboardMoving = () => isResizing || stateFor(document.activeElement) !== last;

  const look = async () => {
    const field = document.activeElement;
    const now = stateFor(field);
    if (now === last) return;
    last = now;
    if (now === 'elsewhere') return;
    setInsets(now === 'open' ? 0 : bars.bottom);
    isResizing = true;
    await window.onKeyboard(now);
    // The app hears of the new size right before the next frame, which a busy machine draws late.
    await new Promise(requestAnimationFrame);
    isResizing = false;
    if (now === 'closed') return;
    setTimeout(() => {
      if (field && field === document.activeElement && !isLeft && isCovered(field))
        console.error(`ERROR The keyboard covers ${field.outerHTML}`);
    }, 300);
  };
  setInterval(() => void look(), 100);
}
