/*
 * Buys in the checkout that keeps delivery, payment and confirmation on one screen, as a customer
 * whose usual choices are already filled in. `startPurchase` signs in and presses "Comprar";
 * `openCheckout` also waits until the confirmation shows the saved card and the app is idle. From
 * there a test changes a choice or pays at once through `process`, whose result is compared with
 * the charges and orders that the shop recorded. A slow or failing answer that has to affect the
 * loading must be steered before these helpers run.
 */
import type { Page } from '@playwright/test';
import { button, front, home, idle, press, pressBack, swipe, tap } from './app';
import {
  applyCode,
  expectPlaced,
  openCart,
  passBankPage,
  passBankPages,
  pay,
  shownTotal,
  typeCard,
} from './checkout';
import { BARS } from './handset';
import { expect, Shop, test } from './shop';

const step = (page: Page, id: string) => front(page).locator(`#${id}`);

async function startPurchase(page: Page, shop: Shop) {
  await shop.signIn('rapida@quobi.test', 'Rapida12');
  await openCart(page);
  await press(front(page), 'Comprar');
}

async function openCheckout(page: Page, shop: Shop) {
  await startPurchase(page, shop);
  await expect(step(page, 'confirmacion').getByText('XXXX-XXXX-XXXX-1111')).toBeVisible();
  await idle(page);
}

/**
 * Ends with the option checked and its step still open. The caller goes on from there, with
 * "Confirmar" or "Anterior".
 */
async function choose(page: Page, edit: 'Editar pago' | 'Editar entrega', name: string) {
  await press(front(page), edit);
  await front(page).getByRole('radio', { name }).check();
}

/** Resolves to the total that the screen showed. */
async function process(page: Page) {
  // Read first, because the total is gone from the screen once the order has been processed.
  const shown = await shownTotal(page);
  await pay(page);
  return shown;
}

test('the usual choices need only "Procesar", and the cart is empty afterwards', async ({ page, shop }) => {
  await openCheckout(page, shop);
  const shown = await process(page);
  await expectPlaced(page);
  expect(await shop.keptCharges()).toMatchObject([{ amount: shown }]);
  // Nothing was chosen in this test, so these are the card and the address that the customer had
  // before.
  expect(await shop.placings()).toMatchObject([
    { metodopago: 'tarjeta', id_tarjeta: '611', id_direccion: '511' },
  ]);

  await press(page, 'Cerrar');
  await press(home(page), 'Carrito');
  await expect(page.getByText('El carrito se encuentra vacío.')).toBeVisible();
});

test('a lender that is slow joins the ways to pay at their end, and moves no button', async ({
  page,
  shop,
}) => {
  // At this height, the lenders' options lie below the visible part of the list.
  await page.setViewportSize({ width: 390, height: 680 });
  // Steered before the checkout opens, or the lenders might have answered already. The delay lets
  // the list open without them.
  await shop.steer({ resource: 'ConsultaCuotasDetXArt', delayMs: 5000, times: 9 });
  await openCheckout(page, shop);
  await press(front(page), 'Editar pago');
  const confirm = button(front(page), 'Confirmar');
  // Without a box the place is NaN. The comparison at the end then fails, as NaN is not less than
  // 1.
  const place = async () => (await confirm.boundingBox())?.y ?? NaN;
  // The list still opens.
  await confirm.click({ trial: true });
  const before = await place();
  await swipe(page, { x: 195, y: 500 }, { x: 195, y: 250 });
  // Waits for the late lenders, and proves that they stand at the end of the list.
  await expect(front(page).getByRole('radio').last()).toHaveAccessibleName(/EN CUOTAS/);
  // Less than one pixel allows for rounding, but not for a button pushed down by new options.
  expect(Math.abs((await place()) - before)).toBeLessThan(1);
});

test('a tap on the home bar, below "Confirmar", chooses none of the ways to pay that lie behind the bar', async ({
  page,
  shop,
}) => {
  await page.setViewportSize({ width: 390, height: 600 });
  await openCheckout(page, shop);
  await press(front(page), 'Editar pago');
  await expect(front(page).getByRole('radio').first()).toBeChecked();
  // The list still opens.
  await button(front(page), 'Confirmar').click({ trial: true });
  // Taps a bare point, whatever lies there, where a locator would aim at an element. It is the
  // middle of the bar: one 34 high would give 600 - 17 = 583.
  await page.touchscreen.tap(195, 600 - BARS.bottom / 2);
  await swipe(page, { x: 195, y: 400 }, { x: 195, y: 100 });
  await press(front(page), 'Confirmar');
  await expect(button(front(page), /Confirmación/)).toBeInViewport();
  // The card from the start is still the chosen one, so neither the tap nor the swipe has picked
  // another.
  await expect(step(page, 'confirmacion').getByText('XXXX-XXXX-XXXX-1111')).toBeVisible();
});

test('cash is refused for a delivery that takes none, and pays a later date at another address', async ({
  page,
  shop,
}) => {
  await openCheckout(page, shop);
  await choose(page, 'Editar pago', 'Efectivo');
  // Leaves the payment step backwards, without confirming the cash. The order of the steps is
  // address, delivery, payment, confirmation.
  await press(front(page), 'Anterior');
  await expect(button(front(page), /Tipo de entrega/)).toBeFocused();
  await front(page).getByRole('radio', { name: 'Lo más rápido' }).check();
  await press(front(page), 'Confirmar');
  // The clash between cash and this delivery is reported here, not when either of them is chosen.
  await press(front(page), 'Procesar');
  await expect(page.getByText('El metodo de pago seleccionado no es válido')).toBeVisible();

  await press(front(page), 'Anterior');
  await front(page).getByLabel('Seleccionar Fecha').selectOption({ index: 2 });
  await press(front(page), 'Anterior');
  await press(front(page), 'UTILIZAR OTRA DIRECCIÓN');
  await tap(front(page).getByRole('button', { name: 'Oficina' }));
  await press(front(page), 'Aceptar');
  // Other requests for deliveries may have come before, so the test looks for one with the new
  // address. Going on earlier could confirm a delivery that was offered for the old one.
  await expect
    .poll(() => shop.requests('ConsultaFletesV3'))
    .toContainEqual(expect.objectContaining({ fields: expect.objectContaining({ id_direccion: '512' }) }));
  // The request has been sent, but its answer must also be on the screen before the delivery is
  // confirmed.
  await idle(page);
  await press(front(page), 'Confirmar');
  const shown = await process(page);
  await expect(page.getByText('en efectivo contra entrega')).toBeVisible();
  expect(await shop.placings()).toMatchObject([
    { metodopago: 'efectivo', id_flete: '7', id_direccion: '512', total: String(shown) },
  ]);
});

test('a customer who runs out of time is told that nothing was paid, and can buy the same cart again', async ({
  page,
  shop,
}) => {
  await openCheckout(page, shop);
  // Expires what "Comprar" has just reserved, while the screen still looks ready to pay.
  await shop.steer({ expireReservations: true });
  await pay(page);
  await expect(page.getByText('El pago no se pudo efectuar')).toBeVisible();
  // The cart is in front again, and buying from it starts a new attempt. `openCheckout` would sign
  // in and load the app anew, so its waits are repeated here.
  await press(front(page), 'Comprar');
  await expect(step(page, 'confirmacion').getByText('XXXX-XXXX-XXXX-1111')).toBeVisible();
  await idle(page);
  const shown = await process(page);
  await expectPlaced(page);
  // One charge in all: the first attempt must have left none.
  expect(await shop.keptCharges()).toMatchObject([{ amount: shown }]);
});

test('a new card passes its bank’s challenge and is saved, without its secrets', async ({ page, shop }) => {
  const NUMBER = '4000000000001091';
  // Gathers the console's messages and the addresses of requests. Listening starts before the app
  // loads, so that its first ones are included; the bodies of requests are not.
  const traces: string[] = [];
  page.on('console', (message) => traces.push(message.text()));
  page.on('request', (request) => traces.push(request.url()));
  await openCheckout(page, shop);
  await press(front(page), 'Editar pago');
  await press(front(page), 'AGREGAR TARJETA');
  const editor = page.locator('page-edit-payment-option');
  await typeCard(page, NUMBER);
  // The switch that asks for the card to be saved. The request checked at the end depends on it.
  await tap(editor.getByRole('switch'));
  await press(editor, 'ACEPTAR');
  await expect(front(page).getByRole('radio', { name: 'XXXX-XXXX-XXXX-1091' })).toBeChecked();
  await press(front(page), 'Confirmar');

  const shown = await process(page);
  await passBankPage(page);
  await expectPlaced(page);
  expect(await shop.keptCharges()).toMatchObject([{ amount: shown }]);
  // The card is saved beside the order, which does not wait for it.
  await expect
    .poll(async () =>
      (await shop.sent('AgregarTarjetaV2')).filter(({ numerotarjeta }) => numerotarjeta === '1091'),
    )
    .toMatchObject([{ codigocvv: '', tokenTarjeta: expect.stringMatching(/./) }]);
  // Joined into one text, so a single search covers everything gathered from the start to the
  // placed order.
  expect(traces.join()).not.toContain(NUMBER);
});

test('a pickup needs its branch, which goes onto the order', async ({ page, shop }) => {
  await openCheckout(page, shop);
  await choose(page, 'Editar entrega', 'Retiro en sucursal');
  await press(page.locator('page-payment-message'), 'Cerrar');
  // Confirms without a branch on purpose, to see the refusal.
  await press(front(page), 'Confirmar');
  await expect(page.getByText('Seleccione una sucursal de correos de Costa Rica.')).toBeVisible();
  // The locator may match just one element here, so the province is the only field marked as
  // wrong.
  await expect(front(page).locator('[aria-invalid=true]')).toHaveText(/PROVINCIA/);

  for (const [field, name] of [
    ['PROVINCIA', 'Heredia'],
    ['CANTÓN', 'Belén'],
  ] as const) {
    await tap(front(page).getByRole('button', { name: field }));
    await press(page.locator('page-subsidiary-finder'), name);
    // The same finder serves both fields. Until the first has gone, the next tap could land in it.
    await expect(page.locator('page-subsidiary-finder')).toHaveCount(0);
  }
  await front(page).getByRole('radio', { name: 'Sucursal San Antonio.' }).check();
  await press(front(page), 'Confirmar');
  await expect(step(page, 'confirmacion')).toContainText(
    'Heredia, Belén, Correos de Costa Rica, Sucursal San Antonio.',
  );
  await process(page);
  await expectPlaced(page);
  const [order = {}] = await shop.placings();
  // Compares the values whatever their fields are called, and allows the order to have more of
  // them.
  expect(Object.values(order)).toEqual(expect.arrayContaining(['Heredia', 'Belén', 'San Antonio', '1090']));
});

test('a code makes the delivery free; the back button asks whether to undo the code, and a second press keeps it', async ({
  page,
  shop,
}) => {
  await openCheckout(page, shop);
  const before = await shownTotal(page);
  // The field for the code stands below it, and keeps its place.
  const lines = step(page, 'confirmacion').locator('.list').first();
  // Measured before the code is sent, as the height that the list has to keep.
  const place = await lines.boundingBox();
  // Holds the answer back for 1.5 seconds. Without that, the moment in which the lines are hidden
  // could pass unseen.
  await shop.steer({ resource: 'APLICACUPON', delayMs: 1500 });
  await applyCode(page, 'enviogratis');
  await expect(lines.locator('app-order-line').first()).toBeHidden();
  await expect(lines).toBeVisible();
  // The lines are hidden, but the list keeps its height, so what stands below it does not move.
  expect(await lines.boundingBox()).toMatchObject({ height: place?.height });
  await expect(front(page).getByText('ENVIOGRATIS')).toBeVisible();
  await idle(page);

  await pressBack(page);
  const question = page.getByRole('alertdialog').filter({ hasText: 'deshacer la promoción' });
  await expect(question).toBeVisible();
  // The second press closes the question without agreeing to it. The lower total below shows that
  // the code still applies.
  await pressBack(page);
  await expect(question).toBeHidden();
  expect(await process(page)).toBe(before - 2500);
  await expectPlaced(page);
  expect(await shop.keptCharges()).toMatchObject([{ amount: before - 2500 }]);
});

for (const [lender, number, bankPages] of [
  ['Credix', '4417650000001111', 0],
  ['BAC', '4111111111111111', 2],
  ['Banco Nacional', '4111111111111111', 0],
] as const) {
  test(`${lender} charges the chosen months, and the rest at once`, async ({ page, shop }) => {
    await openCheckout(page, shop);
    await choose(page, 'Editar pago', `${lender} EN CUOTAS`);
    await press(front(page), 'Confirmar');
    // Tried first without a card. The app has to ask for its details instead of charging.
    await process(page);
    await expect(page.getByText('Por favor ingrese los datos de la tarjeta.')).toBeVisible();

    const plans = front(page).getByLabel('Cuotas:');
    await plans.selectOption({ index: 2 });
    // Drops everything before the first digit and reads the number there: from a label such as "A
    // 6 meses" it takes 6. The expected charge thus follows the plan on offer.
    const months = parseInt((await plans.locator('option').nth(2).innerText()).replace(/^\D+/, ''));
    await typeCard(page, number);
    const shown = await process(page);
    await passBankPages(page, shop, bankPages);
    await expectPlaced(page);
    const made = await shop.keptCharges();
    // The order matters too: first what is paid at once, with 0 months, then the part in
    // installments.
    expect(made.map((charge) => charge.months)).toEqual([0, months]);
    expect(made.reduce((sum, { amount }) => sum + amount, 0)).toBe(shown);
  });
}

test('a single payment with a lender is one charge, delivery included', async ({ page, shop }) => {
  await openCheckout(page, shop);
  await choose(page, 'Editar pago', 'Credix EN CUOTAS');
  await press(front(page), 'Confirmar');
  // Here the financed part has 0 months as well, so the two charges of the test above become one.
  await front(page).getByLabel('Cuotas:').selectOption({ label: 'Un solo pago' });
  await typeCard(page, '4417650000001111');
  const shown = await process(page);
  await expectPlaced(page);
  expect(await shop.keptCharges()).toMatchObject([{ months: 0, amount: shown }]);
});

test('delivery options that fail to load lead back to the cart; an address that has none can be replaced', async ({
  page,
  shop,
}) => {
  // Steered before the purchase starts. `startPurchase` is used because the confirmation that
  // `openCheckout` waits for would not appear.
  await shop.steer({ resource: 'ConsultaFletesV3', fail: 500 });
  await startPurchase(page, shop);
  await expect(page.getByText('Ocurrió un problema al cargar los datos.')).toBeVisible();
  // Matches requests for address 511, which now has no deliveries. Those for 512 go on to the
  // shop, so choosing "Oficina" can succeed.
  await page.route('**/ConsultaFletesV3?*id_direccion=511*', (route) => route.fulfill({ json: [] }));
  await press(page, 'Cerrar');
  await press(front(page), 'Comprar');
  await expect(front(page).getByText('No hay entregas a esta dirección.')).toBeVisible();
  await press(front(page), 'UTILIZAR OTRA DIRECCIÓN');
  await tap(front(page).getByRole('button', { name: 'Oficina' }));
  await press(front(page), 'Aceptar');
  await press(front(page), 'Confirmar');
  await process(page);
  await expectPlaced(page);
  expect(await shop.placings()).toMatchObject([{ id_direccion: '512' }]);
});
