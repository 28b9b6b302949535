import type { Page } from '@playwright/test';
import { productByCode } from '../shop/catalogue';
import { newLine } from '../shop/state/orders';
import { amountIn, arriveAt, front, home, press, tap } from './app';
import { expect, Shop } from './shop';

// What a customer does at a checkout. Each step ends once the next screen is ready.

export const choose = (page: Page, name: string | RegExp) => tap(front(page).getByRole('radio', { name }));

/** Before the app starts: the demo customer's cart gets a product that can be paid in installments. */
export const addFinancedProduct = (page: Page, shop: Shop) => addToCart(page, shop, '0100032');

/** Before the app starts. */
export async function addToCart(page: Page, shop: Shop, code: string): Promise<void> {
  const [{ id_usuario, token } = {}] = await shop.sent('ConsultaMaestra');
  const product = productByCode(code);
  if (!product) throw new Error('The catalogue lacks the product');
  const { price, tax, total } = newLine(product, 1, 3);
  const order = { id_usuario: String(id_usuario), token: String(token), id_ordencompra: 800_101 };
  const amounts = { precio: price, subtotal: price, impuesto: tax, descuento: 0, totallinea: total };
  await page.request.get('/API/AgregaDetOC', {
    params: { ...order, articulo: product.code, secuencia: 3, cantidad: 1, ...amounts },
  });
}

/** Starts the app and opens the cart. */
export async function openCart(page: Page): Promise<void> {
  await page.goto('/');
  await tap(home(page).getByRole('button', { name: 'Carrito' }));
  await arriveAt(page, 'cart');
}

/** From the cart, with the default address, past the choice of delivery. */
export async function chooseDelivery(page: Page, delivery = 'Entrega a domicilio'): Promise<void> {
  await press(front(page), 'Comprar');
  await expect(front(page).getByText('Predeterminada')).toBeVisible();
  await press(front(page), 'Siguiente');
  await choose(page, delivery);
  await press(front(page), 'Siguiente');
}

/** Starts the app and goes on to the ways to pay. */
export async function openPaymentStep(page: Page): Promise<void> {
  await openCart(page);
  await chooseDelivery(page);
  await expect(front(page).getByRole('radiogroup', { name: 'Medio de pago' })).toBeVisible();
}

/** A saved option: "1111", "Efectivo", "Sinpe Móvil". */
export async function chooseOption(page: Page, option: string): Promise<void> {
  await choose(page, option);
  await review(page, 'Revisar');
}

export async function typeCard(page: Page, number: string, code = '737'): Promise<void> {
  const form = page.locator('app-card-form').last();
  await form.getByLabel('Número de tarjeta').fill(number);
  await form.getByLabel('Nombre en la tarjeta').fill('Mariana Solís');
  await form.getByLabel('Expira: Mes').selectOption({ label: '09' });
  await form.getByLabel('Año').selectOption({ index: 3 });
  await form.getByLabel('CVC/CVV').fill(code);
}

export async function chooseNewCard(page: Page, number: string, { save = false, code = '737' } = {}) {
  await press(front(page), 'TARJETA');
  await arriveAt(page, 'edit-payment-option');
  await typeCard(page, number, code);
  if (save) await tap(front(page).getByLabel('¿GUARDAR ESTA INFORMACIÓN'));
  await review(page, 'ACEPTAR');
}

/** With each product's default plan. */
export async function chooseLender(page: Page, lender: string, number: string): Promise<void> {
  await choose(page, `${lender} EN CUOTAS`);
  await press(front(page), 'Revisar');
  await expect(front(page).getByLabel('Cuotas:').first()).toBeVisible();
  await arriveAt(page, 'payment-step4-installment-card');
  await typeCard(page, number);
  await review(page, 'Revisar');
}

export async function applyCode(page: Page, code: string): Promise<void> {
  await front(page).getByLabel('Tarjeta de Regalo o Cupón').fill(code);
  await press(front(page), 'Aplicar');
}

export const shownTotal = (page: Page) => amountIn(front(page).locator('app-order-totals .total dd'));

/** Presses "Procesar" and agrees to its question. */
export async function pay(page: Page): Promise<void> {
  await press(front(page), 'Procesar');
  await tap(page.getByRole('alertdialog').getByRole('button', { name: /^(Aceptar|Confirmar|Si)$/ }));
}

/** Passes the bank's page that shows, and waits until it has gone. */
export async function passBankPage(page: Page, code = '1234'): Promise<void> {
  const element = await page.locator('.bank-page iframe').elementHandle();
  const bank = page.frameLocator('.bank-page iframe').frameLocator('iframe');
  await bank.getByLabel('Código').fill(code);
  await tap(bank.getByRole('button', { name: 'Confirmar' }));
  await element?.waitForElementState('hidden');
}

/** Passes the bank's page of each charge, one after the other. */
export async function passBankPages(page: Page, shop: Shop, count: number): Promise<void> {
  // Until the last page has been passed, the books show the first charge without a sale.
  shop.expectChargeWithoutSale(count > 1);
  for (let passed = 0; passed < count; passed++) await passBankPage(page);
  shop.expectChargeWithoutSale(false);
}

export const expectPlaced = (page: Page) =>
  expect(page.getByText('La orden ha sido procesada!')).toBeVisible({ timeout: 20_000 });

async function review(page: Page, button: string): Promise<void> {
  await press(front(page), button);
  await expect(front(page).getByText('IDENTIFICACIÓN:')).toBeVisible();
  await arriveAt(page, 'payment-confirm');
}
