/*
 * Tests the ways to find a product: the live search with its suggestions and filters, the classic
 * search, the categories and the recently viewed products. The tests act through taps, swipes and
 * typing, then compare what the screen shows with the requests that `shop.sent` reports. Where a
 * test needs a failure or a particular answer, it calls `shop.steer` before the search that is to
 * meet it. The locators at the top are resolved anew at each use, so they follow the app from
 * screen to screen.
 */
import type { Page } from '@playwright/test';
import { button, front, home, idle, pressBack, retry, stack, swipe, tap, tapProductInView } from './app';
import { expect, test } from './shop';

/**
 * The same name serves `shop.sent`, to read the requests made, and `shop.steer`, to set their
 * answer.
 */
const PROXY = '/web/api/search/v1/search';
const WORDS = '/web/util/palabras-buscador-quobi/files/datos.txt';

const field = (page: Page) => front(page).getByRole('searchbox');
const tiles = (page: Page) => front(page).locator('app-product-tile');
const summary = (page: Page) => page.locator('page-live-search .summary h2');
const modal = (page: Page) => page.locator('page-filter-modal');

/**
 * The segment is both the address and the end of the element's name: 'live-search' opens
 * `/#/live-search` and waits for `page-live-search`. It suits only screens where the two agree.
 */
async function open(page: Page, segment: string): Promise<void> {
  await page.goto(`/#/${segment}`);
  await expect(page.locator(`page-${segment}`)).toBeVisible();
}

async function searchFor(page: Page, text: string): Promise<void> {
  await open(page, 'live-search');
  await field(page).fill(text);
  // The heading quotes the text, so this waits for the answer to this very search. The number
  // before it is left open.
  await expect(summary(page)).toContainText(`resultados con '${text}'`);
}

async function openFilters(page: Page): Promise<void> {
  await tap(button(page, /Abrir opciones de filtros de búsqueda/));
  await expect(page.getByRole('dialog', { name: 'Ordenar y Filtrar' })).toBeVisible();
}

/**
 * Returns the position actually reached. The sum may lie beyond the end, so `scrollTop` is read
 * again after the browser has limited it: 6000 more in a list that ends at 1800 gives 1800. A
 * distance of 0 only reads the position.
 */
const scroll = (page: Page, by: number): Promise<number> =>
  front(page)
    .locator('ion-content .inner-scroll')
    .evaluate((element, distance) => (element.scrollTop += distance) && element.scrollTop, by);

test('the search takes text as soon as it opens, and shows no keyboard on the return to the results', async ({
  page,
}) => {
  await page.goto('/');
  await tap(button(home(page), 'Buscar'));
  await expect(field(page)).toBeFocused();
  // Typed into whatever has the focus, not into the field by name, so it works only if the field
  // is ready without a tap.
  await page.keyboard.type('sartén');
  await tap(tiles(page).first());
  await tap(button(page.locator('page-product-detail'), 'Cerrar'));
  // The product has to be gone from the document first, or the check of the focus could pass
  // before the return is complete.
  await expect(page.locator('page-product-detail')).toHaveCount(0);
  await expect(tiles(page).first()).toBeVisible();
  await expect(field(page)).not.toBeFocused();
});

test('a suggested word leads to its products, and on to related ones', async ({ page, shop }) => {
  await page.goto('/');
  await tap(button(home(page), 'Buscar'));
  await expect(page.getByText('Escriba en el cuadro de texto')).toBeVisible();
  await field(page).fill('SARTE');
  await tap(button(page, 'sartén'));
  await expect(field(page)).toHaveValue('sartén');
  await expect(summary(page)).toHaveText(/^\d+ resultados con 'sartén'$/);
  await expect(tiles(page).first()).toContainText('Sartén');

  await expect(page.getByText(/^\d+ BÚSQUEDAS RELACIONADAS CON 'sartén'$/)).toBeAttached();
  // Two searches have run by now, for 'SARTE' and for 'sartén', yet the word list is fetched once.
  expect(await shop.sent(WORDS)).toHaveLength(1);
});

test('filters narrow and sort the results, which keep their scroll position while a product is open', async ({
  page,
  shop,
}) => {
  await searchFor(page, 'celular');
  await openFilters(page);
  await tap(button(modal(page), 'Ordenar por'));
  await modal(page).getByLabel('PRECIO: BAJO A ALTO').check();
  await tap(button(modal(page), 'Ordenar por'));
  await tap(button(modal(page), 'Rango de precios'));
  const shownMin = modal(page).getByText('MIN:');
  const lowest = await shownMin.innerText();
  await modal(page).getByRole('slider').first().press('ArrowRight');
  await expect(shownMin).not.toHaveText(lowest);
  // Keeps the digits only, so that a text like 'MIN: ₡5,000' becomes 5000 and can be compared with
  // the number in the request.
  const min = Number((await shownMin.innerText()).replace(/\D/g, ''));
  await tap(button(modal(page), 'Marca'));
  const brand = modal(page).locator('label:has([type=checkbox])').first();
  const name = await brand.locator('span').innerText();
  await tap(brand);
  await tap(button(modal(page), 'Aplicar filtros').first());

  // The first search was sent without a sort order and is filtered out. As the lengths of the
  // arrays must match too, this also proves that sorting, price and brand went out in a single
  // sorted request, not one for each choice.
  await expect
    .poll(async () => (await shop.sent(PROXY)).filter(({ sortBy }) => sortBy))
    .toMatchObject([
      { q: 'celular', sortBy: 'price', sortOrder: 'asc', priceRange: { min, max: 5_000_000 } },
    ]);
  await expect(tiles(page).first()).toContainText(name, { ignoreCase: true });
  await expect(summary(page)).toBeFocused();

  // The heading and position noted next are compared after the return, so nothing may still be
  // loading and shifting them.
  await idle(page);
  const heading = await summary(page).innerText();
  const place = await scroll(page, 300);
  // Playwright scrolls a target into view before it taps. Tapping the first tile would move the
  // list and spoil the position just noted.
  await tapProductInView(page);
  await tap(button(page.locator('page-product-detail'), 'Cerrar'));
  await expect(page.locator('page-product-detail')).toHaveCount(0);
  expect([await scroll(page, 0), await summary(page).innerText()]).toEqual([place, heading]);

  // The phone's back button closes the filters as "Cerrar" does: a clearing takes effect. A tap outside does nothing.
  await openFilters(page);
  await expect(brand.getByRole('checkbox')).toBeChecked();
  await tap(button(modal(page), 'Limpiar filtros'));
  // A touch at a bare point above the sheet. If it closed the filters, the back button after it
  // would act on the search screen instead.
  await page.touchscreen.tap(195, 20);
  await pressBack(page);
  await expect(summary(page)).not.toHaveText(heading);
  await expect(tiles(page).first()).toBeVisible();
});

test.describe('on a small phone', () => {
  test.use({ viewport: { width: 360, height: 640 } });

  test('what was found can be seen above the keyboard, which closes when it is scrolled', async ({
    page,
  }) => {
    await open(page, 'live-search');
    await field(page).fill('xyzabc');
    // The keyboard takes its room from the viewport, so a height below the initial 640 tells that
    // it is open.
    await expect.poll(() => page.viewportSize()?.height).toBeLessThan(640);
    await expect(page.getByText('En este momento no tenemos productos')).toBeInViewport({ ratio: 1 });

    await field(page).fill('sar');
    await expect(tiles(page).first()).toBeVisible();
    const words = await page.getByRole('group', { name: 'Sugerencias' }).boundingBox();
    // Aims 20 pixels below the upper edge of the suggestions. The sideways swipe there must leave
    // the keyboard open, while the upward one over the results closes it.
    const y = (words?.y ?? NaN) + 20;
    await swipe(page, { x: 300, y }, { x: 60, y });
    await expect(field(page)).toBeFocused();
    await swipe(page, { x: 180, y: 370 }, { x: 180, y: 300 });
    await expect(field(page)).not.toBeFocused();
  });
});

test('a long answer grows as it is scrolled', async ({ page, shop }) => {
  // Numbered from 1, so 'Mesa 130' is the last hit and can appear only when the whole list has
  // been added.
  const hits = Array.from({ length: 130 }, (_, index) => ({
    objectID: index + 1,
    name: `Mesa ${index + 1}`,
  }));
  await shop.steer({ resource: PROXY, answer: { success: true, results: { hits, nbHits: 130 } } });
  await searchFor(page, 'mesa');
  // One scroll reaches only the end of what is there so far. Each round scrolls to the new end and
  // gives the list 300 ms to grow, until the last hit is found.
  await expect(async () => {
    await scroll(page, 6000);
    await expect(page.getByText('Mesa 130')).toBeAttached({ timeout: 300 });
  }).toPass({ intervals: [50] });
});

test("without the proxy and the word list the shop's own search answers, or can be retried", async ({
  page,
  shop,
}) => {
  await shop.steer({ resource: WORDS, fail: 500 });
  // Two failures leave room for the first search and for the retry, so that the retry can't simply
  // be answered by the proxy.
  await shop.steer({ resource: PROXY, fail: 500, times: 2 });
  await shop.steer({ resource: 'LupaArtsV2', fail: 500 });
  // Holds characters with a meaning in addresses, JSON or HTML, and an emoji. The last request
  // must still carry the text unchanged.
  const text = `café & "%#" '😀' <a>`;
  await open(page, 'live-search');
  await field(page).fill(text);
  await tap(retry(page));
  await expect(summary(page)).toContainText(`resultados con '${text}'`);
  await expect(tiles(page).first()).toContainText('Café');
  expect((await shop.sent('LupaArtsV2')).at(-1)).toMatchObject({ criterio: text });
});

test('the classic search is narrowed by attributes and remembers its term', async ({ page, shop }) => {
  await shop.signIn();
  await open(page, 'search');
  // The spaces around the word are deliberate: the requests checked below carry 'celular' without
  // them.
  await field(page).fill(' celular ');
  await field(page).press('Enter');
  await tap(button(page.locator('page-product-listing'), 'Filtros'));

  const filters = page.locator('page-search-filter');
  await tap(button(filters, 'PRECIO: DE MÁS BAJO A MÁS ALTO'));
  await tap(button(filters, 'NEGRO'));
  await tap(button(filters, 'Aplicar').first());
  await expect(tiles(page).first()).toBeVisible();
  // The colour is sent as a number and a name, each followed by a dollar sign, as in '12$negro$'.
  expect((await shop.sent('ConsultaArtsXAtribBusqueda'))[0]).toMatchObject({
    id_atributo: expect.stringMatching(/^\d+\$negro\$$/),
    ordenar: 'precioasc',
    resultado: 'celular',
  });

  await tap(button(front(page), 'Filtros (2)'));
  await expect(button(filters, 'NEGRO')).toHaveAttribute('aria-pressed', 'true');
  // Applying the filters must have narrowed the listing in place, without stacking a second one.
  await expect(page.locator('page-product-listing')).toHaveCount(1);
  await pressBack(page);
  await expect(tiles(page).first()).toBeVisible();
  await tap(button(front(page), 'Atrás'));

  await tap(button(page, 'BÚSQUEDAS RECIENTES'));
  await expect(button(page, 'CELULAR')).toBeVisible();
  // Exactly one entry, although the listing was also loaded again with filters.
  expect(await shop.sent('NavDescUsuario')).toMatchObject([{ descripcion: 'celular' }]);
});

test('categories lead through families and subfamilies to a listing', async ({ page, shop }) => {
  await open(page, 'search-categories');
  await tap(button(front(page), 'TECNOLOGÍA'));
  await tap(page.locator('page-search-categories-family .list-row').first());
  const subfamilies = page.locator('page-search-categories-subfamily');
  await expect(subfamilies.getByRole('heading')).toContainText('Tecnología > ');
  await tap(subfamilies.locator('.list-row').first());
  await expect(page.locator('page-product-listing app-product-tile').first()).toBeVisible();
  expect((await shop.sent('ConsultaArtsXCFS'))[0]).toMatchObject({ subfamilia: expect.stringMatching(/./) });

  await tap(button(front(page), 'Atrás'));
  // Closes the subfamilies and the screens beneath them at once, leaving only the root.
  await tap(button(subfamilies, 'Cancelar'));
  await expect(stack(page)).toHaveCount(1);
});

test('the recently viewed products are for a signed-in customer', async ({ page, shop }) => {
  await page.goto('/#/product-history');
  await expect(tiles(page).first()).toBeVisible();
  // A guest sees products here too, but the history must not be asked for.
  expect(await shop.sent('HistoricoBusqueda')).toEqual([]);

  await shop.signIn();
  // Going from an address with a hash to one without loads the page anew, so the app starts with
  // the customer signed in.
  await page.goto('/');
  const name = await tiles(page).first().locator('.name').innerText();
  await tap(tiles(page).first().locator('.name'));
  // Waits until the product's details have been requested. Leaving earlier could open the history
  // before the visit counts.
  await expect.poll(() => shop.sent('ConsultaDetalleAtributosInfo')).not.toEqual([]);
  await open(page, 'product-history');
  await expect(tiles(page).first()).toContainText(name, { ignoreCase: true });
});
