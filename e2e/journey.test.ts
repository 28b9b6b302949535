import type { Page } from '@playwright/test';
import { chooseQuestion, enterAddress, fill, signIn, signUp } from './account';
import { arriveAt, front, press, pressBack } from './app';
import { choose, chooseNewCard, expectPlaced, passBankPage, pay, shownTotal } from './checkout';
import { expect, test } from './shop';

const PRODUCT = 'Tableta Orvanta Tab 10 64 GB';

async function openFromMenu(page: Page, entry: string | RegExp) {
  await arriveAt(page, 'home-flex');
  await press(front(page), 'Menú');
  await press(page.locator('ion-menu'), entry);
  // Until it has closed, it keeps the focus, and what is typed does not reach the screen.
  await expect(page.locator('ion-menu.show-menu')).toHaveCount(0);
}

test('a new customer goes from sign-up to refund in one sitting', async ({ page, shop }) => {
  test.slow();
  page.setDefaultTimeout(15_000);
  const tap = (name: string | RegExp) => press(front(page), name);
  await page.goto('/');

  await test.step('sign up', async () => {
    await openFromMenu(page, 'Registrarme');
    await signUp(page, 'Confirmar *');
    await chooseQuestion(page);
  });

  await test.step('find a product by its reference and put it into the cart', async () => {
    await openFromMenu(page, 'Buscar');
    await front(page).getByRole('searchbox').fill('0100032');
    await tap(new RegExp(`^${PRODUCT}`));
    await tap('Agregar al carrito');
    await expect(page.getByText('Producto agregado al carrito')).toBeVisible();
    await pressBack(page);
    await arriveAt(page, 'live-search');
    await tap('Carrito');
  });

  await test.step('give a phone number and a first address', async () => {
    await tap('Comprar');
    await expect(page.locator('ion-modal').getByLabel('Identificación')).toHaveValue('1-1234-0567');
    await expect(page.locator('ion-loading')).toHaveCount(0);
    await page.locator('ion-modal').getByLabel('Teléfono').pressSequentially('70001111');
    await press(page.locator('ion-modal'), 'Guardar');
    await tap('Escoger una dirección');
    await tap('AQUÍ');
    await enterAddress(page);
    await tap(/^AMON CASA AZUL/);
    await tap('Aceptar');
    await arriveAt(page, 'payment-step1');
    await tap('Siguiente');
    await choose(page, 'Entrega a domicilio');
    await tap('Siguiente');
  });

  await test.step('pay with a card whose bank asks for a code', async () => {
    await chooseNewCard(page, '4000000000001091');
    await expect(front(page)).toContainText('NOMBRE: INÉS UREÑA');
    const total = await shownTotal(page);
    await pay(page);
    await passBankPage(page);
    await expectPlaced(page);
    expect((await shop.books()).bookings).toMatchObject([{ amount: total }]);
    await press(page, 'Seguimiento del pedido');
    await expect(front(page).getByRole('article')).toContainText('Facturada');
    await arriveAt(page, 'order-list');
    await tap('Atrás');
  });

  await test.step('return the product once it has come', async () => {
    await shop.steer({ deliverOrders: true });
    await openFromMenu(page, 'Devoluciones');
    await tap('DEVOLUCIÓN DE UN PRODUCTO');
    await tap('Devolver');
    await choose(page, 'El producto no funciona');
    await tap('Siguiente');
    await fill(page, { Comentarios: 'No enciende' });
    await tap('Enviar');
    await press(page.getByRole('alertdialog'), 'Aceptar');
    await press(page, 'Finalizar');
  });

  await test.step('sign out and in, and find the refund', async () => {
    await openFromMenu(page, /VER PERFIL/);
    await tap('Cerrar sesión');
    await press(page.getByRole('alertdialog'), 'Aceptar');
    await arriveAt(page, 'login');
    await signIn(page, 'ines@correo.test', 'Secreta12');
    await openFromMenu(page, 'Devoluciones');
    await tap('SEGUIMIENTO DE DEVOLUCIONES');
    await tap(/^Devolución #/);
    await expect(front(page)).toContainText(`Producto: ${PRODUCT}`);
  });
});
