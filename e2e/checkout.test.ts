/*
 * Takes orders through the checkout that has a screen for each step, with cash, cards and lenders,
 * and through the ways in which it can fail. The tests act on the screen through the helpers of
 * './checkout', then compare it with the shop's records: `placings` for orders, `keptCharges` for
 * money kept, and `books` for bookings, which include returned ones. Signing in comes before the
 * app is loaded. Products are added before that too, except where a test changes the order midway
 * on purpose. The total has to be read before `pay`, while the screen still shows it.
 */
import type { WebSocketRoute } from '@playwright/test';
import { productByCode } from '../shop/catalogue';
import { arriveAt, button, front, home, press, pressBack, stack, tap, tapTwice } from './app';
import {
  addFinancedProduct,
  addToCart,
  applyCode,
  choose,
  chooseDelivery,
  chooseLender,
  chooseNewCard,
  chooseOption,
  expectPlaced,
  openCart,
  openPaymentStep,
  passBankPage,
  passBankPages,
  pay,
  shownTotal,
} from './checkout';
import { expect, test } from './shop';

/**
 * Part of the total of an order that is delivered to the home, and so what a code for free
 * delivery takes off.
 */
const HOME_DELIVERY = 2500;
/**
 * Its catalogue entry names a provider, that provider's own product number and a stock, which the
 * test of the sold-out product needs.
 */
const DISTRIBUTED = '0100028';

const sum = (charges: { amount: number }[]) => charges.reduce((total, { amount }) => total + amount, 0);

test('cash: the order is placed at the total shown, and the cart is empty', async ({ page, shop }) => {
  await shop.signIn();
  await openPaymentStep(page);
  await chooseOption(page, 'Efectivo');
  await expect(front(page)).toContainText('TIPO DE ID: CÉDULA DE IDENTIDAD');
  const total = await shownTotal(page);
  await pay(page);
  await expect(page.getByText('El pago del pedido se realizará en efectivo')).toBeVisible();
  // An array given to `toMatchObject` has to match in length too, so this also proves that the
  // order was placed just once. The fields arrive as text, hence `String(total)`.
  expect(await shop.placings()).toMatchObject([
    { metodopago: 'efectivo', total: String(total), id_direccion: '501', id_flete: '1' },
  ]);

  // The second tap must not open a product of the home.
  await tapTwice(page, button(page, 'Cerrar'), () => expect(stack(page)).toHaveCount(1));
  // A stack of one is the home alone. It is checked again after the second tap, which could have
  // opened a screen.
  await expect(stack(page)).toHaveCount(1);
  await tap(home(page).getByRole('button', { name: 'Carrito' }));
  await expect(page.getByText('El carrito se encuentra vacío.')).toBeVisible();
});

test('a saved card pays for a pickup at a postal branch', async ({ page, shop }) => {
  await shop.signIn();
  await openCart(page);
  // `openPaymentStep` would choose home delivery, so this test walks the steps itself. With a
  // pickup, "Siguiente" leads to the choice of the branch before the ways to pay.
  await chooseDelivery(page, 'Retiro en sucursal de Correos');
  // The second tap must choose nothing in the list that has opened.
  await tapTwice(page, button(front(page), 'Provincia (SELECCIONE)'), () =>
    expect(page.locator('ion-modal.show-modal:not(.sliding)')).toHaveCount(1),
  );
  // Part of the name in capitals has to be enough to find "Heredia".
  await page.getByRole('searchbox').fill('HERE');
  await press(page, 'Heredia');
  await press(front(page), 'Cantón (SELECCIONE)');
  await press(page, 'Belén');
  await choose(page, 'Sucursal San Antonio');
  await press(front(page), 'Siguiente');
  await expect(front(page).getByRole('heading', { name: 'Paso 4' })).toBeVisible();
  await chooseOption(page, '1111');
  await expect(front(page)).toContainText('Heredia, Belén, Correos de Costa Rica, Sucursal San Antonio.');

  const total = await shownTotal(page);
  await pay(page);
  await expectPlaced(page);
  expect(await shop.keptCharges()).toMatchObject([{ amount: total }]);
  // The order carries the branch's name without the word "Sucursal", and its code.
  expect(await shop.placings()).toMatchObject([{ SucursalCCR: 'San Antonio', CodigoCCR: '1090' }]);
});

test('the cart asks for an identification and a phone number, and the message that they are saved covers no button', async ({
  page,
  shop,
}) => {
  await shop.signIn('nueva@quobi.test', 'Nueva123');
  await openCart(page);
  await press(front(page), 'AGREGAR');
  await press(front(page), 'Comprar');
  const prompt = page.locator('page-edit-profile-identification');
  // The tap waits until no loading indicator covers the fields. Typing alone would not wait.
  await tap(prompt.getByLabel('Identificación'));
  await prompt.getByLabel('Identificación').pressSequentially('112340567');
  await prompt.getByLabel('Teléfono').pressSequentially('88887777');
  await press(prompt, 'Guardar');
  await arriveAt(page, 'payment-step1');
  // It was covered while it opened.
  await expect(front(page).getByRole('heading', { name: 'Paso 1' })).toBeFocused();
  const message = page.locator('ion-toast .toast-wrapper');
  await expect(message).toHaveText('Datos guardados');
  const edges = async () => {
    const [above, below] = [await message.boundingBox(), await front(page).locator('footer').boundingBox()];
    // The free space between the message's lower edge and the footer's upper edge. With the footer
    // at 700 and a message at 600 that is 50 high, 50 remain; an overlap gives a negative number.
    // If either box is missing the result is NaN, which is not greater than 0, so the poll below
    // goes on.
    return (below?.y ?? NaN) - (above?.y ?? NaN) - (above?.height ?? NaN);
  };
  // Polled, because the message may still be moving into place when it is first measured.
  await expect.poll(edges).toBeGreaterThan(0);
});

test('a new card is charged, and saved when the customer wants that', async ({ page, shop }) => {
  await shop.signIn();
  await openPaymentStep(page);
  await chooseNewCard(page, '4000000000002701', { save: true });
  await pay(page);
  await expectPlaced(page);
  // Polled, because the request that saves the card may come after the order is placed. It carries
  // the last four digits, not the whole number.
  await expect
    .poll(async () => (await shop.sent('AgregarTarjetaV2')).map(({ numerotarjeta }) => numerotarjeta))
    .toContain('2701');
});

test("a new card passes its bank's challenge, and neither the back button nor the bank leads away from it", async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await openPaymentStep(page);
  await chooseNewCard(page, '4000000000001091');
  await pay(page);
  await expect(page.locator('.bank-page')).toBeVisible();
  await pressBack(page);
  // `pressBack` is the app's way back, this one the browser's history. After both, the bank's page
  // must still be there for the steps below.
  await page.goBack();
  // The challenge lies two frames deep, in a frame inside the one that the app shows.
  const bank = page.frameLocator('.bank-page iframe').frameLocator('iframe');
  // Turns the bank's heading into a link that aims at the whole window. Following it would replace
  // the app in the middle of a payment.
  await bank.locator('h1').evaluate((element) => {
    element.innerHTML = '<a href="/elsewhere" target="_top">Banco</a>';
  });
  const asked = page.waitForEvent('dialog');
  // The wait for the browser's question starts before the tap, and its answer runs beside it,
  // because an open dialog can hold up the tap. Dismissing it means staying on the page.
  await Promise.all([tap(bank.getByRole('link')), asked.then((question) => question.dismiss())]);
  await passBankPage(page);
  await expectPlaced(page);
  await expect(page.locator('iframe')).toHaveCount(0);
});

test('an order that another device has changed is not charged until the customer has seen it', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await openPaymentStep(page);
  await chooseOption(page, '1111');
  // Goes straight to the shop while the app stands at its last step, so the app still holds the
  // old order when "Procesar" is pressed.
  await addFinancedProduct(page, shop);
  await pay(page);
  await expect(page.getByText('La orden ha sido actualizada')).toBeVisible();
  await expect(front(page)).toContainText('Tableta');
  expect(await shop.keptCharges()).toEqual([]);
  // The customer is back in the cart, where this helper starts. The total is read anew below,
  // since it now includes the added product.
  await chooseDelivery(page);
  await chooseOption(page, '1111');
  const total = await shownTotal(page);
  await pay(page);
  await expectPlaced(page);
  expect(await shop.keptCharges()).toMatchObject([{ amount: total }]);
});

test('what a distributor sells out during the checkout is not charged: the cart marks it and offers the rest', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await addToCart(page, shop, DISTRIBUTED);
  await openPaymentStep(page);
  await chooseOption(page, '1111');
  // The quantity is the product's whole stock, so the order sent below leaves nothing for this
  // customer.
  const { externalSku: sku, provider, stock: quantity } = productByCode(DISTRIBUTED) ?? {};
  const data = [{ sku, provider, quantity, amount: 1 }];
  // Sent past the app and only after the order's review is on the screen. Done earlier, the
  // shortage could already show when the cart is bought.
  await page.request.post('/corporate/pirel/global/v1/placeOrder', { data: { data, order: 800_101 } });
  await pay(page);
  await expect(page.getByText('uno o más productos no están disponibles')).toBeVisible();
  await expect(front(page).getByText('Este producto no está disponible.')).toBeVisible();
  expect(await shop.keptCharges()).toEqual([]);

  await press(front(page), 'Comprar');
  await expect(page.getByText('¿Deseas continuar tu compra con los artículos disponibles?')).toBeVisible();
});

test('after a refused card another way to pay is open', async ({ page, shop }) => {
  await shop.signIn();
  await openPaymentStep(page);
  await chooseNewCard(page, '4000000000000002');
  await pay(page);
  await press(page.locator('ion-modal'), 'Cerrar');
  await expect(front(page)).toContainText('Fondos insuficientes');
  expect(await shop.placings()).toEqual([]);

  await expect(async () => {
    // Goes back one screen for each try until the ways to pay are in front. Looking first keeps a
    // repeated try from going back past them.
    if (!(await front(page).and(page.locator('page-payment-step3')).isVisible())) await pressBack(page);
    await expect(front(page).getByRole('radio').first()).toBeVisible({ timeout: 2000 });
  }).toPass();
  await chooseOption(page, '4444');
  await pay(page);
  await expectPlaced(page);
});

// Each code comes with the amount that it takes off the total.
for (const [code, saving] of [
  ['envioGratis', HOME_DELIVERY],
  ['A1B2C3', 5000],
] as const) {
  test(`the code ${code} lowers what is charged`, async ({ page, shop }) => {
    await shop.signIn();
    await openPaymentStep(page);
    await chooseOption(page, '1111');
    const before = await shownTotal(page);
    // An unknown code first. It must leave the total alone, or the subtraction below would not
    // come out.
    await applyCode(page, 'NADA');
    await expect(page.getByText('El código ingresado no corresponde')).toBeVisible();
    await applyCode(page, code);
    await expect(page.getByText('La orden ha sido actualizada')).toBeVisible();
    expect(await shownTotal(page)).toBe(before - saving);

    await pay(page);
    await expectPlaced(page);
    // The lower amount has to be charged, not just shown. From a total of 20000, free delivery
    // leaves 17500.
    expect(sum(await shop.keptCharges())).toBe(before - saving);
  });
}

test('when the time runs out the code is undone and the cart shows again', async ({ page, shop }) => {
  // Installed before the app loads, so that the checkout's time limit runs on the clock that the
  // test moves.
  await page.clock.install();
  await shop.signIn();
  await openPaymentStep(page);
  await chooseOption(page, '1111');
  // As it is copied out of a newsletter.
  await applyCode(page, 'QUO\u200bBI10\u00ad');
  await expect(page.getByText('La orden ha sido actualizada')).toBeVisible();

  // Minutes and seconds: one second more than a quarter of an hour.
  await page.clock.fastForward('15:01');
  await expect(front(page).getByRole('button', { name: 'Comprar' })).toBeVisible();
  // The home and the cart. The screens of the checkout have to be gone from the stack.
  await expect(stack(page)).toHaveCount(2);
  // Earlier changes to the order may still carry the code, so the last one counts: it has to take
  // the code and its discount off.
  expect((await shop.sent('ModificarOC')).at(-1)).toMatchObject({ estado: 'REC', cupon: '', descuento: '0' });
});

test('an order whose reservations expired during the checkout is not charged, although it was saved afterwards', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await openCart(page);
  await press(front(page), 'Comprar');
  // The steps of `chooseDelivery` are written out here, because the reservations must expire in
  // the middle of them: after "Comprar", which makes them, and before the order is saved again.
  await expect(front(page).getByText('Predeterminada')).toBeVisible();
  await shop.steer({ expireReservations: true });
  await press(front(page), 'Siguiente');
  await choose(page, 'Entrega a domicilio');
  await press(front(page), 'Siguiente');
  await chooseOption(page, '1111');
  await pay(page);
  await expect(page.getByText('El pago no se pudo efectuar')).toBeVisible();
  // Stricter than `keptCharges`: a charge that was made and then returned would still be among the
  // bookings.
  expect((await shop.books()).bookings).toEqual([]);
});

// The last number says how many bank pages have to be passed. BAC shows one for each of the two
// charges, the others show none.
for (const [lender, number, bankPages] of [
  ['Credix', '4417650000002701', 0],
  ['BAC', '4000000000002701', 2],
  ['Banco Nacional', '4000000000002701', 0],
] as const) {
  test(`${lender} charges the total less a discount code, in one charge for each number of months`, async ({
    page,
    shop,
  }) => {
    await shop.signIn();
    await addFinancedProduct(page, shop);
    await openPaymentStep(page);
    await chooseLender(page, lender, number);
    await expect(front(page)).toContainText(`${lender} A 3 MESES`);
    await expect(front(page).locator('section', { hasText: 'MEDIO DE PAGO' })).toContainText(lender);
    const before = await shownTotal(page);
    await applyCode(page, 'A1B2C3');
    await expect(page.getByText('La orden ha sido actualizada')).toBeVisible();
    expect(await shownTotal(page)).toBe(before - 5000);

    await pay(page);
    await passBankPages(page, shop, bankPages);
    await expectPlaced(page);
    // The cart's products fall under two numbers of months, which makes two charges. After the
    // discount is spread over them, they must still add up to exactly the total shown.
    expect(await shop.keptCharges()).toHaveLength(2);
    expect(sum(await shop.keptCharges())).toBe(before - 5000);
  });

  test(`${lender} returns the first charge when the second is refused`, async ({ page, shop }) => {
    await shop.signIn();
    await addFinancedProduct(page, shop);
    await openPaymentStep(page);
    // Changes the last four digits, so 4417650000002701 becomes 4417650000000341. With this card
    // the first charge succeeds and the second is refused.
    await chooseLender(page, lender, number.replace(/2701$/, '0341'));
    await pay(page);
    await passBankPages(page, shop, bankPages);
    // Credix leads to an error screen of its own, while the others report the refusal in a dialog
    // that has to be closed.
    if (lender === 'Credix') await arriveAt(page, 'payment-result-error');
    else await press(page.locator('ion-modal'), 'Cerrar');
    // The first charge stays in the books, marked as returned. No second booking may stand beside
    // it.
    expect((await shop.books()).bookings).toMatchObject([{ returned: true }]);
    expect(await shop.placings()).toEqual([]);
  });
}

test("BAC's verdict arrives although the phone cut the connections while the customer was in the bank's app", async ({
  page,
  shop,
}) => {
  let cut = 0;
  const sockets: WebSocketRoute[] = [];
  // Set before the app loads, since sockets that are already open are not routed.
  await page.routeWebSocket(/\/app\//, (socket) => {
    const place = sockets.push(socket);
    const server = socket.connectToServer();
    // `push` returns the new length, so sockets are numbered from 1. While `cut` is 0, all of them
    // deliver. If two are open when `cut` becomes 2, both fall silent without being closed, and
    // the third delivers again. What the app sends still reaches the server.
    server.onMessage((message) => place > cut && socket.send(message));
  });
  await shop.signIn();
  await addFinancedProduct(page, shop);
  await openPaymentStep(page);
  await chooseLender(page, 'BAC', '4000000000002701');
  await pay(page);
  await expect(page.locator('.bank-page')).toBeVisible();
  cut = sockets.length;
  // The event that a page gets when the customer returns to it. Unless the app reacts, it goes on
  // waiting at sockets that deliver nothing more.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await passBankPages(page, shop, 2);
  await expectPlaced(page);
});

test("a bank's own HTML reaches nothing of the app, and the page it leads to is the bank's", async ({
  page,
  shop,
}) => {
  const BANK = 'http://bank.localhost';
  // This page writes down the query it was called with and its own origin, so that the test can
  // read both.
  await page.route(`${BANK}/**`, (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: '<p></p><script>document.querySelector("p").textContent = location.search + self.origin</script>',
    }),
  );
  // Tries to read the title of the page around it. The browser throws if that page is out of
  // reach, and the word "nothing" stays. The script then moves on to the bank's address and takes
  // the result along as the query, so a title that could be read would show up in the text checked
  // at the end.
  const RedirectData = `<script>
    let reached = 'nothing';
    try { reached = parent.document.title; } catch {}
    location = '${BANK}/?' + reached;
  </script>`;
  await shop.steer({
    resource: '/corporate/pirel/payments/bac/v1/sale',
    answer: { IsoResponseCode: 'SP4', RedirectData },
  });
  await shop.signIn();
  await addFinancedProduct(page, shop);
  await openPaymentStep(page);
  await chooseLender(page, 'BAC', '4000000000002701');
  await pay(page);
  // A page without an origin of its own could use no cookies.
  await expect(page.frameLocator('.bank-page iframe').locator('p')).toHaveText(`?nothing${BANK}`);
});
