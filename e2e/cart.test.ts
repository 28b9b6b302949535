/*
 * Works on the cart screen as a customer does, and checks the outcome on the screen and in places
 * also in the requests that the shop received. Every test signs in before `openCart`, which loads
 * the app and waits for real content. `lines` and `saved` look their list up anew at each use, so
 * they follow it while products move, but a plain `count()` or `all()` on them does not wait for
 * anything.
 */
import type { Page } from '@playwright/test';
import { amountIn, button, front, home, idle, press, pressBack, tap, tapTwice } from './app';
import { expect, test } from './shop';

const LENTILS = 'Lentejas La Yunta 5 kg';
const COFFEE = 'Café molido Altura Brava 250 g';

const cartButton = (page: Page) => home(page).getByRole('button', { name: 'Carrito' });
const lines = (page: Page) =>
  front(page).getByRole('list', { name: 'Productos del carrito' }).getByRole('listitem');
const saved = (page: Page) =>
  front(page).getByRole('list', { name: 'Productos guardados' }).getByRole('listitem');

async function openCart(page: Page) {
  await page.goto('/');
  await tap(cartButton(page));
  // Placeholders carry the class skeleton. The first other child of the screen's body means that
  // the cart has loaded.
  await expect(front(page).locator('.screen-body > :not(.skeleton)').first()).toBeVisible();
}

test('quick taps end with the same quantities on the screen, on the badge and at the shop', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await openCart(page);
  const lentils = lines(page).filter({ hasText: LENTILS });
  // Four clicks without a pause, then one step down: 1 + 4 - 1 gives the 4 expected below.
  await lentils.getByRole('button', { name: 'Más', exact: true }).click({ clickCount: 4 });
  await press(lentils, 'Menos');
  await expect(lentils.locator('output')).toHaveText('4');
  // `all()` does not wait, but the quantity just checked shows that the lines are there. A missing
  // line would count as 0.
  const [first = 0, second = 0] = await Promise.all(
    (await lines(page).locator('strong').all()).map(amountIn),
  );
  expect(await amountIn(front(page).locator('.total dd'))).toBe(first + second);

  await pressBack(page);
  await expect(home(page).locator('.units')).toHaveText('6');
  // Only the changed line: another phone may have changed the other one.
  await expect.poll(() => shop.requests('ModificaDetOC')).toHaveLength(1);
  // Comes after the wait for the request, because a reload could cut off a change that is still to
  // be sent. The badge then has to be built from what was kept, not from the page's memory.
  await page.reload();
  await expect(home(page).locator('.units')).toHaveText('6');
});

test('a line is saved for later and taken back, and another one deleted', async ({ page, shop }) => {
  await shop.signIn();
  await openCart(page);
  await press(lines(page).filter({ hasText: COFFEE }), 'Guardar producto para luego');
  // As in every question, what accepts is on the right.
  await expect(page.locator('ion-alert button')).toHaveText(['Cancelar', 'Aceptar']);
  // Equal tops mean that the buttons stand side by side. Together with the order of their texts,
  // this puts "Aceptar" on the right.
  const tops = await page
    .locator('ion-alert button')
    .evaluateAll((all) => all.map((one) => one.getBoundingClientRect().top));
  expect(tops[0]).toBe(tops[1]);
  await press(page, 'Aceptar');
  await expect(saved(page).first()).toContainText(COFFEE);
  // Until the line has gone too, the cart takes no other press.
  await expect(page.getByText('Producto guardado', { exact: true })).toBeVisible();

  await press(lines(page).filter({ hasText: LENTILS }), 'Borrar producto del carrito');
  await press(page, 'Aceptar');
  await expect(page.getByText('El carrito se encuentra vacío.')).toBeVisible();
  await expect(page.getByText('Producto eliminado', { exact: true })).toBeVisible();

  await press(saved(page).first(), 'Agregar al carrito');
  // An array has to match the whole list, so this also proves that the deleted lentils did not
  // come back.
  await expect(lines(page)).toHaveText([new RegExp(COFFEE)]);
  await expect(saved(page).filter({ hasText: COFFEE })).toHaveCount(0);
});

test('a double tap removes one saved product, not also the next one', async ({ page, shop }) => {
  // The whole cart is in view. Otherwise it would scroll when it gets shorter, and the second tap hit no product.
  await page.setViewportSize({ width: 390, height: 1600 });
  await shop.signIn();
  await openCart(page);
  // Makes the count on the next line reliable, and ensures that there is a second product which a
  // stray tap could remove.
  await expect(saved(page).nth(1)).toBeVisible();
  const count = await saved(page).count();
  await tapTwice(page, button(saved(page).first(), 'Quitar de los productos guardados'), async () => {
    await expect(saved(page)).toHaveCount(count - 1);
    await idle(page);
  });
  // Checked again after both taps. A second removal would leave count - 2.
  await expect(saved(page)).toHaveCount(count - 1);
});

test("a new customer's first products come from a product's screen and from the banner", async ({
  page,
  shop,
}) => {
  await shop.signIn('nueva@quobi.test', 'Nueva123');
  await openCart(page);
  await tap(front(page).locator('.offer img'));
  await press(front(page), 'Agregar al carrito');
  await expect(page.getByText('Producto agregado al carrito')).toBeVisible();

  await pressBack(page);
  await expect(lines(page)).toHaveCount(1);
  // The offer is limited to one unit for each customer.
  await press(front(page), 'AGREGAR');
  await expect(page.getByText('Ya compraste la cantidad máxima permitida para este producto')).toBeVisible();
  // Two presses, one request: the refused product must not cause another AgregaOC.
  expect(await shop.requests('AgregaOC')).toHaveLength(1);
});

test('the question whether to buy only the available products closes by itself, and their reservation ends', async ({
  page,
  shop,
}) => {
  // Has to happen before the app loads. Timers that the app had set on the real clock would not
  // follow `fastForward`.
  await page.clock.install();
  await shop.signIn();
  await openCart(page);
  await shop.steer({ resource: 'ReservaArticulo', answer: [{ estado: 1, mensaje: '' }] });
  await press(front(page), 'Comprar');
  const question = page.getByText('¿Deseas continuar tu compra con los artículos disponibles?');
  await expect(question).toBeVisible();
  // Earlier steps may have released something already, so the test looks for one release more than
  // this number.
  const releases = (await shop.requests('LiberaArticulo')).length;

  // Its time runs only once it has finished appearing.
  await expect(async () => {
    // A jump made while the question is still appearing has no effect on it. Each try therefore
    // jumps another 20 seconds, and then gives the question 1.5 seconds to go.
    await page.clock.fastForward(20_000);
    await expect(question).toBeHidden({ timeout: 1500 });
  }).toPass({ timeout: 10_000 });
  await expect.poll(() => shop.requests('LiberaArticulo')).toHaveLength(releases + 1);
  await expect(lines(page)).toHaveCount(2);
});
