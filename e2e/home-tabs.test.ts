/*
 * Walks through the tabs of the home and checks what they load, how they recover from bad answers
 * and where they lead. Most steps go through openTab, which hands back the panel to search in, and
 * expectListing, which checks an opened listing and returns to the tab it came from. Answers of
 * the shop are steered before the page loads, and a test that needs to move time installs the
 * clock before that as well. Counts of the requests sent show whether a tab loaded again.
 */
import type { Page } from '@playwright/test';
import {
  button,
  front,
  home,
  press,
  pressBack,
  retry,
  stack,
  swipe,
  tab,
  tap,
  tapProductInView,
  tapTwice,
} from './app';
import { RunningApp } from './screens/running-app';
import { expect, test } from './shop';

/**
 * Waits until the panel practically fills the view, so that no later tap lands on a tab that still
 * slides. The returned locator is resolved anew at each use and stays valid when the panel's
 * content changes.
 */
async function openTab(page: Page, name: string) {
  await tap(tab(page, name));
  const panel = page.getByRole('tabpanel', { name, exact: true });
  await expect(panel).toBeInViewport({ ratio: 0.99 });
  return panel;
}

/**
 * Leaves the app as it was before the listing opened: one screen in the stack and the given tab
 * selected. Callers can therefore go on with the same panel.
 */
async function expectListing(page: Page, title: string, ofTab: string): Promise<void> {
  await expect(front(page).getByRole('heading', { name: title, level: 1 })).toBeVisible();
  await expect(front(page).locator('app-product-tile').first()).toBeVisible();
  // The listing must have replaced the home before the way back starts, otherwise the checks after
  // it could pass on a home that was never left.
  await expect(home(page)).toBeHidden();
  await pressBack(page);
  await expect(stack(page)).toHaveCount(1);
  await expect(tab(page, ofTab)).toHaveAttribute('aria-selected', 'true');
}

test('the promotions count down, also after a listing, and lead to their offers and aisles', async ({
  page,
}) => {
  await page.goto('/');
  const panel = await openTab(page, 'Promociones');
  const countdown = panel.locator('.countdown').first();
  await expect(countdown).toHaveText(/\d\d:\d\d$/);

  await tap(panel.getByRole('button', { name: 'VER MÁS' }));
  await expectListing(page, 'Últimas horas', 'Promociones');
  // The inner text is read once, then the expectation retries until the countdown shows something
  // else. A countdown that stopped behind the listing would fail here.
  await expect(countdown).not.toHaveText(await countdown.innerText());

  await tap(panel.getByRole('button', { name: 'Todas las promociones' }));
  await expectListing(page, 'Todas las promociones', 'Promociones');

  const aisle = panel.locator('app-aisle-tile').nth(1);
  const name = await aisle.innerText();
  await tap(aisle);
  await expectListing(page, name, 'Promociones');
});

test('the offers of the day turn only while their tab shows', async ({ page, shop }) => {
  const offer = (articulo: string) => ({ articulo, descripcion: `Oferta ${articulo}`, precio: 1000 });
  await shop.steer({ resource: 'ConsultaPromociones', answer: [offer('A'), offer('B')] });
  // Has to come before the page loads, so that the app's timers run on this clock. It keeps going
  // by itself until it is moved by hand.
  await page.clock.install();
  await page.goto('/');
  const panel = await openTab(page, 'Promociones');
  const inFront = panel.locator('app-daily-offers .swiper-slide-active');
  // Going through both offers twice proves that the turn also leads from the last one back to the
  // first.
  for (const code of ['A', 'B', 'A', 'B']) await expect(inFront).toContainText(`Oferta ${code}`);

  await openTab(page, 'De todo un poco');
  // Real time, in which a turn that had already begun can finish before the markup is recorded.
  await page.waitForTimeout(1000);
  const resting = page.locator('app-daily-offers .swiper-wrapper');
  const before = await resting.evaluate(({ outerHTML }) => outerHTML);
  // Fires the timers due within four seconds. The whole markup is compared, inline styles
  // included, so even a slide that only shifted would show.
  await page.clock.runFor(4000);
  expect(await resting.evaluate(({ outerHTML }) => outerHTML)).toBe(before);
});

test('the button above the promotions of the older home slides away and back with the scroll', async ({
  page,
}) => {
  const app = new RunningApp(page);
  await app.start();
  await app.open('setRoot', 'HomePage');
  // The newer home must be gone, or the tab opened next could belong to it.
  await expect(home(page)).toHaveCount(0);
  const panel = await openTab(page, 'Promociones');
  // Without its aisles the panel may be too short to scroll.
  await expect(panel.locator('app-aisle-tile').first()).toBeAttached();
  const interests = button(panel, 'INTERESES QUE QUIERO VER');
  await expect(interests).toBeInViewport({ ratio: 1 });

  await swipe(page, { x: 195, y: 700 }, { x: 195, y: 200 });
  await expect(interests).toBeHidden();
  // A pull of 100 pixels after a scroll of about 500 does not reach the top. The button has to
  // return all the same, while the banner stays out of view.
  await swipe(page, { x: 195, y: 400 }, { x: 195, y: 500 });
  await expect(interests).toBeInViewport({ ratio: 1 });
  await expect(panel.locator('app-tab-banner')).not.toBeInViewport();
  await tap(interests);
  await expect(front(page).getByRole('heading', { name: 'MIS INTERESES' })).toBeVisible();
});

test('a season opens as a listing under its description', async ({ page }) => {
  await page.goto('/');
  const panel = await openTab(page, 'Temporadas');
  await tap(panel.getByRole('button', { name: 'Regreso a clases', exact: true }));
  await expectListing(page, 'Todo para el curso lectivo', 'Temporadas');
});

for (const name of ['De todo un poco', 'Temporadas', 'Moda y belleza']) {
  test(`"${name}" shows banners of every shape whole, in places of one shape`, async ({ page }) => {
    await page.goto('/');
    // Measures only images that have loaded, since one without a natural width has no ratio.
    // Ratios are rounded to one decimal: a place of 360 by 150 pixels gives 2.4, and so does one
    // of 390 by 162.
    const banners = (await openTab(page, name)).locator('img.banner');
    const measure = () =>
      banners.evaluateAll((all: HTMLImageElement[]) =>
        all
          .filter(({ naturalWidth }) => naturalWidth > 0)
          .map((one) => ({
            isCut: getComputedStyle(one).objectFit !== 'contain',
            place: (one.clientWidth / one.clientHeight).toFixed(1),
            drawn: (one.naturalWidth / one.naturalHeight).toFixed(1),
          })),
      );
    // Waits for banners of at least two shapes, because equal ones would fit equal places without
    // proving anything.
    await expect
      .poll(async () => new Set((await measure()).map(({ drawn }) => drawn)).size)
      .toBeGreaterThan(1);
    for (const banner of await measure()) expect(banner).toMatchObject({ isCut: false, place: '2.4' });
  });
}

// Each row gives a tab and the element in it that opens an aisle. Tiles count only with a span,
// from which the title is read.
for (const [name, opener] of [
  ['Categorías', 'app-product-shelf'],
  ['Moda y belleza', 'app-product-shelf'],
  ['Semana del hogar', 'app-aisle-tile:has(span)'],
] as const) {
  test(`"${name}" opens an aisle and reports it`, async ({ page }) => {
    await page.goto('/');
    const card = (await openTab(page, name)).locator(opener).first();
    const heading = card.locator('h2, span').first();
    // textContent below reads once and does not wait for text to arrive, so this line does.
    await expect(heading).toHaveText(/\S/);
    const title = (await heading.textContent())?.trim() ?? '';
    await tap(card.getByRole('button').last());
    await expectListing(page, title, name);
    // The quote that closes the expected text makes the title end there, so a longer title with
    // the same beginning does not pass.
    await expect
      .poll(() => page.evaluate('JSON.stringify(window.dataLayer)'))
      .toContain(` - Pasillo ${title}"`);
  });
}

// Each row gives a tab, the request that fills it and the element that shows once the request
// succeeds.
for (const [name, resource, shown] of [
  ['Promociones', 'ConsultaPasillosPromo', 'app-aisle-tile'],
  ['Semana del hogar', 'ConsultaPasillosSeccion', 'app-aisle-tile'],
  ['Temporadas', 'ConsultaTemporadas', 'app-product-tile'],
  ['Tecnología', 'ConsultaArtsXSec', 'app-product-tile'],
  ['Moda y belleza', 'GrupoSeccion', 'app-product-tile'],
] as const) {
  test(`"${name}" recovers from a failed and from a blank response`, async ({ page, shop }) => {
    await page.clock.install();
    // The two faults are used up in order: the first request fails, the second gets a blank
    // answer, and the third is answered normally.
    await shop.steer({ resource, fail: 500 });
    await shop.steer({ resource, fail: 'blank' });
    await page.goto('/');
    await expect(page.locator('app-product-tile').first()).toBeVisible();
    // The home's preload would reload the groups, so it runs first.
    await page.clock.runFor(4500);
    // This request tells that the preload has begun; the wait for a quiet network then lets it
    // finish, so that it cannot add to the requests counted below.
    await expect.poll(async () => (await shop.sent('ConsultaArtsXCategoriaIni')).length).toBeGreaterThan(0);
    await page.waitForLoadState('networkidle');

    const panel = await openTab(page, name);
    await expect(panel.getByText('¿Tienes conexión de internet?')).toBeVisible();
    await tap(retry(panel));
    await expect(panel.getByText('No encontramos información de productos')).toBeVisible();
    await tap(retry(panel));
    await expect(panel.locator(shown).first()).toBeVisible();
    // Further pages may load by themselves and are left out; a request without pagina counts as
    // the first page. Three remain: the failed one, the blank one and the good one.
    const firstPages = (await shop.sent(resource)).filter(({ pagina = '1' }) => pagina === '1');
    expect(firstPages).toHaveLength(3);
  });
}

test('two sections keep their own products when the first one answers late', async ({ page, shop }) => {
  const section = (id_seccion: number, seccion: string) => ({
    id_seccion,
    seccion,
    visible: 'S',
    tipo: 'OTROS',
  });
  // Both sections have the same type and ask the same resource, so only the id tells their answers
  // apart.
  await shop.steer({ resource: 'ConsultaSecciones', answer: [section(5, 'Uno'), section(6, 'Dos')] });
  const late = [{ articulo: '1', descripcion: 'Tardío', precio: 1000 }];
  await shop.steer({ resource: 'ConsultaArtsXSec', delayMs: 1500, answer: late });
  // Listens before the page loads, as the request could otherwise pass unnoticed. Once it is out,
  // the delayed answer belongs to the first section and cannot fall to the second.
  const asked = page.waitForRequest(/ConsultaArtsXSec\?/);
  await page.goto('/');
  await asked;
  const panel = await openTab(page, 'Dos');
  await expect(panel.locator('app-product-tile').first()).toBeVisible();
  // Longer than the delay of 1500 ms, so the late answer has had time to arrive when its product
  // is looked for.
  await page.waitForTimeout(1700);
  await expect(page.getByText('Tardío')).toHaveCount(0);

  // A single scroll may come before the list is ready to load more, so it is repeated until page 2
  // of section 6 has been requested.
  await expect(async () => {
    await panel.locator('.inner-scroll').evaluate((content) => content.scrollTo(0, content.scrollHeight));
    const pages = await shop.sent('ConsultaArtsXSec');
    expect(pages).toContainEqual(expect.objectContaining({ id_seccion: '6', pagina: '2' }));
  }).toPass();
});

test('"Inicio" in the menu leads to the top of the first tab, which shows already, and requests its groups again', async ({
  page,
  shop,
}) => {
  const section = { id_seccion: 7, seccion: 'Moda', visible: 'S', tipo: 'PLANTILLA' };
  const answer = [{ ...section, plantilla: 'S', tipo_plantilla: 'CATEGORIAS' }];
  await shop.steer({ resource: 'ConsultaSecciones', answer });
  await page.clock.install();
  await page.goto('/');
  await expect(page.locator('app-product-tile').first()).toBeVisible();
  // The home's preload reloads the groups, too.
  await page.clock.runFor(4500);
  // One request from the start and one from the preload. Both must be in before the menu is used,
  // or the third could not be put down to it.
  await expect.poll(async () => (await shop.sent('GrupoSeccion')).length).toBe(2);

  const content = page.locator('page-home-categories .inner-scroll');
  const scrollTop = () => content.evaluate(({ scrollTop }) => scrollTop);
  await content.evaluate((element) => element.scrollTo(0, 300));
  // Makes sure that the list did scroll, as a position of 0 later would otherwise mean nothing.
  expect(await scrollTop()).toBe(300);
  await tap(front(page).getByRole('button', { name: 'Menú' }));
  await tap(page.locator('app-side-menu').getByText('Inicio'));
  await expect.poll(scrollTop).toBe(0);
  await expect.poll(async () => (await shop.sent('GrupoSeccion')).length).toBe(3);
});

test('a favourite stays with an empty heart until the next visit', async ({ page, shop }) => {
  await shop.signIn();
  await page.goto('/');
  const panel = await openTab(page, 'Favoritos');
  const first = panel.locator('app-product-tile').first();
  const name = await first.locator('.name').innerText();
  await tapTwice(page, first.getByRole('button', { name: 'Remover de lista' }), () =>
    expect(first.getByRole('button', { name: 'Agregar a lista' })).toBeVisible(),
  );
  // The second tap does not ask for a list to put it back into.
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await expect(first).toContainText(name);

  await openTab(page, 'Categorías');
  await openTab(page, 'Favoritos');
  // The locator now finds whichever product comes first after the reload; the removed one is
  // searched for by its name.
  await expect(first).toBeVisible();
  await expect(panel.getByText(name)).toHaveCount(0);
});

test('a customer who puts a favourite into the cart comes back to the same place in the list', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  // To have more than a page of them.
  await page.route('**/API/ConsultaFavoritos?*', async (route) => {
    // Keeps the query, page number included, and fetches another resource in place of the
    // favourites.
    const url = route.request().url().replace('ConsultaFavoritos', 'ConsultaDeTodoUnPoco');
    await route.fulfill({ response: await route.fetch({ url }) });
  });
  await page.goto('/');
  const panel = await openTab(page, 'Favoritos');
  // Scrolls when given a position and returns where the list then stands; without one it only
  // reads. The browser stops at the end of the content, so 9000 comes back only once enough
  // products have loaded.
  const scroll = (top?: number) =>
    panel.locator('.inner-scroll').evaluate((content, top) => {
      if (top) content.scrollTo(0, top);
      return content.scrollTop;
    }, top);
  // Ten more products come with each step.
  await expect.poll(() => scroll(9000), { intervals: [100], timeout: 30_000 }).toBe(9000);
  await tapProductInView(page);
  // The home reads them again when the cart changes.
  const reloaded = page.waitForResponse(/ConsultaFavoritos.*pagina=2/);
  await press(front(page), 'Agregar al carrito');
  // The list must have been read again up to its second page, for that reload is what could lose
  // the place.
  await reloaded;
  await pressBack(page);
  await expect(home(page)).toBeVisible();
  // A precision of -1 allows a difference of less than 5 pixels: 8996 passes, 8994 does not.
  expect(await scroll()).toBeCloseTo(9000, -1);
});
