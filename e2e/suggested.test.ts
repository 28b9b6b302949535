import type { Page, Route } from '@playwright/test';
import { front, home, pressBack, retry, tap } from './app';
import { BARS } from './handset';
import { expect, test } from './shop';

const PRODUCTS = 'ConsultaDeTodoUnPoco';

const content = (page: Page) => page.locator('page-home-suggested ion-content');
const tiles = (page: Page) => page.locator('page-home-suggested app-product-tile');
const names = (page: Page) => tiles(page).locator('.name').allTextContents();

const scrolled = (page: Page) =>
  content(page).evaluate(
    async (element: HTMLIonContentElement) => (await element.getScrollElement()).scrollTop,
  );

/** Goes down, or up, by most of a screen at a time, until the callback has seen enough. */
async function scroll(page: Page, by: number, isEnough: () => Promise<boolean>): Promise<void> {
  await expect(async () => {
    await content(page).evaluate((element: HTMLIonContentElement, by) => element.scrollByPoint(0, by, 0), by);
    expect(await isEnough()).toBe(true);
  }).toPass({ intervals: [50], timeout: 45_000 });
}

test('the products go on without an end, each once, and those passed by are there on the way back', async ({
  page,
}) => {
  await page.goto('/');
  await expect(tiles(page).first()).toBeVisible();
  const first = await names(page);
  const seen = new Set<string>();
  await scroll(page, 600, async () => {
    (await names(page)).forEach((name) => seen.add(name));
    return seen.size >= 130;
  });
  expect(await tiles(page).count()).toBeLessThan(70);

  await scroll(page, -2000, async () => (await scrolled(page)) === 0);
  await expect(tiles(page).first().locator('.name')).toHaveText(String(first[0]));
});

test('a product opened from the middle of the list leads back there, with its new heart', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await page.goto('/');
  await expect(tiles(page).first()).toBeVisible();
  await scroll(page, 600, async () => (await scrolled(page)) > 6000);
  // The notices come late, and their bar takes room from the list.
  await expect(home(page).getByRole('button', { name: /^Notificaciones/ })).toBeVisible();

  const place = await tiles(page).evaluateAll((all) =>
    all.findIndex((tile) => tile.getBoundingClientRect().y > 200),
  );
  const name = (await names(page))[place];
  const tile = tiles(page).filter({ hasText: name });
  await tile.scrollIntoViewIfNeeded();
  const before = await scrolled(page);
  await tap(tile.locator('button').first());

  const product = front(page).locator('product-summary');
  await tap(product.getByRole('button', { name: 'Agregar a lista' }));
  await tap(page.getByRole('button', { name: 'OK' }));
  await expect(product.getByRole('button', { name: 'Remover de lista' })).toBeVisible();
  await pressBack(page);

  await expect(tile.getByRole('button', { name: 'Remover de lista' })).toBeInViewport();
  expect(await scrolled(page)).toBe(before);
});

test('the carousels turn by themselves, rest behind another screen and stay where they were', async ({
  page,
}) => {
  await page.clock.install();
  await page.goto('/');
  const banner = page.locator('app-tab-banner .swiper-slide-active img');
  const first = await banner.getAttribute('src');
  await page.clock.runFor(5000);
  await expect(banner).not.toHaveAttribute('src', first ?? '');
  const second = await banner.getAttribute('src');

  await tap(tiles(page).locator('button').first());
  await expect(home(page)).toBeHidden();
  await page.clock.runFor(12_000);
  await pressBack(page);
  await expect(home(page)).toBeVisible();
  await expect(banner).toHaveAttribute('src', second ?? '');
});

test('the banner shows with its first picture, and the others come after those of the first products', async ({
  page,
}) => {
  let send = () => undefined as void;
  const mayCome = new Promise<void>((resolve) => (send = resolve));
  await page.route('**/pictures/**/*_600.jpg', async (route) => {
    await mayCome;
    await route.continue();
  });
  await page.goto('/');
  await expect(tiles(page).first()).toBeVisible();
  const slides = page.locator('app-tab-banner .swiper-slide');
  await expect(slides.locator('img.loaded')).toBeVisible();
  await expect(slides).toHaveCount(1);

  send();
  await expect(slides).not.toHaveCount(1);
});

test('a scroll outside the carousels does not wait for them', async ({ page }) => {
  await page.goto('/');
  await expect(page.locator('app-tab-banner .swiper-initialized')).toBeVisible();
  const inspector = await page.context().newCDPSession(page);
  const { result } = await inspector.send('Runtime.evaluate', { expression: 'document' });
  const { listeners } = await inspector.send('DOMDebugger.getEventListeners', {
    objectId: String(result.objectId),
  });
  const waiting = listeners.filter(({ type, passive }) => /^touch|^pointermove/.test(type) && !passive);
  expect(waiting).toEqual([]);
});

test('products that fail to load can be retried, at the start and further down', async ({ page, shop }) => {
  // Every request fails, since one failure alone may hit a prefetch, which is repeated unseen.
  const failAll = () => page.route(`**/${PRODUCTS}?*`, (route) => route.fulfill({ status: 500 }));
  await failAll();
  await page.goto('/');
  await expect(retry(page)).toBeVisible();
  await page.unrouteAll();
  await tap(retry(page));
  await expect(tiles(page).first()).toBeVisible();

  await failAll();
  await scroll(page, 600, () => retry(page).isVisible());
  await page.unrouteAll();
  const count = (await shop.requests(PRODUCTS)).length;
  await tap(retry(page));
  await expect(retry(page)).toBeHidden();
  await expect.poll(async () => (await shop.requests(PRODUCTS)).length).toBeGreaterThan(count);
});

test('a second tap on the tab and the home entry of the menu lead back to the top', async ({ page }) => {
  await page.goto('/');
  await expect(tiles(page).first()).toBeVisible();
  const first = (await names(page))[0];

  await scroll(page, 600, async () => (await scrolled(page)) > 2000);
  await tap(page.getByRole('tab').first());
  await expect.poll(() => scrolled(page)).toBe(0);

  await scroll(page, 600, async () => (await scrolled(page)) > 2000);
  await tap(page.getByRole('button', { name: 'Menú' }));
  await tap(page.locator('app-side-menu').getByText('Inicio'));
  await expect.poll(() => scrolled(page)).toBe(0);
  await expect(tiles(page).first().locator('.name')).toHaveText(String(first));
});

test('a web view without checkVisibility can leave the tab for the next', async ({ page, shop }) => {
  await page.addInitScript(() => Reflect.deleteProperty(Element.prototype, 'checkVisibility'));
  const section = { visible: 'S', tipo: 'DE_TODO_UN_POCO', plantilla: 'N' };
  const answer = ['Uno', 'Dos'].map((seccion, index) => ({ ...section, seccion, id_seccion: index + 1 }));
  await shop.steer({ resource: 'ConsultaSecciones', answer });
  await page.goto('/');
  await expect(tiles(page).first()).toBeVisible();
  await tap(page.getByRole('tab', { name: 'Dos' }));
  await expect(page.getByRole('tabpanel', { name: 'Dos' }).locator('app-product-tile').first()).toBeVisible();
});

test.describe('a banner and a carousel without pictures', () => {
  const CAROUSELS = /CARRUSELPRINCIPAL\?|CarruselPrincipalDeTodoUnPoco/;
  const top = async (page: Page) => (await tiles(page).first().boundingBox())?.y;

  test('take no place when that is known before the products show', async ({ page, shop }) => {
    await page.route(CAROUSELS, (route) => route.fulfill({ json: [] }));
    await shop.steer({ resource: 'ConsultaSecciones', delayMs: 500 });
    await page.goto('/');
    await expect(tiles(page).first()).toBeVisible();
    expect(await top(page)).toBeLessThan(BARS.top + 150);
  });

  test('do not move the products that already show', async ({ page }) => {
    const held: Route[] = [];
    await page.route(CAROUSELS, (route) => void held.push(route));
    await page.goto('/');
    await expect(tiles(page).first()).toBeVisible();
    const before = await top(page);
    for (const route of held) await route.fulfill({ json: [] });
    await expect(page.locator('app-carousel .stand-in')).toHaveCount(2);
    expect(await top(page)).toBe(before);
  });
});

test('a heart takes a tap as soon as it shows', async ({ page }) => {
  await page.goto('/');
  const heart = tiles(page).first().getByRole('button', { name: 'Agregar a lista' });
  await expect(heart).toBeInViewport();
  // Forced, so that the tap does not wait for the heart to take it.
  await heart.tap({ force: true });
  await expect(page.getByText('Para crear una lista de deseos debes crear una cuenta.')).toBeVisible();
});

test("a tile's menu whose code cannot be downloaded says so", async ({ page }) => {
  await page.route('**/*.js', async (route) => {
    const response = await route.fetch();
    await ((await response.text()).includes('Mover a otra lista')
      ? route.abort()
      : route.fulfill({ response }));
  });
  await page.goto('/');
  await tap(
    tiles(page)
      .first()
      .getByRole('button', { name: /opciones/i }),
  );
  await expect(page.locator('ion-toast')).toContainText('¿Tienes conexión de internet?');
});
