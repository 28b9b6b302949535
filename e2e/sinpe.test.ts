import type { Page } from '@playwright/test';
import { arriveAt, front, press } from './app';
import { chooseOption, expectPlaced, openPaymentStep, shownTotal } from './checkout';
import { expect, type Shop, test } from './shop';
import { closeNotice, complete, identify, notice, PAYERS } from './transfers';

const PAIR = '/integration/api/Pago/VincularPago';

const colones = (amount: number) => `₡${amount.toLocaleString('en')}`;
const paired = async (shop: Shop) => (await shop.books()).bookings.map(({ amount }) => amount);

/** Starts the app and resolves to the order's total, which the screen names as `text` says. */
async function openSinpe(
  page: Page,
  text = (amount: string) => `Realice su pago de ${amount} vía SINPE Móvil al 8888-1234`,
): Promise<number> {
  await openPaymentStep(page);
  await chooseOption(page, 'Sinpe Móvil');
  const total = await shownTotal(page);
  await press(front(page), 'Procesar');
  await arriveAt(page, 'payment-sinpe');
  await expect(front(page)).toContainText(text(colones(total)));
  return total;
}

test.beforeEach(({ shop }) => shop.signIn());

test('of several transfers, those that make the total are paired', async ({ page, shop }) => {
  const total = await openSinpe(page);
  await identify(page, PAYERS.several);
  await complete(page);
  await expectPlaced(page);
  const first = Math.round(total * 0.6);
  expect(await paired(shop)).toEqual([first, total - first]);
  expect((await shop.sent('ModificarOC')).at(-1)).toMatchObject({ estado: 'PROC', metodopago: 'sinpe' });
});

test('a missing and a too small transfer show a message, and the order is placed once the rest has been paid', async ({
  page,
  shop,
}) => {
  const total = await openSinpe(page);
  await identify(page, PAYERS.nothing);
  await complete(page);
  await expect(notice(page)).toContainText('PAGO NO ENCONTRADO (ERR05)');
  await closeNotice(page);

  await identify(page, PAYERS.tooLittle);
  await complete(page);
  const owed = colones(total - Math.round(total * 0.7));
  await expect(notice(page)).toContainText(new RegExp(`Saldo pendiente\\s*${owed}`));
  await closeNotice(page);
  await expect(front(page)).toContainText(`Total: ${owed}`);
  expect(await paired(shop)).toEqual([]);

  await complete(page);
  await expectPlaced(page);
});

test('after a transfer that is too large, the order is placed, and the result shows once the notice is closed', async ({
  page,
}) => {
  await openSinpe(page);
  await identify(page, PAYERS.tooMuch);
  await complete(page);
  await expect(notice(page)).toContainText(/Saldo a favor\s*₡2,500/);
  await expect(page.locator('page-payment-result')).toHaveCount(0);
  await closeNotice(page);
  await expectPlaced(page);
});

test('a customer who runs out of time is told not to repeat the transfer', async ({ page, shop }) => {
  await openSinpe(page);
  await shop.steer({ expireReservations: true });
  await identify(page, PAYERS.exact);
  await complete(page);
  await expect(page.getByText('Si ya hizo la transferencia por SINPE Móvil, no la repita')).toBeVisible();
});

test('a paired transfer still counts after a restart, and is not paired again', async ({ page, shop }) => {
  await openSinpe(page);
  await identify(page, PAYERS.refusedOnce);
  shop.expectChargeWithoutSale();
  await complete(page);
  await expect(notice(page)).toContainText('Se ha producido un inconveniente al procesar el pago.');

  await openSinpe(page, (amount) => `Ya recibimos ${amount} de la cuenta de 5-5555-5555.`);
  await expect(front(page)).not.toContainText('Realice su pago');
  await identify(page, PAYERS.refusedOnce);
  await complete(page);
  await expectPlaced(page);
  shop.expectChargeWithoutSale(false);
  const [first, second, third] = (await shop.sent(PAIR)).map(({ codReferencia }) => codReferencia);
  expect(third).toBe(second);
  expect(third).not.toBe(first);
});
