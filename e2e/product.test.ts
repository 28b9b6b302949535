/*
 * Exercises the product page in a browser against a test shop whose answers can be steered: late,
 * failing or replaced. Most tests go through `open`, which puts one product on the home, taps it
 * and hands back the front page for further steps. Steering has to come before the action that
 * sends the request, and the requests counted by the shop show what the app really asked for.
 * Locators are looked up anew at each use, so a heading's text is read into a variable when a
 * later step must compare with it.
 */
import { devices, type Page } from '@playwright/test';
import { installPhone } from '../src/testing/phone';
import {
  button,
  comeBackInTheMorning,
  front,
  home,
  press,
  pressBack,
  retry,
  swipe,
  tap,
  tapTwice,
} from './app';
import { BARS } from './handset';
import { expect, Shop, test } from './shop';

/** The shop may write a code without the zeros in front. */
const reference = (code: string) => new RegExp(`#Ref. 0*${Number(code)}`);

/** Opens a product from the home, which is made to show it first. */
async function open(page: Page, shop: Shop, code: string) {
  const query = { id_usuario: '', token: '', pagina: '', registros: '', categoria: '', tipo: '' };
  const params = { ...query, articulo: code, id_busqueda: '' };
  // The record comes from the shop itself, so the home gets a complete product, and its
  // description then names the button to tap. An answer steered for this resource beforehand is
  // therefore met here first.
  const answer = await (await page.request.get('/API/ConsultaArticuloswebv2', { params })).json();
  // Guests and customers get their suggestions from different lists.
  for (const resource of ['ConsultaDeTodoUnPoco', 'ConsultaDeTodoUnPocoMI']) {
    await shop.steer({ resource, answer });
  }
  await page.goto('/');
  await tap(page.getByRole('button', { name: answer[0].descripcion }).first());
  // Waits for the asked code, so a caller does not start on another page. For 0100035 the pattern
  // accepts both "#Ref. 0100035" and "#Ref. 100035".
  await expect(front(page).getByText(reference(code))).toBeAttached();
  return front(page);
}

const TABLET = '0100035';
const PHONE = '0100007';
/** Comes in three colours, each in M and L. */
const SHIRT = '1400043';

test('a guest goes from product to product, and back to where they were', async ({ page, shop }) => {
  const screen = await open(page, shop, TABLET);
  const name = screen.getByRole('heading', { level: 1 });
  const first = await name.innerText();

  const related = screen.locator('app-titled-card', { hasText: 'ARTÍCULOS RELACIONADOS' });
  // A tile with several colours is needed, as the next product must offer a colour to choose.
  const tile = related.locator('app-product-tile', { hasText: '3 colores' }).first();
  await tile.scrollIntoViewIfNeeded();
  // Measured after scrolling and before the tap, as this is the place to which closing the next
  // product must lead back.
  const { y = 0 } = (await tile.boundingBox()) ?? {};
  await tap(tile.locator('.face'));
  await expect(name).not.toHaveText(first);
  // The tile was further down the page, so a heading in view proves that the new product starts at
  // its top.
  await expect(name).toBeInViewport();

  await tap(screen.getByRole('button', { name: 'azul', exact: true }));
  await expect(name).toHaveText(/color azul/);

  // One press leads from the blue variant straight to the first product: choosing a colour adds no
  // step to go back through.
  await tap(screen.getByRole('button', { name: 'Cerrar' }));
  await expect(name).toHaveText(first);
  // With -1 digits, `toBeCloseTo` allows a difference of less than 5 pixels. It is polled because
  // the scroll position may be restored a moment after the name.
  await expect.poll(async () => (await tile.boundingBox())?.y).toBeCloseTo(y, -1);

  await tap(screen.getByRole('button', { name: 'Cerrar' }));
  await expect(page.locator('page-product-detail')).toHaveCount(0);
  await expect(home(page)).toBeVisible();
});

test('a guest looks closely at the pictures of a product, and at those that the shop names after the tap', async ({
  page,
  shop,
}) => {
  // Holds the answer back for 1.5 seconds, so that the tap on the gallery can come before it. The
  // steps in the viewer then wait for the second picture to arrive.
  await shop.steer({ resource: 'ConsultaIVG', delayMs: 1500 });
  await page.goto('/');
  await tap(page.locator('page-home-flex app-product-tile img').first());
  const product = front(page).locator('product-gallery');
  await tap(product.locator('img.loaded').first());

  const viewer = page.locator('page-product-viewer');
  // `nth` counts from zero, so this is the picture that the button "Imagen 2" brings into view.
  const picture = viewer.locator('.pictures img').nth(1);
  const width = async () => (await picture.boundingBox())?.width;
  await tap(viewer.getByRole('button', { name: 'Imagen 2' }));
  await expect(picture).toBeInViewport({ ratio: 1 });
  await tap(viewer.getByRole('button', { name: 'Acercar' }));
  await expect.poll(width).toBe(3 * 390);
  await tap(viewer.getByRole('button', { name: 'Alejar' }));
  await expect.poll(width).toBe(390);

  // A magnified one follows the finger up to its corner, from where a swipe leads on.
  await tap(viewer.getByRole('button', { name: 'Acercar' }));
  await expect.poll(width).toBe(3 * 390);
  // Each drag goes 300 pixels to the right and `down` pixels down, which pulls the picture's left
  // and upper parts into view.
  const drag = (down: number) => swipe(page, { x: 60, y: 200 }, { x: 360, y: 200 + down });
  await drag(400);
  await drag(400);
  // However far the finger went, the picture stops with its left edge at 0 and its top just below
  // the upper bar, and no gap opens beside it.
  await expect.poll(async () => await picture.boundingBox()).toMatchObject({ x: 0, y: BARS.top });
  // The left edge is already reached, so the same movement to the right now turns to the picture
  // before.
  await drag(0);
  await expect(button(viewer, 'Imagen 1')).toHaveAttribute('aria-current', 'true');

  await pressBack(page);
  await expect(viewer).toHaveCount(0);
  await expect(product).toBeVisible();
});

test('a second press on the cross leaves the list open from which the product was opened', async ({
  page,
}) => {
  await page.goto('/');
  await tap(page.locator('page-home-flex app-product-tile .menu').first());
  await tap(page.getByRole('button', { name: 'Productos similares' }));
  await tap(page.locator('page-product-listing .face').first());
  // Both clicks go to the same spot, and the first already closes the product. The list must
  // survive the second, which falls on whatever lies there by then.
  await page.locator('page-product-detail').getByRole('button', { name: 'Cerrar' }).dblclick();
  await expect(page.locator('page-product-detail')).toHaveCount(0);
  await expect(page.locator('page-product-listing app-product-tile').first()).toBeVisible();
});

test('a double tap on a related product does not also open its pictures, and one on its cross closes no other product', async ({
  page,
  shop,
}) => {
  const screen = await open(page, shop, TABLET);
  const name = screen.getByRole('heading', { level: 1 });
  const first = await name.innerText();
  const tile = screen.locator('product-carousel-card app-product-tile .face').first();
  const cross = button(screen, 'Cerrar');

  // Seen before, the next product shows its picture at once, right under the finger.
  await tap(tile);
  await expect(name).not.toHaveText(first);
  await expect(screen.locator('product-gallery img.loaded').first()).toBeVisible();
  await tap(cross);
  await expect(name).toHaveText(first);
  // The one beside it then lies under the cross.
  await tile.evaluate((element) => element.scrollIntoView());
  // The name is checked again after both taps, since a second tap that got through would show up
  // only then, as an open viewer or another product.
  await tapTwice(page, tile, () => expect(name).not.toHaveText(first));
  await expect(page.locator('page-product-viewer')).toHaveCount(0);
  await expect(name).not.toHaveText(first);

  // If the second tap counted too, it would close the first product as well, and no heading would
  // be left to carry its name.
  await tapTwice(page, cross, () => expect(name).toHaveText(first));
  await expect(name).toHaveText(first);
});

test('a second tap on an answer opens no product below the question', async ({ page }) => {
  await page.goto('/');
  // The question will lie over the name of the product above this one.
  const tile = home(page).locator('app-tile-grid').first().locator('app-product-tile').nth(4);
  // Aligns the tile with the lower edge of the screen, which decides what the question will cover.
  await tile.evaluate((element) => element.scrollIntoView({ block: 'end' }));
  await tap(tile.locator('.menu'));
  await press(page, 'Guardar para luego');
  // Waits until the question has stopped sliding, so that the double tap meets the button at its
  // final place.
  await expect(page.locator('ion-alert:not(.sliding)')).toBeVisible();
  await tapTwice(page, button(page, 'Cancelar'), () => expect(page.locator('ion-alert')).toHaveCount(0));
  await expect(page.locator('page-product-detail')).toHaveCount(0);
});

test.describe('on an iPhone', () => {
  test.use({ userAgent: devices['iPhone 15'].userAgent });

  test('Facebook gets the link of a product, in a sheet whose keyboard leaves the page alone', async ({
    page,
  }) => {
    // The script runs before the page's own, so the app finds these plugins from its start. Each
    // entry gives a method's answer, and the calls are recorded in `window.phone`.
    await page.addInitScript(installPhone, {
      App: {},
      Clipboard: { write: null },
      Keyboard: { setResizeMode: null },
      Share: { canShare: { value: true }, share: {} },
    });
    await page.goto('/');
    await tap(page.locator('page-home-flex app-product-tile .menu').first());
    await press(page, /compartir/i);
    await press(page, /facebook/i);
    // Only the last three calls count, in their order: resizing is switched off before the sheet
    // opens and set back to native after it. Polling is needed as the last call follows the
    // sharing.
    const calls = () => page.evaluate(() => window.phone?.calls.slice(-3).map(({ options }) => options));
    await expect
      .poll(calls)
      .toEqual([
        { mode: 'none' },
        { url: expect.stringMatching(/^https?:/), dialogTitle: 'Seleccione' },
        { mode: 'native' },
      ]);
  });
});

test('a new size keeps the chosen colour, and a new colour keeps the chosen size', async ({ page, shop }) => {
  const screen = await open(page, shop, SHIRT);
  const name = screen.getByRole('heading', { level: 1 });
  await expect(name).toHaveText(/, color azul, talla M$/);
  // Each step builds on the one before. From blue in M, L gives blue L, green gives green L, M
  // gives green M, and blue leads back to the start, so both kinds of change are tried from more
  // than one state.
  for (const [value, chosen] of [
    ['L', 'color azul, talla L'],
    ['verde', 'color verde, talla L'],
    ['M', 'color verde, talla M'],
    ['azul', 'color azul, talla M'],
  ] as const) {
    await press(screen, value);
    await expect(name).toContainText(chosen);
  }
});

test('a product that lay open over night has the price and stock of today, and the chosen quantity', async ({
  page,
  shop,
}) => {
  const yesterday = {
    articulo: TABLET,
    descripcion: 'Tableta',
    precio: 1000,
    preciosd: 1000,
    udsdisponibles: 0,
  };
  // The answer is good for two requests, of which `open` makes the first itself to fill the home.
  // Later requests get the shop's real record, which plays the part of today's data.
  await shop.steer({ resource: 'ConsultaArticuloswebv2', times: 2, answer: [yesterday] });
  const screen = await open(page, shop, TABLET);
  const price = screen.locator('product-summary app-price');
  const soldOut = screen.getByText('Este producto no está disponible.');
  // Raises the quantity from 1 to 2, a value that a page built anew would lose.
  await press(screen, 'Más');
  await expect(price).toHaveText('₡1,000');
  await expect(soldOut).toBeVisible();

  await comeBackInTheMorning(page);
  await expect(soldOut).toHaveCount(0);
  // Three digits before the comma are required, as in ₡123,400, so yesterday's ₡1,000 cannot pass
  // for the new price.
  await expect(price).toHaveText(/₡\d\d\d,\d00/);
  await expect(screen.getByLabel('Cantidad')).toHaveValue('2');
});

test('a late answer changes no other product', async ({ page, shop }) => {
  const screen = await open(page, shop, TABLET);
  const related = screen.locator('product-carousel-card app-product-tile .face').first();
  await expect(related).toBeVisible();
  // Steered only after the first product has loaded, so the delays hit the related one, whose
  // answers are still under way when it is closed.
  await shop.steer({ resource: 'ConsultaDetalleAtributos', delayMs: 1500 });
  await shop.steer({ resource: 'ConsultaIVG', delayMs: 1500 });
  await tap(related);
  await expect(screen.getByText(reference(TABLET))).toHaveCount(0);
  const shown = await screen.getByText('#Ref. ').innerText();
  // Puts back the zeros that the shop may leave out, because picture addresses are searched for
  // the full code: "100007" becomes "0100007".
  const code = shown.replace('#Ref. ', '').padStart(TABLET.length, '0');
  await tap(screen.getByRole('button', { name: 'Cerrar' }));

  // Outlasts the delay of 1.5 seconds. Without the wait, the checks below would pass before a late
  // answer could do harm.
  await page.waitForTimeout(2000);
  await expect(screen.getByText(`74410${TABLET}`)).toBeAttached();
  await expect(screen.locator(`product-gallery img[src*="${code}"]`)).toHaveCount(0);
  await expect(screen.locator(`product-gallery img[src*="${TABLET}"]`).first()).toBeVisible();
});

test('what cannot be loaded can be retried', async ({ page, shop }) => {
  await shop.steer({ resource: 'ConsultaDetalleAtributos', fail: 500 });
  const screen = await open(page, shop, PHONE);
  await tap(retry(screen));
  await expect(screen.getByText(`74410${PHONE}`)).toBeAttached();
  await expect(screen.getByText('¿Tienes conexión de internet?')).toHaveCount(0);
  // Only the part that failed is asked for again. The pictures had come the first time, so their
  // request must not be repeated.
  expect(await shop.requests('ConsultaIVG')).toHaveLength(1);
});

test('what a slow line brings late still shows, and nothing is bought before the colours have come', async ({
  page,
  shop,
}) => {
  await shop.steer({ resource: 'ConsultaDetalleAtributos', delayMs: 12_000 });
  await shop.steer({ resource: 'CriteriosAgrupa', delayMs: 15_000 });
  const screen = await open(page, shop, PHONE);
  const add = screen.getByRole('button', { name: 'Agregar al carrito' });
  // The related products may take up to 14 seconds, as the first answer needs 12. They must be
  // there before the next check, which would pass at once on a page that is still empty.
  await expect(screen.getByText('ARTÍCULOS RELACIONADOS')).toBeVisible({ timeout: 14_000 });
  await expect(add).toHaveCount(0);
  await expect(screen.getByText(`74410${PHONE}`)).toBeVisible();
  // The button comes with the colours, about three seconds after the rest.
  await expect(add).toBeEnabled();
  await expect(screen.getByText('¿Tienes conexión de internet?')).toHaveCount(0);
});

test('a guest who wants to buy is asked to sign in', async ({ page, shop }) => {
  const screen = await open(page, shop, PHONE);
  await tap(screen.getByRole('button', { name: 'Agregar al carrito' }));
  await expect(page.getByText('Para agregar productos a tu carrito debes crear una cuenta.')).toBeVisible();
  // The product page below has a "Cerrar" too, so the last one in the document is taken, which
  // belongs to the message.
  await tap(page.getByRole('button', { name: 'Cerrar' }).last());
  // The search service is told of the wish to buy even though the guest was turned away, and just
  // once.
  expect(await shop.requests('/web/api/search/v1/click')).toHaveLength(1);
});

test('a held Enter adds a product only once', async ({ page, shop }) => {
  await shop.signIn();
  const add = button(await open(page, shop, PHONE), 'Agregar al carrito');
  await expect(add).toBeEnabled();
  await add.focus();
  // Pressing a key again without releasing it gives the repeated events of a held key. Thirty
  // rounds of 50 ms hold it for at least 1.5 seconds, time enough for a second request to slip in.
  for (let time = 0; time < 30; time++) {
    await page.keyboard.down('Enter');
    await page.waitForTimeout(50);
  }
  await page.keyboard.up('Enter');
  await expect(page.getByText('Producto agregado al carrito')).toBeVisible();
  expect(await shop.requests('AgregaDetOC')).toHaveLength(1);
});

test('each tap into the quantity lets the customer type it anew', async ({ page, shop }) => {
  const quantity = (await open(page, shop, PHONE)).getByLabel('Cantidad');
  // Two rounds are needed, as a field may select its content only on the first focus. If the old
  // digit stayed, the second round would end with 35 or 53 instead of 5.
  for (const units of ['3', '5']) {
    await tap(quantity);
    await page.keyboard.type(units);
    await expect(quantity).toHaveValue(units);
  }
});

test('a customer sees the plans of the lenders, and puts the product on a list', async ({ page, shop }) => {
  await shop.signIn();
  const screen = await open(page, shop, PHONE);
  await expect(screen.getByText(/PAGO EN CUOTAS HASTA \d+ MESES CON:/)).toBeVisible();
  await tap(screen.getByRole('button', { name: 'Ver opciones disponibles' }));
  await expect(page.getByText('3 meses').first()).toBeVisible();
  // `exact` also makes the case count, which tells this button from the product's own "Cerrar".
  await tap(page.getByRole('button', { name: 'CERRAR', exact: true }));

  await tap(screen.locator('product-summary').getByRole('button', { name: 'Agregar a lista' }));
  await tap(page.getByRole('button', { name: 'OK' }));
  await expect(screen.getByRole('button', { name: 'Remover de lista' }).first()).toBeVisible();
});

test('a product downloads no pictures of the products far along its carousels', async ({ page, shop }) => {
  const screen = await open(page, shop, TABLET);
  const pictures = screen.locator('product-carousel-card app-product-tile .photo');
  // The 21st tile has to exist first, or a low number of loaded pictures would prove nothing.
  await expect(pictures.nth(20)).toBeAttached();
  await page.waitForTimeout(1000);
  // `and` keeps the photos that also carry the class `loaded`, so tiles without a picture are not
  // counted.
  expect(await pictures.and(screen.locator('.loaded')).count()).toBeLessThan(10);
});

test('a carousel stays under the finger when a picture loads', async ({ page, shop }) => {
  const screen = await open(page, shop, TABLET);
  const carousel = screen.locator('product-carousel-card .swiper-initialized').first();
  const tile = carousel.locator('app-product-tile').nth(1);
  await carousel.evaluate((frame) => frame.scrollIntoView({ block: 'center' }));
  await tile.hover();
  const { x = 0, y = 0 } = (await tile.boundingBox()) ?? {};

  await page.mouse.move(x + 100, y + 100);
  await page.mouse.down();
  // The mouse moves 70 pixels to the left in ten steps, like a real drag. The check asks for just
  // over 40, which leaves room for the distance that a carousel may swallow before it follows.
  await page.mouse.move(x + 30, y + 100, { steps: 10 });
  const dragged = (await tile.boundingBox())?.x;
  expect(dragged).toBeLessThan(x - 40);

  // The event is sent while the mouse button is still down. A carousel that measured itself anew
  // would jump now, so the position must stay exactly the same.
  await tile.locator('img').first().dispatchEvent('load');
  expect((await tile.boundingBox())?.x).toBe(dragged);
});

test('a video plays in a page of the local shop', async ({ page, shop }) => {
  const screen = await open(page, shop, PHONE);
  // Listening starts before the tap, as a page that opens at once would otherwise be missed.
  const opening = page.context().waitForEvent('page');
  await tap(screen.getByRole('button', { name: 'Ver el video 1' }));
  const player = await opening;
  await expect(player.locator('p')).toHaveText(await screen.getByRole('heading', { level: 1 }).innerText());
});

test('a colour stays under the finger when it has fewer or more videos than the one before', async ({
  page,
  shop,
}) => {
  const screen = await open(page, shop, PHONE);
  await expect(screen.locator('product-carousel-card .face').last()).toBeAttached();
  // Not every change meets Chromium's own scroll anchoring.
  for (const name of ['azul', 'negro', 'verde', 'azul']) {
    const colour = screen.getByRole('button', { name, exact: true });
    await colour.evaluate((button) => button.scrollIntoView({ block: 'center' }));
    // Lets scrolling and layout settle before the measurement. The longer wait after the tap gives
    // the videos time to change the height of the page.
    await page.waitForTimeout(500);
    const { y = 0 } = (await colour.boundingBox()) ?? {};
    await tap(colour);
    await page.waitForTimeout(1000);
    // Less than 5 pixels of movement are allowed.
    expect((await colour.boundingBox())?.y).toBeCloseTo(y, -1);
  }
});
