/*
 * Follows an order from the history to its details, product and tracking, and from the checkout
 * into that history, and covers the date filter and the reviews of products. The customer is
 * signed in before each test. Cards are looked up in the front screen, and their buttons within
 * the card, as the same button names appear on several cards. The time zone is fixed for all these
 * tests because the filter works in local days, which the shop receives as milliseconds.
 */
import type { Locator, Page } from '@playwright/test';
import { button, front, pressBack, tap, tapTwice } from './app';
import { applyCode, chooseOption, expectPlaced, openPaymentStep, pay } from './checkout';
import { expect, test } from './shop';

const cards = (page: Page) => front(page).locator('order-card');
const card = (page: Page, id: number) => front(page).getByRole('article', { name: `Pedido ${id}` });

test.use({ timezoneId: 'America/Costa_Rica' });
test.beforeEach(({ shop }) => shop.signIn());

test('the history leads to an order, its product and its tracking', async ({ page }) => {
  await page.goto('/#/orders');
  await expect(cards(page)).toHaveCount(10);
  await expect(card(page, 800097).locator('img')).toHaveCount(3);
  await tap(button(card(page, 800097), 'Ver Pedido'));
  const info = page.locator('page-order-info');
  await expect(info).toContainText('CARMEN, SAN JOSE, SAN JOSE, ARANJUEZ, 200 METROS');
  await expect(info).toContainText('Tarjeta de Crédito o Débito');
  await expect(info).toContainText('Entrega sin costo.');

  await tap(info.getByRole('button').first());
  await expect(front(page)).toContainText('#Ref. 1100030');
  await tap(button(front(page), 'Cerrar'));

  await tap(page.getByRole('tab', { name: 'Seguimiento' }));
  await expect(front(page).getByRole('listitem').last()).toContainText('PEDIDO EN RUTA');

  await pressBack(page);
  await tap(button(card(page, 800092), 'Ver Pedido'));
  await expect(info).toContainText('San José, San José, Correos de Costa Rica, Sucursal Zapote.');
  await tap(page.getByRole('tab', { name: 'Seguimiento' }));
  await expect(front(page).getByRole('listitem').last()).toContainText('Recibido por: Mariana');
});

test('in a long history, products are requested only for the orders near the visible part of the list', async ({
  page,
  shop,
}) => {
  // Only the requests with a start date are multiplied: ten orders, forty times over, make 400,
  // with the copies of an order next to each other.
  await page.route(/ConsultaOC\?.*fecinicio=\d/, async (route) => {
    const orders: object[] = await (await route.fetch()).json();
    await route.fulfill({ json: orders.flatMap((order) => Array<object>(40).fill(order)) });
  });
  await page.goto('/#/orders');
  await expect(cards(page)).toHaveCount(400);
  await expect(cards(page).first().locator('img').first()).toBeVisible();
  expect((await shop.sent('ConsultaDetOC')).length).toBeLessThan(12);
  await cards(page).last().scrollIntoViewIfNeeded();
  await expect(cards(page).last().locator('img').first()).toBeVisible();
  // The count includes the requests made at the top: at most 11 there, and at most 23 after the
  // jump to the end.
  expect((await shop.sent('ConsultaDetOC')).length).toBeLessThan(24);
});

test('an order just placed shows what the checkout showed', async ({ page }) => {
  const amounts = (within: Locator) => within.getByRole('definition').allInnerTexts();
  await openPaymentStep(page);
  await chooseOption(page, '4444');
  await applyCode(page, 'QUOBI10');
  await expect(page.getByText('La orden ha sido actualizada')).toBeVisible();
  const totals = front(page).locator('app-order-totals');
  // The discount has to show before the amounts are read, or those from before the code could be
  // the ones compared. They are read before paying, since that leaves the checkout.
  await expect(totals).toContainText('Descuento');
  const shown = await amounts(totals);
  await pay(page);
  await expectPlaced(page);

  await tap(button(page, 'Seguimiento del pedido'));
  await tap(button(card(page, 800101), 'Ver Pedido'));
  const info = page.locator('page-order-info');
  await expect(info).toContainText('ARANJUEZ, 200 METROS');
  await expect(info).toContainText('XXXX-XXXX-XXXX-4444');
  expect(await amounts(info.locator('app-order-totals'))).toEqual(shown);
  await tap(page.getByRole('tab', { name: 'Seguimiento' }));
  await expect(front(page).getByRole('listitem').last()).toContainText('FACTURACIÓN COMPLETA');
});

test('a range is picked in local days, also late in the evening', async ({ page, shop }) => {
  // 23:30 in Costa Rica is 05:30 on 6 January in UTC, so a day worked out in UTC would be one too
  // far.
  await page.clock.setFixedTime(new Date('2024-01-05T23:30:00-06:00'));
  await page.goto('/#/orders');
  await tap(button(page, 'Filtrar'));
  const chooser = page.locator('page-order-date-chooser');
  await expect(button(chooser, '6 de enero')).toBeDisabled();
  await expect(button(chooser, 'Seleccionar')).toBeDisabled();

  await chooser.getByLabel('Año').selectOption('2023');
  await chooser.getByLabel('Mes', { exact: true }).selectOption('SET');
  await tap(button(chooser, '4 de septiembre'));
  await tap(button(chooser, '20 de septiembre'));
  await expect(button(chooser, 'Seleccionar')).toBeEnabled();

  await chooser.getByLabel('Mes', { exact: true }).selectOption('DIC');
  // With a full range chosen, a further tap starts a new one: 28 December is its first day, and
  // the button waits for the last.
  await tap(button(chooser, '28 de diciembre'));
  await expect(button(chooser, 'Seleccionar')).toBeDisabled();
  // Going on from December has to change the year as well.
  await tap(button(chooser, 'Mes siguiente'));
  await expect(chooser.getByLabel('Año')).toHaveValue('2024');
  await tap(button(chooser, '5 de enero'));
  await tap(button(chooser, 'Seleccionar'));

  await expect(page.getByText('Pedidos del 28 Dic 2023 al 5 Ene 2024')).toBeVisible();
  await expect(page.getByText('No encontramos información de pedidos')).toBeVisible();
  // The bounds lie inside the two local days, from 01:01:01.001 on the first to 23:59:01.001 on
  // the last, and are sent as text.
  expect(await shop.sent('ConsultaOC')).toContainEqual(
    expect.objectContaining({
      fecinicio: String(Date.parse('2023-12-28T01:01:01.001-06:00')),
      fecfin: String(Date.parse('2024-01-05T23:59:01.001-06:00')),
    }),
  );
});

test('a double tap on a day chooses the first day of the range, and not also the last one', async ({
  page,
}) => {
  await page.goto('/#/orders');
  await tap(button(page, 'Filtrar'));
  const chooser = page.locator('page-order-date-chooser');
  // In the month before, the 10th is a past day whatever today's date is, so it can be chosen.
  await tap(button(chooser, 'Mes anterior'));
  const day = chooser.getByRole('button', { name: /^10 de / });
  await tapTwice(page, day, () => expect(day).toHaveAttribute('aria-pressed', 'true'));
  // The second tap must not count as the last day, or the range would be full and the button
  // enabled.
  await expect(button(chooser, 'Seleccionar')).toBeDisabled();
});

test('a review of a delivered product shows on that product', async ({ page, shop }) => {
  // The `&`, the `%` and the accented letters could come back changed if they were not encoded
  // properly on the way to the shop.
  const words = 'Muy bueno & rápido, ¡100 % recomendado!';
  await page.goto('/#/review-order');
  await expect(cards(page)).toHaveCount(6);
  await tap(button(card(page, 800094), 'Evaluar'));
  await expect(button(page, 'Calificar')).toHaveCount(2);
  await tap(button(page, 'Calificar').first());
  await tap(button(page, '4 de 5'));
  await page.getByRole('textbox', { name: 'Revisión' }).fill(words);

  // The first save fails, and the form has to keep the stars and the text, as the second save
  // sends them without typing them again.
  await shop.steer({ resource: 'AgregaRecomendacion', fail: 500 });
  await tap(button(page, 'Guardar'));
  await expect(page.getByText('No pudimos guardar la informacion')).toBeVisible();
  await tap(button(page, 'Guardar'));

  await expect(page.locator('page-review-order-notes')).toHaveCount(0);
  await tap(button(page, 'Ver calificaciones').first());
  const review = front(page).locator('app-review').first();
  await expect(review).toContainText(words);
  await expect(review.getByRole('img', { name: '4 de 5' })).toBeVisible();
});
