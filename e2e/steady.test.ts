import type { Page } from '@playwright/test';
import { awaitedRequests, button, front, press, tab, tap } from './app';
import { addFinancedProduct, chooseDelivery } from './checkout';
import { RunningApp } from './screens/running-app';
import { expect, type Shop, test } from './shop';

// Headless Chromium otherwise says that the phone lies on its side. On this long one, all is in view that a customer
// may have scrolled to.
test.use({ isMobile: true, viewport: { width: 390, height: 1800 } });

/** What a finger misses by this much, it still meets. */
const FINGER = 24;

interface Screen {
  /** Runs before the app starts. */
  prepare?: (page: Page, shop: Shop) => Promise<void>;
  open: (page: Page, app: RunningApp) => Promise<unknown>;
  /** Answers that come last. All others come in a random order. */
  late?: string[];
}

const BANNER = '/velmora/API/traecart_banner_quobi';

const at = (segment: string) => (page: Page) =>
  page.evaluate((hash) => void (location.hash = hash), `#/${segment}`);

const openProduct = (_: Page, app: RunningApp) =>
  app.open('push', 'ProductDetailPage', { productCode: '0100007' });

/** Each test begins on the home, and follows its controls too. */
const screens: Record<string, Screen> = {
  'a tab of the home': { open: (page) => tap(tab(page, 'Moda y belleza')) },
  'a product': { open: openProduct, late: ['CriteriosAgrupa'] },
  'its other colour': {
    open: async (page, app) => {
      await openProduct(page, app);
      await press(front(page), 'azul');
    },
    late: ['ConsultaIVG'],
  },
  search: {
    open: async (page) => {
      await at('live-search')(page);
      await front(page).getByRole('searchbox').fill('celular');
    },
  },
  'wish lists': { open: at('wishlist') },
  orders: { open: at('orders') },
  'the profile': { open: (_, app) => app.open('push', 'EditProfilePage', {}) },
  'the cart': {
    open: (page) => tap(button(front(page), 'Carrito')),
    late: [BANNER],
  },
  'the cart without a banner': {
    prepare: (_, shop) => shop.steer({ resource: BANNER, answer: [], delayMs: 1500 }),
    open: (page) => tap(button(front(page), 'Carrito')),
  },
  'ways to pay': {
    prepare: addFinancedProduct,
    open: async (page) => {
      await tap(button(front(page), 'Carrito'));
      await chooseDelivery(page);
    },
    late: ['ConsultaCuotas', 'ConsultaCuotasDetXArt'],
  },
};

for (const [name, { prepare, open, late = [] }] of Object.entries(screens)) {
  test(`no control moves away from the finger: ${name}`, async ({ page, shop }) => {
    await shop.signIn();
    await prepare?.(page, shop);
    for (const resource of late) await shop.steer({ resource, delayMs: 1500, times: 50 });
    // What an answer moves while its screen still slides in would not count.
    const connection = await page.context().newCDPSession(page);
    const speed = { offline: false, latency: 400, downloadThroughput: -1, uploadThroughput: -1 };
    await connection.send('Network.emulateNetworkConditions', speed);
    const awaited = awaitedRequests(page);
    await page.addInitScript(followControls, FINGER);
    const app = new RunningApp(page);
    await app.start();
    await open(page, app);
    await page.waitForTimeout(1000);
    await expect.poll(() => [...awaited].map((one) => one.url()), { timeout: 30_000 }).toEqual([]);
    await page.waitForTimeout(500);
    expect(await page.evaluate(() => window.moved)).toEqual([]);
  });
}

declare global {
  interface Window {
    moved: string[];
  }
}

/** Runs in the page: in every frame, looks where the controls are that a finger could have pressed before. */
function followControls(finger: number): void {
  /** Where each control stands, how far its screen is scrolled, and since when. */
  const places = new Map<Element, { y: number; scrollTop?: number; since: number }>();
  window.moved = [];

  const isPressable = (control: Element, { x, y, width, height }: DOMRect) =>
    control.matches(':enabled, a') &&
    !control.closest('.ion-page-invisible') &&
    (control.closest('label') ?? control).contains(document.elementFromPoint(x + width / 2, y + height / 2));

  const look = (now: number) => {
    const sliding = document
      .getAnimations()
      .filter(({ effect }) => effect?.getTiming().iterations === 1)
      .map(({ effect }) => (effect as KeyframeEffect).target);
    for (const control of document.querySelectorAll('button, a, input, select, textarea')) {
      if (sliding.some((one) => one?.contains(control))) continue;
      const box = control.getBoundingClientRect();
      const scrollTop = control.closest('ion-content')?.shadowRoot?.querySelector('.inner-scroll')?.scrollTop;
      const place = places.get(control);
      if (place && place.scrollTop === scrollTop && Math.abs(box.y - place.y) <= finger) continue;
      places.delete(control);
      if (!box.height) continue;
      // Nobody aims within a tenth of a second.
      if (place && place.scrollTop === scrollTop && now - place.since > 100) {
        const name =
          control.getAttribute('aria-label') ?? (control.closest('label') ?? control).textContent.trim();
        window.moved.push(`${control.localName} "${name}": ${Math.round(box.y - place.y)} px`);
      }
      if (isPressable(control, box)) places.set(control, { y: box.y, scrollTop, since: now });
    }
    requestAnimationFrame(look);
  };
  requestAnimationFrame(look);
}
