import type { Page } from '@playwright/test';
import { arriveAt, front, home, press, pressBack, tap } from './app';
import { chooseNewCard, chooseOption, expectPlaced, openPaymentStep, passBankPage, pay } from './checkout';
import { expect, test } from './shop';

const TOKEN_PAYMENT = '/web/api/gp/3ds/tokenPayment';
const UNKNOWN = 'Error al procesar la transacción. Comuníquese con el Call Center al';

/** Everything that the app has stored in the browser, as one text. */
const everythingStored = (page: Page) =>
  page.evaluate(async () => {
    const result = <T>(request: IDBRequest<T>) =>
      new Promise<T>((resolve) => (request.onsuccess = () => resolve(request.result)));
    const database = await result(indexedDB.open('quobi'));
    const values = await result(database.transaction('values').objectStore('values').getAll());
    return JSON.stringify([values, { ...localStorage }, { ...sessionStorage }]);
  });

test('an order that was paid but not saved is only saved again, also after a restart', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await openPaymentStep(page);
  await chooseOption(page, '1111');
  await shop.steer({ resource: 'ModificarOC', fail: 500, times: 2 });
  shop.expectChargeWithoutSale();
  await pay(page);
  await expect(page.getByText('El pago se realizó satisfactoriamente')).toBeVisible();
  await arriveAt(page, 'payment-result-error');

  await pressBack(page);
  await arriveAt(page, 'payment-confirm');
  await pay(page);
  await expect(page.getByText('(ES003)')).toBeVisible();

  const releases = (await shop.requests('LiberaArticulo')).length;
  await page.reload();
  await shop.steer({ resource: 'ModificarOC', fail: 500 });
  await tap(home(page).getByRole('button', { name: 'Carrito' }));
  await expect(page.getByText('Su orden anterior fué pagada')).toBeVisible();
  await expect(front(page).getByText('Ya recibimos su pago')).toBeVisible();
  await press(front(page), 'Comprar');
  await expectPlaced(page);
  shop.expectChargeWithoutSale(false);
  expect(await shop.requests(TOKEN_PAYMENT)).toHaveLength(1);
  expect(await shop.requests('LiberaArticulo')).toHaveLength(releases);
  expect(await everythingStored(page)).not.toContain('authorization');
});

test('a charge whose answer is lost is repeated only when the customer says so', async ({ page, shop }) => {
  await shop.signIn();
  await openPaymentStep(page);
  await chooseOption(page, '1111');
  await shop.steer({ resource: TOKEN_PAYMENT, fail: 'lost' });
  shop.expectChargeWithoutSale();
  await pay(page);
  await expect(page.getByText(UNKNOWN)).toBeVisible();
  await press(page, 'Cerrar');
  // Until that is noted, the cart would tell of it once more.
  await expect.poll(() => everythingStored(page)).toContain('told');

  await openPaymentStep(page);
  await chooseOption(page, '1111');
  await pay(page);
  const question = page.getByRole('alertdialog').filter({ hasText: '¿Deseas pagar de nuevo?' });
  await expect(question).toContainText(UNKNOWN);
  await press(question, 'Cancelar');
  await expect(front(page).locator('app-payment-progress')).toBeHidden();
  expect(await shop.requests(TOKEN_PAYMENT)).toHaveLength(1);
});

test("a new card's number, code and data stand in no address, log or store", async ({ page, shop }) => {
  const [number, code] = ['4000000000001091', '8264'];
  const written: string[] = [];
  page.on('request', (request) => {
    const isLog = request.url().includes('RegistraErrorBitacora');
    written.push(decodeURIComponent(request.url()), (isLog && request.postData()) || '');
  });
  page.on('console', (message) => {
    for (const value of message.args()) {
      value.jsonValue().then(
        (printed) => written.push(JSON.stringify(printed)),
        () => undefined,
      );
    }
  });
  await shop.signIn();
  await openPaymentStep(page);
  await chooseNewCard(page, number, { save: true, code });
  // The order stays stored with its charge, where it can be searched too.
  await shop.steer({ resource: 'ModificarOC', fail: 500 });
  shop.expectChargeWithoutSale();
  await pay(page);
  await passBankPage(page);
  await arriveAt(page, 'payment-result-error');
  await expect.poll(() => shop.sent('AgregarTarjetaV2')).not.toHaveLength(0);
  written.push(await everythingStored(page));
  await pressBack(page);
  await arriveAt(page, 'payment-confirm');
  await pay(page);
  await expectPlaced(page);
  shop.expectChargeWithoutSale(false);

  const [setup] = await shop.sent('/web/api/gp/3ds/setup');
  const everything = written.join('\n');
  expect(everything).toContain('gpSetup3DS COMPLETED');
  for (const secret of [
    number,
    '4000-0000-0000',
    setup?.['cardData'],
    setup?.['session'],
    setup?.['token'],
  ]) {
    expect(everything).not.toContain(secret);
  }
  expect(everything).not.toMatch(new RegExp(`["=:]${code}(?![\\w.-])`));

  const cardToken = (await shop.sent('AgregarTarjetaV2')).at(-1)?.['tokenTarjeta'];
  const logs = JSON.stringify([
    await shop.sent('RegistraErrorBitacora'),
    await shop.sent('AgregarBitacoraCredix'),
  ]);
  expect(logs).not.toContain(cardToken);
  await expect(page.locator('iframe')).toHaveCount(0);
});
