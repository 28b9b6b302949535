import type { Page } from '@playwright/test';
import { front, retry, tap, tapProductInView } from './app';
import { expect, test } from './shop';

const FAMILY = 'ConsultaArtsXCFS';

const tiles = (page: Page) => page.locator('page-product-listing').last().locator('app-product-tile');
const names = (page: Page) => tiles(page).locator('.name').allTextContents();

/** The banner between the home's tiles, which leads to a family of products. */
async function openFamily(page: Page): Promise<void> {
  await page.goto('/');
  await expect(page.locator('page-home-suggested app-product-tile').first()).toBeVisible();
  await tap(page.locator('page-home-suggested ion-content > app-carousel').getByRole('button').first());
  await expect(page.locator('page-product-listing')).toBeVisible();
}

interface Content {
  getScrollElement(): Promise<HTMLElement>;
}

async function scroll(page: Page, by: number): Promise<number> {
  return front(page)
    .locator('ion-content')
    .evaluate(async (content, distance) => {
      const element = await (content as HTMLElement & Content).getScrollElement();
      element.scrollTop += distance;
      return element.scrollTop;
    }, by);
}

test('a banner leads to a list that grows, and that keeps its scroll position while a product is open', async ({
  page,
  shop,
}) => {
  await openFamily(page);
  const heart = tiles(page).first().getByRole('button', { name: 'Agregar a lista' });
  await heart.focus();
  await expect(async () => {
    await scroll(page, 2000);
    expect((await shop.requests(FAMILY)).length).toBeGreaterThan(1);
  }).toPass();
  // The heart keeps the focus while it is out of view. That must not scroll the list back to the heart.
  await expect(heart).toBeFocused();
  const place = await scroll(page, -700);
  expect(place).toBeGreaterThan(1000);

  await tapProductInView(page);
  await expect(page.locator('page-product-detail')).toBeVisible();
  const requested = (await shop.requests(FAMILY)).length;
  await tap(front(page).getByRole('button', { name: 'Cerrar' }));
  await expect(page.locator('page-product-detail')).toHaveCount(0);
  expect(await scroll(page, 0)).toBe(place);
  expect((await shop.requests(FAMILY)).length).toBe(requested);
});

test('lists of similar products lie above one another, each with its own products', async ({ page }) => {
  await openFamily(page);
  const lists: string[][] = [];
  for (const tile of [0, 1, 2]) {
    await expect(tiles(page).nth(3)).toBeVisible();
    lists.push((await names(page)).slice(0, 4));
    await tap(tiles(page).nth(tile).getByRole('button', { name: 'Opciones' }));
    await tap(page.locator('ion-action-sheet').getByText('Productos similares'));
    await expect(page.locator('ion-action-sheet')).toHaveCount(0);
    await expect(page.locator('page-product-listing')).toHaveCount(tile + 2);
  }
  for (const list of lists.reverse()) {
    await tap(front(page).getByRole('button', { name: 'Atrás' }));
    await expect.poll(async () => (await names(page)).slice(0, 4)).toEqual(list);
  }
});

test('a page that fails can be retried; an empty list says so', async ({ page, shop }) => {
  await shop.steer({ resource: FAMILY, fail: 500 });
  await openFamily(page);
  await expect(tiles(page)).toHaveCount(0);
  await tap(retry(page));
  await expect(tiles(page).first()).toBeVisible();

  await tap(front(page).getByRole('button', { name: 'Atrás' }));
  await shop.steer({ resource: FAMILY, fail: 'blank', times: 2 });
  await openFamily(page);
  await expect(page.getByText('No encontramos información de productos.')).toBeVisible();
});
