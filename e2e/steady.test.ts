import type { Locator, Page } from '@playwright/test';
import { awaitedRequests, button, centre, front, openAddress, swipe, tab, tap } from './app';
import { addFinancedProduct, chooseDelivery } from './checkout';
import { RunningApp } from './screens/running-app';
import { expect, type Shop, test } from './shop';

/** A control may move by this many pixels: a finger that aims at its former place still hits it. */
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
  'a tab of the home': {
    open: async (page) => {
      // Its bar comes some seconds after the start, and takes its height from the end of every tab.
      await front(page).getByRole('button', { name: 'Notificaciones' }).waitFor();
      await tap(tab(page, 'Moda y belleza'));
    },
  },
  'a product': { open: openProduct, late: ['CriteriosAgrupa'] },
  'a product in another colour': {
    open: async (page, app) => {
      await openProduct(page, app);
      const colour = button(front(page), 'azul');
      await bringIntoView(colour);
      // The colour's button keeps its place, but the controls above it move when this colour has other videos. The
      // scroll takes them out of view.
      await scroll(page, 250);
      await tap(colour);
    },
    late: ['ConsultaIVG'],
  },
  search: {
    open: async (page) => {
      // The keyboard would lift the home's bar while the screen still slides over it.
      await openAddress(page, 'live-search');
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
    const awaited = awaitedRequests(page);
    await page.addInitScript(followControls, FINGER);
    const app = new RunningApp(page);
    await app.start();
    // Opened before the app's start, this session would remove the phone's bars.
    const connection = await page.context().newCDPSession(page);
    // Slow answers arrive after the screen has slid in. Before that, controls that move are not counted.
    const speed = { offline: false, latency: 400, downloadThroughput: -1, uploadThroughput: -1 };
    await connection.send('Network.emulateNetworkConditions', speed);
    await open(page, app);
    await page.waitForTimeout(1000);
    // Down to where the late answers will change something, and to the end.
    for (let screens = 0; screens < 4; screens++) {
      await scroll(page, 500);
      await page.waitForTimeout(600);
    }
    await expect.poll(() => [...awaited].map((one) => one.url()), { timeout: 30_000 }).toEqual([]);
    await page.waitForTimeout(500);
    expect(await page.evaluate(() => window.moved)).toEqual([]);
  });
}

test('after a colour was chosen, "Agregar al carrito" is where the finger left it', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  const app = new RunningApp(page);
  await app.start();
  await openProduct(page, app);
  const colour = button(front(page), 'azul');
  const add = button(front(page), 'Agregar al carrito');
  await bringIntoView(colour);
  const place = await centre(add);
  await tap(colour);
  await expect(colour).toHaveAttribute('aria-pressed', 'true');
  await expect(add).toBeEnabled();
  await page.touchscreen.tap(place.x, place.y);
  await expect(page.getByText('Producto agregado al carrito')).toBeVisible();
});

test('a tap on a sheet that still slides up chooses nothing', async ({ page }) => {
  await page.goto('/');
  const menu = page.locator('page-home-flex app-product-tile .menu').first();
  await expect(menu).toBeVisible();
  // So slowly that every tap comes too early.
  const connection = await page.context().newCDPSession(page);
  await connection.send('Animation.enable');
  await connection.send('Animation.setPlaybackRate', { playbackRate: 0.02 });
  await tap(menu);
  const sheet = page.locator('ion-action-sheet');
  await expect(sheet.getByRole('button').first()).toBeAttached();
  for (const y of [500, 600, 700, 800]) await page.touchscreen.tap(195, y);
  await connection.send('Animation.setPlaybackRate', { playbackRate: 1 });
  await tap(sheet.getByRole('button', { name: 'Productos similares' }));
  await expect(page.locator('page-product-listing')).toBeVisible();
});

test('a tap on a screen counts while a window above it still fades out', async ({ page, shop }) => {
  await shop.signIn();
  await page.goto('/#/orders');
  const place = await centre(button(front(page), 'Atrás'));
  await tap(button(page, 'Filtrar'));
  const closing = button(page.locator('page-order-date-chooser'), 'Cerrar');
  await expect(page.locator('ion-modal:not(.sliding)')).toBeVisible();
  const connection = await page.context().newCDPSession(page);
  await connection.send('Animation.enable');
  await connection.send('Animation.setPlaybackRate', { playbackRate: 0.02 });
  await tap(closing);
  await expect(page.locator('ion-modal.leaving')).toBeVisible();
  await page.touchscreen.tap(place.x, place.y);
  await connection.send('Animation.setPlaybackRate', { playbackRate: 1 });
  await expect(front(page)).toHaveJSProperty('localName', 'page-home-flex');
});

/** A negative distance leads up. */
async function scroll(page: Page, distance: number): Promise<void> {
  const y = distance > 0 ? 700 : 200;
  await swipe(page, { x: 195, y }, { x: 195, y: y - distance });
}

const bringIntoView = (control: Locator) =>
  control.evaluate((element) => {
    dispatchEvent(new Event('touchmove'));
    element.scrollIntoView({ block: 'center' });
  });

declare global {
  interface Window {
    moved: string[];
  }
}

/**
 * Runs in the page: in every frame, looks where the controls are that a finger could have pressed before, and whether
 * something has been laid over them.
 */
function followControls(finger: number): void {
  /** Where each control stands, and since when. */
  const places = new Map<Element, { y: number; since: number }>();
  /** Whether a finger scrolls, or what it has set in motion still moves, and when that was seen last. */
  let isScrolling = false;
  let scrolled = 0;
  let offsets = '';
  window.moved = [];

  const startScrolling = () => {
    isScrolling = true;
    scrolled = performance.now();
  };
  // The page may have moved before it hears of the finger's first move.
  for (const type of ['touchstart', 'touchmove'])
    addEventListener(type, startScrolling, { capture: true, passive: true });
  const offsetOf = ({ shadowRoot }: Element) => shadowRoot?.querySelector('.inner-scroll')?.scrollTop;

  const topmost = ({ x, y, width, height }: DOMRect) =>
    document.elementFromPoint(x + width / 2, y + height / 2);

  const look = (now: number) => {
    const sliding = document
      .getAnimations()
      .filter(({ effect }) => effect?.getTiming().iterations === 1)
      .map(({ effect }) => (effect as KeyframeEffect).target);
    const latest = [...document.querySelectorAll('ion-content')].map(offsetOf).join();
    if (isScrolling && latest !== offsets) scrolled = now;
    offsets = latest;
    isScrolling &&= now - scrolled < 600;
    if (isScrolling) places.clear();
    for (const control of document.querySelectorAll('button, a, input, select, textarea')) {
      if (sliding.some((one) => one?.contains(control))) continue;
      const box = control.getBoundingClientRect();
      const place = places.get(control);
      const top = topmost(box);
      const isOnTop = (control.closest('label') ?? control).contains(top);
      const isPressable =
        isOnTop && control.matches(':enabled, a') && !control.closest('.ion-page-invisible');
      const shift = place ? Math.round(box.y - place.y) : 0;
      const isCovered = !isOnTop && !!top && control.closest('.ion-page') === top.closest('.ion-page');
      if (place && Math.abs(shift) <= finger && !isCovered) continue;
      places.delete(control);
      if (!box.height) continue;
      // Nobody aims within a tenth of a second.
      if (place && now - place.since > 100) {
        const name =
          control.getAttribute('aria-label') ?? (control.closest('label') ?? control).textContent.trim();
        const what = isCovered ? `under ${top.localName}.${top.className}` : `${shift} px`;
        window.moved.push(`${control.localName} "${name}": ${what}`);
      }
      if (isPressable) places.set(control, { y: box.y, since: now });
    }
    requestAnimationFrame(look);
  };
  requestAnimationFrame(look);
}
