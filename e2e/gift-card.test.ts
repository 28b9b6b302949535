/*
 * Buys gift cards through the running app, by card and by SINPE Móvil, and compares what the
 * customer sees with the requests that the shop received. A purchase begins with compose, which
 * leaves the amount open for the test to choose; payByCard then expects the checkout to be on its
 * way. The sign-in before each test comes first, since the card is paid with one that the customer
 * already has.
 */
import type { Page } from '@playwright/test';
import { arriveAt, front, home, press, tap } from './app';
import { applyCode, choose, chooseOption, openPaymentStep, shownTotal } from './checkout';
import { expect, test } from './shop';
import { closeNotice, complete, identify, notice, PAYERS } from './transfers';

const SENT = 'Tarjeta de regalo enviada.';

/** Starts the app and fills the composer in, but for the amount. */
async function compose(page: Page, recipient = 'luis@correo.test'): Promise<void> {
  // Loads the app anew, so a second call within a test acts as a restart: what the page held only
  // in memory is gone.
  await page.goto('/');
  await tap(home(page).getByRole('button', { name: 'Menú' }));
  await press(page, 'Tarjetas de regalo');
  await arriveAt(page, 'gift-card');
  await front(page).getByLabel('PARA', { exact: true }).fill(recipient);
  await front(page).getByLabel('DE', { exact: true }).fill('Mariana');
}

async function payByCard(page: Page): Promise<void> {
  await arriveAt(page, 'gift-card-checkout');
  await expect(front(page)).toContainText('1111');
  await press(front(page), 'Comprar ahora');
  await press(page, 'Aceptar');
}

/**
 * Returns once the question has closed, which says nothing about whether the amount was accepted.
 * A refused 4999 closes it too, so callers check the outcome.
 */
async function enterAmount(page: Page, amount: string): Promise<void> {
  await tap(front(page).getByRole('radio', { name: 'Otro monto' }));
  // While the question appears, no finger can reach its field.
  await expect(page.locator('ion-alert:not(.sliding)')).toBeVisible();
  await page.getByPlaceholder('Digite monto').fill(amount);
  await press(page, 'Ok');
  await expect(page.locator('ion-alert')).toHaveCount(0);
}

test.beforeEach(({ shop }) => shop.signIn());

test('a gift card is composed, previewed and paid by card, and its code then lowers an order', async ({
  page,
  shop,
}) => {
  await compose(page);
  await press(front(page), 'Feliz cumpleaños');
  await enterAmount(page, '4999');
  await expect(page.getByText('El monto mínimo es de ¢5.000')).toBeVisible();
  await expect(front(page)).not.toContainText('₡4,999');
  // The point groups thousands and the comma starts the decimals. The app drops the 40 hundredths:
  // it shows ₡5,500 and later sends monto 5500.
  await enterAmount(page, '5.500,40');
  await expect(front(page)).toContainText('Otro monto (₡5,500)');
  await tap(front(page).getByRole('button', { name: 'FECHA' }));
  // The first year on offer has to lie ahead, because the check of fechaenvio below wants a date
  // more than 360 days away.
  await page.getByLabel('Año', { exact: true }).selectOption({ index: 0 });
  await press(page, 'OK');

  await press(front(page), 'VISTA PREVIA');
  await expect(front(page)).toContainText(/PARA: LUIS@CORREO.TEST.*₡5,500\s*Código de canje: XXXXXX/);
  await press(front(page), 'Continuar');
  await payByCard(page);
  await expect(page.getByText(SENT)).toBeVisible();
  await arriveAt(page, 'home-flex');
  // With no request at all, the empty default lets the next expectation list the missing fields.
  const [saved = {}] = await shop.sent('AgregaTR');
  expect(saved).toMatchObject({ id_tarjetaregalo: '2', monto: '5500', id_tarjeta: '601' });
  expect(Number(saved['fechaenvio'])).toBeGreaterThan(Date.now() + 360 * 24 * 3600_000);

  await openPaymentStep(page);
  await chooseOption(page, 'Efectivo');
  // Read before the code is applied, as the total must then fall by exactly the card's 5500.
  const total = await shownTotal(page);
  await applyCode(page, String(saved['codCanje']));
  await expect.poll(() => shownTotal(page)).toBe(total - 5500);
});

test('a card that was paid but not saved is saved after a restart, with its code and no second charge', async ({
  page,
  shop,
}) => {
  // Spoils the first save only; the one after the restart goes through.
  await shop.steer({ resource: 'AgregaTR', fail: 500 });
  shop.expectChargeWithoutSale();
  await compose(page);
  await choose(page, '₡10,000');
  await press(front(page), 'COMPRAR AHORA');
  await payByCard(page);
  await expect(page.getByText('Error al conectar con nuestros servicios.')).toBeVisible();

  await compose(page, 'eva@correo.test');
  await choose(page, '₡25,000');
  await press(front(page), 'COMPRAR AHORA');
  // The unfinished purchase takes precedence over the new one for eva: the dialog names the old
  // amount and recipient, and that card is what gets saved.
  await expect(page.getByRole('alertdialog')).toContainText('₡10,000 para luis@correo.test');
  await press(page, 'OK');
  await payByCard(page);
  await expect(page.getByText(SENT)).toBeVisible();
  shop.expectChargeWithoutSale(false);

  const [failed, saved] = await shop.sent('AgregaTR');
  // The repeated request may differ in its time of registration alone, so the code and the amount
  // are those of the first.
  expect(saved).toEqual({ ...failed, fecharegistro: expect.any(String) });
  expect((await shop.books()).bookings).toHaveLength(1);
});

test('SINPE Móvil pays a gift card, and tells of what was too much', async ({ page, shop }) => {
  // The cart is what gives a customer the option.
  await openPaymentStep(page);
  await expect(front(page).getByRole('radio', { name: 'Sinpe Móvil' })).toBeVisible();
  await compose(page);
  await choose(page, '₡5,000');
  await press(front(page), 'COMPRAR AHORA');
  await press(front(page), 'Utilizar otro medio de pago');
  await arriveAt(page, 'payment-option-selection');
  await tap(front(page).getByRole('button', { name: 'Sinpe Móvil' }));
  await press(front(page), 'Aceptar');
  await press(page, 'Comprar ahora');
  await arriveAt(page, 'giftcard-sinpe');

  await identify(page, PAYERS.nothing);
  await complete(page);
  await expect(page.getByText('Pago no encontrado.(ERR05)')).toBeVisible();
  await press(page, 'OK');
  await identify(page, PAYERS.tooMuch);
  await complete(page);
  await expect(notice(page)).toContainText(/Saldo a favor\s*₡2,500/);
  await closeNotice(page);
  await arriveAt(page, 'home-flex');
  // An array must match in length too, so the payer without a transfer caused no save. The sale
  // holds the card's 5000, without the surplus of 2,500.
  expect(await shop.sent('AgregaTR')).toMatchObject([{ monto: '5000', codtr: '' }]);
});

test('the menu entry takes a press while the menu still slides in', async ({ page }) => {
  await page.goto('/');
  // Clicks from inside the page, because a tap by Playwright would wait until the entry stands
  // still. The timer puts the click just after the event that starts the slide.
  await page.locator('ion-menu button', { hasText: 'Tarjetas de regalo' }).evaluate((entry: HTMLElement) => {
    entry.closest('ion-menu')?.addEventListener('ionWillOpen', () => setTimeout(() => entry.click()));
  });
  await tap(home(page).getByRole('button', { name: 'Menú' }));
  await arriveAt(page, 'gift-card');
});
