/*
 * Drives the whole one-screen checkout against a stubbed shop and checks what the customer sees,
 * what is chosen and what would be paid. A test calls `open`, which registers the shop's answers,
 * signs in, loads a cart and enters the page; the test then presses buttons by their text and
 * reads the screen, the dialogs or the shared `CheckoutState`. An answer has to be registered
 * before the step that requests it, and registering an operation again changes what later requests
 * get. An `Error` as an answer stands for a request that fails.
 */
import { TestBed } from '@angular/core/testing';
import { expect, test, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { InvoiceData } from '@/modules/checkout/providers/invoice-data';
import { Promotion } from '@/modules/checkout/providers/promotion';
import { LedgerEntry } from '@/modules/ledger/model/charge';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { Freight } from '@/modules/orders/model/freight';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { openScreen, settle, setUpApp, signIn } from '@/testing/app';
import { answerCart, lineRow, loadCart, OPEN_ORDER } from '@/testing/cart';
import { lateResponse } from '@/testing/shop';
import { Events } from '@/util/events';
import { FastCheckoutModalPage } from './fast-checkout-modal';

/**
 * The price follows from the id, so a delivery cost also tells which option is chosen: option 1
 * costs 1000 and option 2 costs 2000. The option code 'O' puts each of them in the `regular` list
 * of `FastDelivery`.
 */
const freight = (id_flete: number) => ({
  id_flete,
  monto: 1000 * id_flete,
  metodopago: 'TARJETA,EFECTIVO',
  opcionEntrega: 'O',
});
const option = (id_tarjeta: number, emisortarjeta: string, tarjetapredeterminada = 'N') => ({
  id_tarjeta,
  emisortarjeta,
  tarjetapredeterminada,
  nombretarjeta: 'BAC',
  tokentarjeta: `tk${id_tarjeta}`,
});
/**
 * Not marked as the default. Where a test finds cash selected, it came from the fallback in
 * `FastPayment`, not from the customer's own default.
 */
const CASH = option(1, 'cash');

/**
 * The description equals the `nombretarjeta` of `option`. That match gives an installment option
 * its lender, and the test with another name gets none.
 */
const LENDERS = [{ id_config: 2, descripcion: 'BAC' }];

/**
 * With no arguments this is a customer with cash only, two deliveries and no usual one. The casts
 * widen the inferred types, so that a test can pass an `Error` in place of a list.
 */
async function open({
  usual = [] as object[] | Error,
  options = [CASH] as object[] | Error,
  freights = [freight(1), freight(2)],
  lenders = LENDERS as object,
  order = {},
} = {}) {
  const app = setUpApp();
  const { shop } = app;
  answerCart(shop, [lineRow('A', 1)]);
  shop.on('ConsultaOC', [{ ...OPEN_ORDER, ...order }]);
  // Neither address is marked as the default, so the checkout starts with the first one, 3.
  shop.on(RESTConfig.WS_GET_ADDRESS_USER, [{ id_direccion: 3 }, { id_direccion: 4 }]);
  shop.on('ConsultaFletesV3', freights).on('TraeTipoEntUsr', usual);
  shop.on('ConsultaNombreXID', []);
  shop.on('ConsultaTarjeta', options).on('ConsultaCuotas', lenders);
  shop.on(
    'ConsultaCuotasDetXArt',
    [0, 6].map((cuota) => ({ id_config: 2, id_det_config: cuota, cuota, estado: 'A' })),
  );
  signIn();
  TestBed.inject(SessionManagerService).set('userInfoUpdated', true);
  const cart = await loadCart();
  // The lines are changed before the screen opens, because the page looks for lenders as soon as
  // it is entered.
  cart.update((order) => ({
    ...order,
    details: order.details?.map((line) => ({ ...line, installment: 'S' })),
  }));
  const screen = await openScreen(FastCheckoutModalPage);
  // The services behind the customer's lists load on demand.
  await vi.dynamicImportSettled();
  await settle();
  // `CheckoutState` is not among the page's own providers, so this is the instance that the page
  // itself uses, and a test can set it as well as read it.
  return { ...app, screen, cart, state: TestBed.inject(CheckoutState) };
}

// Deliveries 1 and 2 are offered. A usual 2 is found in that list; a usual 9 is not, and a failed
// request counts as no usual delivery at all, so both of these end at the first option.
test.each([
  ['the usual delivery chosen', [{ id_flete: 2 }], 2],
  ['the first delivery chosen when the usual one is not offered', [{ id_flete: 9 }], 1],
  ['the first delivery chosen when the usual one cannot be read', new Error('offline'), 1],
])('the checkout opens with %s', async (_, usual, freightId) => {
  const { state, navigation } = await open({ usual });
  expect(state.choices()).toMatchObject({
    freight: { freightId },
    address: { directionId: 3 },
    card: { issuer: 'cash' },
  });
  // The page closes itself when its load fails. The usual delivery is only a preference, so
  // failing to read it must not count as such a failure.
  expect(navigation.pop).not.toHaveBeenCalled();
});

test('an address that nobody delivers to leads to the choice of another one', async () => {
  const { state, shop, screen, navigation, dialogs } = await open({ freights: [] });
  expect(screen.texts('accordion-step:not([hidden]) .name')).toEqual(['Dirección de Envío']);
  expect(screen.texts('#direccion.open [role=status]')).toEqual([
    'No hay entregas a esta dirección. Por favor seleccione otra.',
  ]);
  // An empty list of deliveries is a successful load: the page stays open and asks nothing.
  expect([navigation.pop.mock.calls, dialogs.questions]).toEqual([[], []]);

  shop.on('ConsultaFletesV3', [freight(1)]);
  await screen.press('UTILIZAR OTRA DIRECCIÓN');
  // Does what the address book does through its `chosen` callback. Nothing is loaded until the
  // page is entered again.
  state.address.set({ directionId: 4 });
  await screen.enter();
  expect(screen.texts('accordion-step:not([hidden]) .name')).toHaveLength(4);
  expect(state.choices()).toMatchObject({ address: { directionId: 4 }, delivery: { freightId: 1 } });
});

// A saved card makes the preselection end at null before it reaches the cash fallback. The choice
// stays empty, and the press ends at the check for a way to pay.
test.each([option(2, 'Visa'), { ...option(2, 'Visa', 'S'), tokentarjeta: '' }])(
  'only who has no card pays in cash unasked: with %j, the way to pay has to be chosen',
  async (card) => {
    const { state, screen, dialogs } = await open({ options: [CASH, card] });
    // Without this the press would stop at the invoice data, which is checked before the way to
    // pay.
    vi.spyOn(TestBed.inject(InvoiceData), 'require').mockResolvedValue(true);
    expect(state.card()).toBeNull();
    await screen.press('Procesar');
    expect(dialogs).toMatchObject({ toasts: ['Por favor seleccione su medio de pago'], questions: [] });
  },
);

// The order arrives with a code and a cost of 0, so delivery 1 is made free for the address of the
// first load, 3. Each return then loads the deliveries again for the address that was set.
test('a delivery that a code has made free is free only at its own address', async () => {
  const order = { cupon: 'ENVIOGRATIS', id_flete: 1, costoentrega: 0 };
  const { state, screen, shop } = await open({ order });
  const returnWith = async (directionId: number, freights = [freight(1)]) => {
    shop.on('ConsultaFletesV3', freights);
    await screen.press('UTILIZAR OTRA DIRECCIÓN');
    state.address.set({ directionId });
    await screen.enter();
    return state.deliveryCost();
  };
  expect(await returnWith(3)).toBe(0);
  // Nobody delivers to address 5. The former option is kept meanwhile, so going back to address 3
  // finds delivery 1 free as before.
  await returnWith(5, []);
  expect(await returnWith(3)).toBe(0);
  await returnWith(5, []);
  // The elements are evaluated from left to right, so address 4 is visited first and pays the full
  // 1000, and the return to 3 costs 0 again.
  expect([await returnWith(4), await returnWith(3)]).toEqual([1000, 0]);
});

test('a delivery that a code has made free is free again after a look at another option', async () => {
  const { state, screen, shop } = await open({
    order: { cupon: 'ENVIOGRATIS', id_flete: 1, costoentrega: 0 },
  });
  // Takes a position in the list, not an id: position 0 is delivery 1, and position 1 is delivery
  // 2.
  const look = async (option: number) => {
    screen.element.querySelectorAll<HTMLElement>('delivery-choice input').item(option).click();
    await settle();
    return state.deliveryCost();
  };
  expect([await look(1), await look(0), await look(1)]).toEqual([2000, 0, 2000]);
  shop.on('ConsultaFletesV3', [freight(1), freight(2)]);
  await screen.press('UTILIZAR OTRA DIRECCIÓN');
  await screen.enter();
  // Delivery 2 was chosen before the reload and is offered again, so it is kept at 2000. The cost
  // is read before the second element clicks on the free option.
  expect([state.deliveryCost(), await look(0)]).toEqual([2000, 0]);
});

test('a delivery that a code from another phone has made free is chosen, and free here too', async () => {
  const order = { cupon: 'ENVIOGRATIS', id_flete: 2, costoentrega: 0, id_direccion: 4 };
  // Delivery 2 is not the first in the list and no usual one is set, so only the order itself can
  // have led to it.
  const { state } = await open({ order });
  expect([state.freight()?.freightId, state.deliveryCost()]).toEqual([2, 0]);
});

test('a first purchase is paid in cash, which the cart adds while the checkout opens', async () => {
  const { state, shop } = await open({ options: [] });
  expect(state.card()).toBeNull();
  // The new answer has to be in place before the event, which makes the checkout read the options
  // again. The preselection is still waiting at that point, because it ends only once it has found
  // a card.
  shop.on('ConsultaTarjeta', [CASH]);
  TestBed.inject(Events).publish(AppConfig.event.SHOPPING_CART_CASH_ADDED);
  await settle();
  expect(state.card()?.issuer).toBe('cash');
});

test('a default lender comes with its plans and the card form', async () => {
  const { state, screen } = await open({ options: [CASH, option(2, 'installment', 'S')] });
  // The plans answered by `open` are 0 and 6 for lender 2, and product A, the only line of the
  // cart, gets the 6.
  expect(state.choices()?.financing).toMatchObject({ lender: { descripcion: 'BAC' }, months: { A: 6 } });
  expect(screen.field('Número de tarjeta')).toBeDefined();
});

test('"Procesar" waits until it is known whether the default lender finances the order, and names each charge', async () => {
  const late = lateResponse();
  const { dialogs, screen } = await open({
    options: [CASH, option(2, 'installment', 'S')],
    lenders: late.response,
  });
  await screen.press('Procesar');
  // While the lenders are unknown the default is undecided. The press waits, and neither complains
  // about a missing choice nor asks for a confirmation.
  expect(dialogs).toMatchObject({ toasts: [], questions: [] });
  late.give(LENDERS);
  // Polls, because the answer still has to pass through the choice of the card and the loading of
  // its plans before the question appears.
  await expect
    .poll(() => dialogs.questions)
    .toEqual(['Se harán 2 cobros: ₡1,000 de contado y ₡1,130 a 6 meses. ¿Deseas proceder con la compra?']);
});

test('a default lender that finances nothing in the cart is not chosen', async () => {
  const options = [CASH, { ...option(2, 'installment', 'S'), nombretarjeta: 'Credix' }];
  const { state, screen, dialogs } = await open({ options });
  expect(state.card()?.issuer).toBe('cash');

  // The option can still be chosen by hand. The press then looks for its lender, finds none, and
  // gives the same message as when nothing is chosen.
  screen.element.querySelector<HTMLElement>('payment-choice input')?.click();
  await settle();
  expect(screen.element.querySelector('app-card-form')).toBeNull();
  await screen.press('Procesar');
  expect(dialogs).toMatchObject({ toasts: ['Por favor seleccione su medio de pago'], questions: [] });
});

test('cash is listed whenever the chosen delivery takes it', async () => {
  const { state, screen } = await open({ options: [CASH, option(2, 'Visa', 'S'), option(3, 'sinpe')] });
  const change = async (paymentMethod: string) => {
    state.chooseFreight({ ...state.freight(), paymentMethod } as Freight);
    await settle();
    return screen.texts('payment-choice app-payment-option b').includes('Efectivo');
  };
  // The properties are evaluated in order: cash first disappears with a delivery that takes cards
  // only, then returns with one that takes both.
  expect({ cards: await change('TARJETA'), both: await change('TARJETA,EFECTIVO') }).toEqual({
    cards: false,
    both: true,
  });
});

test('a lender that the cart adds to the open list comes last, and the choice stays marked', async () => {
  const { screen, shop } = await open();
  // The payment section has to be open before the lender arrives, since the test is about a list
  // that the customer is already looking at.
  await screen.press('Editar pago');
  shop.on('ConsultaTarjeta', [CASH, option(2, 'installment')]);
  await TestBed.inject(SessionManagerService).reloadDataSet(AppConfig.session.PAYMENT_OPTION);
  TestBed.inject(Events).publish(AppConfig.event.SHOPPING_CART_SINPE_ADDED);
  await settle();
  expect(screen.texts('payment-choice app-payment-option b')).toEqual(['Efectivo', 'BAC EN CUOTAS']);
  expect(screen.element.querySelectorAll('payment-choice input:checked')).toHaveLength(1);
});

test('lenders that could not be read are looked up again when the ways to pay open', async () => {
  const options = [CASH, option(2, 'installment')];
  const { screen, shop } = await open({ options, lenders: new Error('offline') });
  // An installment option whose lender is unknown is left out of the list.
  expect(screen.texts('payment-choice app-payment-option b')).toEqual(['Efectivo']);
  shop.on('ConsultaCuotas', LENDERS);
  // Opening the payment section repeats a failed search for lenders, so the working answer is
  // registered before this press.
  await screen.press('Editar pago');
  expect(screen.texts('payment-choice app-payment-option b')).toEqual(['Efectivo', 'BAC EN CUOTAS']);
});

test('installments are not offered for confirmation while a line has no plans', async () => {
  const { state, screen, shop, dialogs } = await open({ options: [option(2, 'installment', 'S')] });
  // Drops the plans that the opening has loaded. The press has to ask for them again, and that
  // request fails, so the question is never reached.
  state.plans.set({});
  shop.on('ConsultaCuotasDetXArt', new Error('offline'));
  await screen.press('Procesar');
  expect([dialogs.questions, dialogs.toasts]).toEqual([[], [expect.stringContaining('Error al conectar')]]);
});

test('a cancelled editor changes nothing, and a card that is typed again replaces its entry', async () => {
  const { state, screen, shop, navigation } = await open();
  // A card pays this order also when the shop could not store it.
  shop.on('ModificarTarjeta', new Error('offline'), [{ estado: 0 }]);
  // Without a card the editor closes and `accept` is never called, as when the customer cancels.
  // Every typed card gets the same code and expiry date, which is how a second attempt is
  // recognised as the same card.
  const add = async (card?: object) => {
    navigation.openModal.mockImplementationOnce(async (_, params) => {
      const { accept } = params as { accept: (card: object) => Promise<unknown> };
      if (card) await accept({ ccvCode: '737', expirationDate: '04-31', ...card });
    });
    screen.field('TARJETA DE CRÉDITO / DÉBITO').click();
    await settle();
  };
  await add();
  expect(state.card()?.issuer).toBe('cash');

  await add({ cardNumberMask: 'mistyped' });
  await add({ cardNumberMask: 'right' });
  // The first attempt could not be stored and the second could. Both were usable, but only the
  // second is left in the list.
  expect(screen.texts('payment-choice app-payment-option b')).toEqual(['Efectivo', 'right']);
  expect(state.card()).toMatchObject({ cardNumberMask: 'right', issuer: 'customer' });
  expect(state.card()?.cardId).toBeUndefined();
});

test('without its payment options nothing is paid, and they can be asked for again', async () => {
  const { state, screen, shop, dialogs } = await open({ options: new Error('offline') });
  vi.spyOn(TestBed.inject(InvoiceData), 'require').mockResolvedValue(true);
  await screen.press('Procesar');
  expect(dialogs.toasts).toEqual(['Por favor seleccione su medio de pago']);

  shop.on('ConsultaTarjeta', [CASH]);
  await screen.press('Presiona para reintentar.');
  // No card had been found so far, so the preselection is still active and picks cash as soon as
  // the options arrive.
  expect(state.card()?.issuer).toBe('cash');
});

test('SINPE Móvil opens its screen only with invoice data, while the shop takes it and its distributor has the goods', async () => {
  const { screen, shop, dialogs, navigation, cart } = await open({ options: [option(5, 'sinpe', 'S')] });
  cart.updateLines(8, (lines) => lines.map((line) => ({ ...line, sku: 'X1' })));
  // Several answers are given one after another, and the last one stays. The second press gets
  // 'I', the third and fourth get 'A'; the goods are first asked for on the third press, which
  // fails, and are found on the fourth.
  shop.on(RESTConfig.WS_SINPE_GET_STATUS, [{ estado: 'I' }], [{ estado: 'A' }]);
  shop.on(RESTConfig.WS_CONSULT_ARTICLES_BUNDLE_EXTERNAL, new Error('offline'), [{ InStock: 5 }]);
  await screen.press('Procesar');
  expect(dialogs.toasts).toEqual([expect.stringContaining('Factura Electrónica')]);
  expect(navigation.push).not.toHaveBeenCalled();

  shop.on(RESTConfig.WS_SECURITY_MODIFY_USER, [{ estado: 0 }]);
  navigation.openModal.mockResolvedValueOnce({ result: { feFullName: 'Ana Mora' } });
  await screen.press('Editar información');
  await screen.press('Procesar');
  expect(dialogs.questions).toEqual([expect.stringContaining('Sinpe Móvil está inactivo')]);
  await screen.press('Procesar');
  expect(dialogs.toasts.at(-1)).toContain('uno o más productos no están disponibles');
  expect(navigation.push).not.toHaveBeenCalled();
  await screen.press('Procesar');
  expect(navigation.push.mock.calls).toEqual([['PaymentSinpePage']]);
  // The one question is about the inactive service. The purchase itself is not confirmed, because
  // the invoice data was edited just before.
  expect(dialogs.questions).toHaveLength(1);
});

test('a line without units, which is not charged, does not count in the total that is shown', async () => {
  const { state, screen, cart } = await open();
  // Taken before the line is added. The added line has a quantity of 0 but a discount of 500, so
  // counting it would not go unnoticed.
  const { total } = state.totals();
  const unreserved = { productCode: 'B', quantity: 0, discount: 500 };
  cart.update((order) => ({ ...order, details: [...cart.lines(), unreserved] }));
  await screen.enter();
  expect([state.totals().total, state.lines().length]).toEqual([total, 1]);
});

test('an order that is paid but not saved keeps its code and its choices, and is left for the cart', async () => {
  const { state, screen, cart, dialogs, navigation } = await open();
  cart.update((order) => ({ ...order, coupon: 'PROMO', orderDiscount: 400 }));
  // Read after the code is in the order, so that the 400 discount is already part of the total
  // that must not change.
  const { total } = state.totals();
  // Makes the ledger report an authorised payment. Entering the page again is what lets the
  // checkout notice it.
  vi.spyOn(TestBed.inject(Ledger), 'read').mockResolvedValue({ authorization: 'A1' } as LedgerEntry);
  await screen.enter();
  expect(screen.texts('accordion-step .name')).toEqual(['Confirmación']);

  // The page provides its own `Promotion`, so the instance has to come from the page's injector,
  // not from `TestBed`.
  const promotion = screen.fixture.debugElement.injector.get(Promotion);
  promotion.giftCardCode.set('OTRO');
  await promotion.applyUserGiftCard();
  expect(state.totals().total).toBe(total);

  await screen.press('Cancelar');
  expect([navigation.push.mock.calls[0]?.[0], dialogs.questions]).toEqual(['CartPage', []]);
});
