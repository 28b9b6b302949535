import { devices, type Page } from '@playwright/test';
import { arriveAt, pressBack, retry, swipe, tap } from './app';
import { BARS } from './handset';
import { expect, test } from './shop';

const RUN = 'ConsultaArtsXSeccionPag';
const SECTION = 'ConsultaArtsXPasilloPag';
const EMPTY = 'No hay productos disponibles para esta sección por el momento.';

const listing = (page: Page) => page.locator('page-aisle-listing');
const tabs = (page: Page) => listing(page).getByRole('tab');
const tiles = (page: Page) => listing(page).locator('app-product-tile');

/** Five sections of 14, 20, 20, 20 and 20 products. */
async function openPantry(page: Page): Promise<void> {
  await page.goto('/');
  await tap(page.getByRole('tab', { name: 'Re Zivor' }));
  await page.getByRole('button', { name: 'Despensa' }).click({ timeout: 15_000 });
  await arriveAt(page, 'aisle-listing');
  await expect(tabs(page)).toHaveCount(5);
}

/**
 * Scrolls, lets some frames pass, and tells how far a tile that was in view has moved beyond the distance
 * scrolled, which products stand under which heading, and whether the list has ended there.
 */
const scroll = (page: Page, by: number, frames = 8) =>
  listing(page)
    .locator('ion-content')
    .evaluate(
      async (content, [distance, count]) => {
        const view = await (
          content as HTMLElement & { getScrollElement(): Promise<HTMLElement> }
        ).getScrollElement();
        view.scrollTop += distance;
        const tile = [...content.querySelectorAll('app-product-tile')].find(
          (tile) => tile.getBoundingClientRect().bottom > view.getBoundingClientRect().top + 2,
        );
        const from = tile?.getBoundingClientRect();
        for (let frame = 0; frame < count; frame++) await new Promise(requestAnimationFrame);
        await new Promise((resolve) => setTimeout(resolve));
        const to = tile?.getBoundingClientRect();
        const left = distance > 0 ? view.scrollHeight - view.clientHeight - view.scrollTop : view.scrollTop;
        // Placeholders, and blocks whose tiles are still to be rendered.
        const isWaiting = [
          ...content.querySelectorAll('app-skeleton > *, ion-spinner, .tiles[style*=height]'),
        ].some((place) => {
          const { top, bottom } = place.getBoundingClientRect();
          return bottom > 0 && top < innerHeight;
        });
        return {
          moved: from && to && from.top < innerHeight ? Math.hypot(to.x - from.x, to.y - from.y) : 0,
          hasEnded: left < 1 && !isWaiting,
          products: [...content.querySelectorAll('section')].flatMap((section) =>
            [...section.querySelectorAll('.face')].map(
              (face) => `${section.getAttribute('tab-index')} ${face.textContent}`,
            ),
          ),
        };
      },
      [by, frames] as const,
    );

/** Resolves to the number of products that were met in each section. Nothing in view may jump on the way. */
async function scrollToEnd(page: Page, by: number): Promise<number[]> {
  const met = new Set<string>();
  for (;;) {
    const { moved, products, hasEnded } = await scroll(page, by);
    // Below the last product, placeholders may make way for nothing, and the view moves with the end of the list.
    if (by < 0 || !hasEnded) expect(moved).toBeLessThan(2);
    products.forEach((product) => met.add(product));
    if (hasEnded) break;
  }
  return [0, 1, 2, 3, 4].map((index) => [...met].filter((product) => product.startsWith(`${index} `)).length);
}

test('an aisle is one list whose tabs follow the scroll; it keeps its scroll position while a product is open', async ({
  page,
  shop,
}) => {
  await openPantry(page);
  await expect(tiles(page).first()).toBeVisible();
  expect(await scrollToEnd(page, 700)).toEqual([14, 20, 20, 20, 20]);
  await expect(tabs(page).last()).toHaveAttribute('aria-selected', 'true');
  const requests = [...(await shop.sent(RUN)), ...(await shop.sent(SECTION))];

  const tile = tiles(page).last();
  const place = await tile.boundingBox();
  await tap(tile.locator('.face'));
  await expect(page.locator('page-product-detail')).toBeVisible();
  await expect(listing(page)).toBeHidden();
  await pressBack(page);
  await expect.poll(() => tile.boundingBox()).toEqual(place);
  expect([...(await shop.sent(RUN)), ...(await shop.sent(SECTION))]).toEqual(requests);

  await tap(listing(page).getByRole('button', { name: 'Atrás' }));
  await expect(page.getByRole('tab', { name: 'Re Zivor' })).toHaveAttribute('aria-selected', 'true');
});

test('a tap on a tab jumps to its section, which stays in place while the earlier ones load above it', async ({
  page,
  shop,
}) => {
  // Each correction of the scroll position would end an iPhone's scroll: only what is put on top needs one.
  const corrections: number[] = [];
  await page.exposeFunction('noteCorrection', (by: number) => corrections.push(by));
  await page.addInitScript(tellOfCorrections);
  await openPantry(page);
  await expect(tiles(page).first()).toBeVisible();
  await shop.steer({ resource: RUN, delayMs: 1500 });
  await tap(tabs(page).nth(1));
  await tap(tabs(page).last());
  const heading = listing(page).getByRole('heading', { name: await tabs(page).last().innerText() });
  await expect.poll(async () => Math.round((await heading.boundingBox())?.y ?? 0)).toBe(BARS.top + 100);
  await expect(heading).toBeFocused();

  await shop.steer({ resource: SECTION, delayMs: 200, times: 20 });
  corrections.length = 0;
  expect((await scrollToEnd(page, -500)).slice(0, 4)).toEqual([14, 20, 20, 20]);
  expect(corrections.filter((by) => Math.abs(by) < 300)).toEqual([]);
  await expect(tabs(page).first()).toHaveAttribute('aria-selected', 'true');
});

test('the list can be swiped before its first products have come', async ({ page, shop }) => {
  await shop.steer({ resource: RUN, fail: 'never' });
  await openPantry(page);
  const place = listing(page).locator('app-skeleton > *').first();
  // The finger of a first try may have come while the screen still slid in.
  await expect(async () => {
    await swipe(page, { x: 195, y: 700 }, { x: 195, y: 300 });
    expect((await place.boundingBox({ timeout: 1000 }))?.y).toBeLessThan(0);
  }).toPass({ timeout: 8000 });
});

test.describe('on an iPhone', () => {
  test.use({ userAgent: devices['iPhone 15'].userAgent });

  test('a tap on a tab while the list still scrolls requests no products of the section above', async ({
    page,
    shop,
  }) => {
    await openPantry(page);
    await expect(tiles(page).first()).toBeVisible();
    await listing(page).locator('ion-content').evaluate(glideOn);
    await shop.steer({ resource: RUN, delayMs: 500 });
    await tap(tabs(page).nth(3));
    const read = async () => (await shop.sent(SECTION)).map(({ seccion }) => seccion);
    await expect.poll(read).toContain('130104');
    expect(await read()).not.toContain('130103');
  });
});

/**
 * Runs in the page. Imitates the scroll of an iPhone, which goes on after the finger has left the list: it moves the
 * list once the tapped section is there, unless the app has stopped it with `overflow: hidden` before.
 */
async function glideOn(content: Element): Promise<void> {
  const view = await (
    content as HTMLElement & { getScrollElement(): Promise<HTMLElement> }
  ).getScrollElement();
  const step = () => {
    if (content.querySelector('section[tab-index="3"]')) view.scrollTop += 1;
    if (getComputedStyle(view).overflowY !== 'hidden') requestAnimationFrame(step);
  };
  step();
}

/** Runs in the page. */
function tellOfCorrections(): void {
  const { get, set } = Object.getOwnPropertyDescriptor(Element.prototype, 'scrollTop') ?? {};
  Object.defineProperty(Element.prototype, 'scrollTop', {
    get,
    set(this: Element, top: number) {
      void (window as unknown as { noteCorrection(by: number): void }).noteCorrection(top - this.scrollTop);
      set?.call(this, top);
    },
  });
}

test('a failed and an empty response each end in a card whose retry works', async ({ page, shop }) => {
  await shop.steer({ resource: RUN, fail: 500 });
  await shop.steer({ resource: RUN, fail: 'blank' });
  await openPantry(page);
  await expect(listing(page).getByText('¿Tienes conexión de internet?')).toBeVisible();
  await tap(retry(listing(page)));
  await expect(listing(page).getByText(EMPTY)).toBeVisible();
  await tap(retry(listing(page)));
  await expect(tiles(page).first()).toBeVisible();

  await shop.steer({ resource: RUN, fail: 'empty' });
  await tap(tabs(page).last());
  await expect(listing(page).getByRole('status').filter({ hasText: EMPTY })).toBeInViewport();

  await shop.steer({ resource: SECTION, fail: 500 });
  await scroll(page, -400);
  await expect(retry(listing(page))).toBeVisible();
  await tap(retry(listing(page)));
  await expect(tiles(page).first()).toBeAttached();
});
