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
  const devtools = await page.context().newCDPSession(page);
  const setBottom = (bottom: number) =>
    devtools.send('Emulation.setSafeAreaInsetsOverride', { insets: { ...BARS, bottom } });
  await setBottom(BARS.bottom);

  await page.exposeFunction('onKeyboard', async (keyboard: Keyboard) => {
    const isOpen = keyboard === 'open';
    // The page may have been closed meanwhile.
    await page
      .setViewportSize({ width, height: isOpen ? Math.round(height * 0.6) : height })
      .catch(() => undefined);
    await setBottom(isOpen ? 0 : BARS.bottom).catch(() => undefined);
  });
  await page.addInitScript(followFocus);
}

declare global {
  interface Window {
    onKeyboard(keyboard: Keyboard): Promise<void>;
  }
}

/** Runs in every frame, on timers that no test has replaced yet. */
function followFocus(): void {
  const FIELDS =
    'textarea, input:not([type=checkbox], [type=radio], [type=file], [type=range], [type=button], [readonly])';
  let last: Keyboard | 'elsewhere' = 'closed';

  const isCovered = (field: Element) => {
    const { top, bottom } = field.getBoundingClientRect();
    return top < 0 || bottom > innerHeight;
  };

  const look = async () => {
    const field = document.activeElement;
    const now = field?.matches(FIELDS) ? 'open' : field?.localName === 'iframe' ? 'elsewhere' : 'closed';
    if (now === last) return;
    last = now;
    if (now === 'elsewhere') return;
    await window.onKeyboard(now);
    if (now === 'closed') return;
    setTimeout(() => {
      if (field && field === document.activeElement && isCovered(field))
        console.error(`ERROR The keyboard covers ${field.outerHTML}`);
    }, 600);
  };
  setInterval(() => void look(), 100);
}
