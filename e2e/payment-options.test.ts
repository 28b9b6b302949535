/*
 * Covers the saved cards: showing, removing and adding them, and loading them again after a
 * failure. `open` brings each test to the list, after the sign-in that decides whose cards it
 * holds and, in the last test, after the route that makes loading fail.
 */
import type { Page } from '@playwright/test';
import { front, press, retry, tap } from './app';
import { typeCard } from './checkout';
import { expect, test } from './shop';

const cards = (page: Page) => front(page).getByRole('article');

async function open(page: Page) {
  await page.goto('/#/payment-option');
  await expect(page.getByRole('heading', { name: 'MEDIOS DE PAGO' })).toBeVisible();
}

test('a saved card shows locked, and is removed after a question', async ({ page, shop }) => {
  await shop.signIn();
  await open(page);
  // The array sets the number of cards as well as their order.
  await expect(cards(page)).toHaveText([/1111.*Predeterminada/, /4444/]);

  await press(cards(page).last(), 'Editar');
  await expect(page.getByLabel('Número de tarjeta')).toHaveValue('XXXX-XXXX-XXXX-4444');
  await expect(page.getByLabel('Número de tarjeta')).toBeDisabled();
  await expect(page.getByLabel('Año').locator('option:checked')).toHaveText('2029');
  await press(front(page), 'ACEPTAR');

  await press(cards(page).last(), 'Eliminar');
  await press(page.getByRole('alertdialog'), 'Aceptar');
  await expect(cards(page)).toHaveText([/1111/]);
  expect(await shop.sent('EliminarTarjeta')).toMatchObject([{ id_tarjeta: '602' }]);
});

test('a first card is saved by its token, once the gateway has taken it', async ({ page, shop }) => {
  await shop.signIn('nueva@quobi.test', 'Nueva123');
  await open(page);
  await press(front(page), 'AQUÍ');
  const editor = page.locator('page-edit-payment-option');
  await typeCard(page, '4000000000000002');
  await press(editor, 'ACEPTAR');
  await expect(
    page.getByText('Por favor verifique que los datos de la tarjeta sean correctos'),
  ).toBeVisible();

  // The field takes no digit too many.
  await editor.getByLabel('Número de tarjeta').pressSequentially('55555555555544447');
  await press(editor, 'Aceptar');
  // Seventeen digits were typed; with the last 7 dropped the number ends in 4444, not 4447.
  await expect(cards(page)).toHaveText([/XXXX-XXXX-XXXX-4444/]);
  // Keeps the requests that carry a token. There must be just one, with only the last four digits
  // of the number and an empty `codigocvv`.
  const added = (await shop.sent('AgregarTarjetaV2')).filter(({ tokenTarjeta }) => tokenTarjeta);
  expect(added).toMatchObject([
    { numerotarjeta: '4444', codigocvv: '', fechaexpira: expect.stringMatching(/^09-\d\d$/) },
  ]);
});

test('a list of payment options that failed to load can be loaded with the retry button', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await page.route('**/ConsultaTarjeta?*', (route) => route.abort());
  await open(page);
  await expect(retry(front(page))).toBeVisible();
  // The route has to go before the retry, or that request would be aborted too.
  await page.unrouteAll();
  await tap(retry(front(page)));
  await expect(cards(page)).toHaveCount(2);
});
