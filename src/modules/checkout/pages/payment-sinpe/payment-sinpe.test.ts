/*
 * Plays the SINPE Móvil screen against a simulated bank and shop, with order 812 over 10,000
 * colones. A typical test sets the transfers that the bank lists, opens the screen with a payer,
 * completes the order and compares modals, requests and the state of the order. `beforeEach`
 * builds `app` and `bank` anew, but `screen` is set only when a test opens one, so `open` or
 * `openScreen` has to come before `complete`.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { Freight } from '@/modules/orders/model/freight';
import { PAYMENT_UNKNOWN } from '@/modules/payments/model/payment-messages';
import { OrderPayment } from '@/modules/payments/providers/order-payment';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { openScreen, settle, setUpApp, signIn, TestApp, TestScreen } from '@/testing/app';
import { at } from '@/testing/at';
import { TestBank, transfersOf } from '@/testing/bank';
import { ADDRESS, ORDER } from '@/testing/payments';
import { DAY_MS } from '@/util/date-utils';
import { PaymentSinpePage } from './payment-sinpe';

const {
  WS_SINPE_GET_INFO: INFO,
  WS_SINPE_GET_TOKEN: TOKEN,
  WS_SINPE_CONSULTA_PAGO: LOOK_UP,
  WS_SINPE_VINCULAR_PAGO: PAIR,
} = RESTConfig;
const TYPE = 'SELECCIONE TIPO DE ID';
const NUMBER = 'Identificación (Dueño de la cuenta)';
const BANK_FAILED = 'Se presentó un problema al realizar la solicitud, por favor intente más tarde';
const failure = new Error('down');

let app: TestApp;
let bank: TestBank;
let screen: TestScreen<PaymentSinpePage>;

beforeEach(() => {
  bank = new TestBank();
  bank.lines = [{ articulo: 'A', cantidad: 1 }];
  app = setUpApp();
  bank.answerOn(app.shop);
  app.shop.on(RESTConfig.WS_SEARCH_ID, [{ Nombre: 'ANA MORA' }]);
  signIn();
  // One untaxed line of 10,000 and free freight make the total equal to the price, so the amounts
  // in the tests can be read as plain differences from 10,000.
  const details = [{ productCode: 'A', quantity: 1, price: 10_000, tax: 0, sku: 'N' }];
  TestBed.inject(OpenOrder).update(() => ({ ...ORDER, details }));
  const state = TestBed.inject(CheckoutState);
  state.address.set(ADDRESS);
  state.chooseFreight({ amount: 0, amountWithNoTax: 0, tax: 0 } as Freight);
  state.chooseCard({ issuer: 'sinpe' });
});

/**
 * Opening again within a test leaves the shop, the bank and the order as they are, so it acts as a
 * return to the same purchase, possibly with another payer.
 */
async function open(type = 'CÉDULA DE IDENTIDAD', number = '1-2345-6789') {
  screen = await openScreen(PaymentSinpePage);
  await screen.fill({ [TYPE]: type, [NUMBER]: number });
}

/**
 * The answer to the dialog has to be set before the press, because the question comes up while the
 * press is being worked off. `settle` lets the remaining work finish before a test looks at the
 * outcome.
 */
async function complete() {
  app.dialogs.willPress('Aceptar');
  await screen.press('COMPLETAR ORDEN');
  await settle();
}

/**
 * Reduces each opened modal to one entry: just the name for the result page, which in these tests
 * marks a placed order, and the parameters for any other modal, so that its amounts can be
 * compared.
 */
const modals = () =>
  app.navigation.openModal.mock.calls.map(([name, params]) => (name === 'PaymentResultPage' ? name : params));
const paired = () => app.shop.sent(PAIR).map(({ codReferencia }) => codReferencia);

it("pairs and records the transfer, places the order, and writes the till's password to no log or store", async () => {
  const transfer = {
    codReferenciaBanco: 'B0',
    idClienteOrigen: '123456789',
    fechaRecibido: '2026-03-05T15:30:00',
  };
  // The transfer exceeds the order by 100, and the test expects no notice of it. The next test
  // sends 10,101 and does expect one.
  bank.transfers = [{ codReferencia: 'T0', monto: 10_100, ...transfer }];
  await open();
  expect(screen.texts('.holder')).toEqual(['ANA MORA']);
  await complete();

  const till = '"IdCaja":12,"IdCajero":"34","CodigoInterno":false';
  // Comparing the JSON text also fixes the types: `IdCaja` goes out as a number and `IdCajero` as
  // a string. The typed 1-2345-6789 is looked up with a leading zero.
  expect([TOKEN, LOOK_UP, PAIR].map((address) => JSON.stringify(app.shop.sent(address)))).toEqual([
    '[{"username":"till-user","password":"till-password"}]',
    `[{"idClienteOrigen":"01-2345-6789","Moneda":1,"Monto":10000,${till}}]`,
    `[{"codReferencia":"T0",${till}}]`,
  ]);
  // These two requests carry their data in the address, so they are found by the reference in it.
  // Both name the 10,100 that arrived, and the first one also names the 10,000 of the order.
  expect(app.shop.addresses.filter((address) => address.includes('=T0')).map(decodeURIComponent)).toEqual([
    'AplicaSinpeQuobi?codreferencia=T0&codreferencia_banco=B0&cliente_sinpe=123456789&monto=10100' +
      '&fecharecibo=05/03/2026 03:30:00&idcliente_quobi=5&idordencompra=812&monto_orden=10000&estarjetaregalo=N&medio=APP',
    'BitSinpe_Quobi?codReferencia=T0&cliente_sinpe=123456789&monto=10100&idOrden=812&cliente_quobi=5' +
      '&mensaje=Se vinculo correctamente el pago T0&medio=APP',
  ]);
  expect(bank.order).toMatchObject({ estado: 'PROC', metodopago: 'sinpe', total: '10000' });
  expect(modals()).toEqual(['PaymentResultPage']);
  // The till's user name and password both start with "till-", so one search covers the two of
  // them.
  expect(
    JSON.stringify([app.shop.sent(RESTConfig.WS_ADD_PURCHASE_LOG), [...app.store.values]]),
  ).not.toContain('till-');
});

it('tells of an over-payment only once the order is placed, which pairs nothing again', async () => {
  bank.transfers = transfersOf(10_101);
  // The save fails once and then succeeds. The first press therefore pairs T0 without placing the
  // order, and no surplus may be named yet. The second press places it and names 10,101 - 10,000 =
  // 101 before the result page opens. A single T0 after both presses shows that the pairing was
  // remembered.
  app.shop.on(RESTConfig.WS_MODIFY_PURCHASE_ORDER, failure, [{ estado: 0 }]);
  await open();
  await complete();
  expect(modals()).toEqual([]);

  await complete();
  expect(paired()).toEqual(['T0']);
  expect(modals()).toEqual([
    { data: { orderTotal: 10_000, paymentsTotal: 10_101, overPayment: 101 } },
    'PaymentResultPage',
  ]);
});

it('places an order that transfers with fractions of a colón cover exactly', async () => {
  // These add up to exactly 10,000: 5,175.06 after two, 7,607.28 after three. Binary floating
  // point cannot hold such fractions exactly, so a plain sum may land just beside the total, and
  // the order still has to be placed.
  bank.transfers = transfersOf(2763.41, 2411.65, 2432.22, 2392.72);
  await open();
  await complete();
  expect(modals()).toEqual(['PaymentResultPage']);
});

it('asks for a whole colón where céntimos are missing', async () => {
  bank.transfers = transfersOf(9999.6);
  app.shop.on(INFO, [
    { id_caja: 12, id_usuario: '34', usuario: 'till-user', usr_contrasena: 'till-password' },
  ]);
  await open();
  await complete();
  // The 9,999.6 received is shown rounded down and the missing 0.4 rounded up to ₡1. The further
  // colón brings the sum to 10,000.6, and the surplus of 0.6 gets no notice.
  expect(screen.texts('section').join()).toMatch(/Ya recibimos ₡9,999 .* pago de ₡1 /);
  bank.transfers.push({ codReferencia: 'T1', monto: 1 });
  await complete();
  expect(modals().slice(1)).toEqual(['PaymentResultPage']);
});

it('gives the service a reference back with the type in which it came', async () => {
  // The reference is a number here, so the comparison fails if it is turned into text on its way
  // to the pairing.
  bank.transfers = [{ codReferencia: 20_260_305_001, monto: 10_000 }];
  await open();
  await complete();
  expect([paired(), modals()]).toEqual([[20_260_305_001], ['PaymentResultPage']]);
});

it('asks for no further transfer, nor for the payer, when only the save is missing', async () => {
  bank.transfers = transfersOf(10_000);
  app.shop.on(RESTConfig.WS_MODIFY_PURCHASE_ORDER, failure, [{ estado: 0 }]);
  await open();
  expect(screen.texts('section').join()).toContain('Realice su pago');
  await complete();
  expect(screen.texts('section').join()).not.toContain('Realice su pago');

  // This visit fills in no payer. The press must still place the order, because the money is
  // complete and only the save is repeated; T0 stays paired just once.
  screen = await openScreen(PaymentSinpePage);
  await settle();
  expect(screen.texts('section').join()).toContain('Ya recibimos su pago');
  await complete();
  expect([paired(), modals()]).toEqual([['T0'], ['PaymentResultPage']]);
});

it('leads to the cart once the customer knows that the shop has given the paid order up', async () => {
  TestBed.inject(SessionManagerService).setCheckoutProcessStarted(true);
  bank.transfers = transfersOf(10_000);
  // Changes the order to "ANU" before the save fails, so the error itself does not say that the
  // order is lost. The test expects one message and then a single move to the cart.
  app.shop.on(RESTConfig.WS_MODIFY_PURCHASE_ORDER, () => {
    bank.order = { ...bank.order, estado: 'ANU' };
    return failure;
  });
  await open();
  await complete();
  expect(modals()).toMatchObject([{ message: PAYMENT_UNKNOWN }]);
  expect(app.navigation.push.mock.calls.map(([name]) => name)).toEqual(['CartPage']);
});

it('goes on pairing after a refusal, and then asks only for what is still missing', async () => {
  bank.transfers = transfersOf(3000, 4000, 3000);
  // Faults are used up call by call: T0 is paired, T1 is declined, and T2 is tried all the same.
  bank.faults = { [PAIR]: ['none', 'declined'] };
  await open();
  await complete();
  expect(paired()).toEqual(['T0', 'T1', 'T2']);
  expect(app.shop.addresses.map(decodeURIComponent)).toContain(
    'BitSinpe_Quobi?codReferencia=T1&cliente_sinpe=1-2345-6789&monto=10000&idOrden=812&cliente_quobi=5' +
      '&mensaje=Se presenta error en el pago: No vinculado',
  );

  // T1 now counts with 1,500 in place of 4,000. That makes 3,000 + 1,500 + 3,000 = 7,500, so 2,500
  // is missing and the order stays in "REC".
  at(bank.transfers, 1).monto = 1500;
  await complete();
  expect(modals()).toEqual([
    { data: { error: { code: 5, description: 'No vinculado' }, codOrder: 812 } },
    { data: { orderTotal: 10_000, paymentsTotal: 7500, owedTotal: 2500 } },
  ]);
  expect(screen.texts('li:first-child b:first-child, .total b')).toEqual(['₡2,500', '₡2,500']);
  expect(bank.order['estado']).toBe('REC');
});

const OWN = '1-2345-6789';
const RELATIVE = '2-2222-2222';
/**
 * The common first press: 8,000 of 10,000 have arrived, so both the screen and the notice name
 * 2,000.
 */
const PART = [OWN, { T0: 8000 }, '₡2,000', 2000] as const;

/**
 * One tuple for each press of "COMPLETAR ORDEN", with three days between them. `rest` is what the screen asks for
 * afterwards, and `missing` is the amount in the notice. The service never pairs a transfer whose reference begins
 * with "X".
 */
it.each<
  [
    string,
    ...(readonly [payer: string, listed: Record<string, number> | Error, rest: string, missing?: number])[],
  ]
>([
  ['the service is out of reach', PART, [OWN, failure, '₡2,000']],
  ['the service lists nothing', PART, [OWN, {}, '₡2,000']],
  ["somebody else's identification is typed", PART, ['1-2345-6798', {}, '₡2,000']],
  ['a relative sends the rest, which does not count', PART, [RELATIVE, { T1: 2000 }, '₡2,000', 2000]],
  [
    'a relative has sent more than the customer, and only that transfer counts',
    PART,
    [RELATIVE, { T1: 9000 }, '₡1,000', 1000],
  ],
  ['the first transfer was returned', PART, [OWN, { T1: 2000 }, '₡8,000', 8000]],
  [
    'the whole sum has arrived, although the service refuses to pair it',
    [OWN, { X0: 10_000 }, '₡0'],
    [RELATIVE, { T1: 500 }, '₡0'],
  ],
  [
    'a transfer that the service refused to pair was returned',
    [OWN, { X0: 10_000 }, '₡0'],
    [OWN, {}, '₡10,000'],
  ],
  [
    'the service refuses to pair one of two transfers',
    [OWN, { X0: 6000, T1: 4000 }, '₡0'],
    [OWN, { X0: 6000, T2: 6000 }, 'placed'],
  ],
])('asks only for the money that is still missing when %s', async (_, ...presses) => {
  const now = Date.now();
  // Only `Date.now` is replaced, so real timers go on running and `settle` still works.
  const clock = vi.spyOn(Date, 'now');
  app.shop.on(PAIR, ({ codReferencia }) => ({ codRespuesta: String(codReferencia).startsWith('X') ? 7 : 0 }));
  for (const [index, [payer, listed, rest, missing]] of presses.entries()) {
    clock.mockReturnValue(now + index * 3 * DAY_MS);
    const pagos = Object.entries(listed).map(([codReferencia, monto]) => ({ codReferencia, monto }));
    // Each press replaces the whole list, so a transfer can disappear from it. The rows expect
    // different outcomes: after T0 was paired, an empty list still leaves ₡2,000 to pay, while a
    // refused X0 that is no longer listed brings the rest back to ₡10,000. If another transfer of
    // the same payer is listed without T0, then T0 no longer counts, and 10,000 - 2,000 = 8,000 is
    // missing.
    app.shop.on(LOOK_UP, listed instanceof Error ? listed : { pagos });
    await open(undefined, payer);
    // Drops the modals of earlier presses and of opening the screen, so the comparison below
    // covers this press alone.
    app.navigation.openModal.mockClear();
    await complete();
    // A placed order is recognised by its state, and only otherwise is the rest read from the
    // screen.
    expect(bank.order['estado'] === 'PROC' ? 'placed' : screen.texts('.total b')[0]).toBe(rest);
    // Rows without `missing` check the rest alone and leave open which modals appear.
    if (!missing) continue;
    const data = { orderTotal: 10_000, paymentsTotal: 10_000 - missing, owedTotal: missing };
    expect(modals()).toEqual([{ data }]);
  }
  clock.mockRestore();
});

it('names the surplus when a second transfer pays the order because the first one cannot be paired', async () => {
  bank.transfers = transfersOf(10_000, 10_000);
  // T0 is refused and T1 pays the order by itself. T0 has arrived nevertheless, so the notice
  // counts 20,000 received and a surplus of 10,000.
  app.shop.on(PAIR, ({ codReferencia }) => ({ codRespuesta: codReferencia === 'T0' ? 7 : 0 }));
  await open();
  await complete();
  expect(modals()).toEqual([
    { data: { orderTotal: 10_000, paymentsTotal: 20_000, overPayment: 10_000 } },
    'PaymentResultPage',
  ]);
});

it.each([
  ['names the surplus when the customer then sends the whole sum', { T0: 8000, T1: 10_000 }, 8000],
  ['names no surplus when the customer also pays for another purchase', { T0: 8000, T1: 2000, T2: 5000 }, 0],
])('after a partial transfer, %s', async (_, listed, owed) => {
  app.shop.on(PAIR, { codRespuesta: 0 });
  const pagos = Object.entries(listed).map(([codReferencia, monto]) => ({ codReferencia, monto }));
  // The first look-up lists only T0, the second all transfers. In the first row T1 covers the
  // order alone, which leaves the 8,000 of T0 as surplus. In the second row T0 and T1 make exactly
  // 10,000, so the 5,000 of T2 is taken for another purchase and not named.
  app.shop.on(LOOK_UP, { pagos: pagos.slice(0, 1) }, { pagos });
  await open();
  await complete();
  app.navigation.openModal.mockClear();
  await complete();
  // `owed` is the surplus that the notice has to name, and 0 means that no notice is expected.
  const surplus = { data: { orderTotal: 10_000, paymentsTotal: 10_000 + owed, overPayment: owed } };
  expect(modals()).toEqual([...(owed ? [surplus] : []), 'PaymentResultPage']);
});

it("counts a transfer once, however its payer's number is typed", async () => {
  bank.transfers = transfersOf(8000);
  await open();
  await complete();
  app.navigation.openModal.mockClear();
  bank.transfers.push({ codReferencia: 'T1', monto: 2000 });
  // The same number with another type, a leading zero, a left-to-right mark in front and a
  // no-break space behind. Both spellings have to be looked up as 01-2345-6789. If T0 counted once
  // for each spelling, the sum would be 18,000 and not 10,000.
  await open('OTROS', '\u200e01-2345-6789\u00a0');
  await complete();
  expect(app.shop.sent(LOOK_UP).map(({ idClienteOrigen }) => idClienteOrigen)).toEqual(
    Array(2).fill('01-2345-6789'),
  );
  expect(modals()).toEqual(['PaymentResultPage']);
});

it("counts a transfer once whose pairing was not answered, however its payer's number is typed", async () => {
  bank.transfers = transfersOf(8000);
  await open();
  await complete();
  bank.transfers.push({ codReferencia: 'T1', monto: 2000 });
  // The pairing of T1 gets no answer, yet its money counts: 8,000 + 2,000 = 10,000. T0 must not be
  // added a second time under the new spelling.
  bank.faults = { [PAIR]: ['lost'] };
  await open('OTROS', '01-2345-6789');
  await complete();
  expect(screen.texts('.received')).toEqual(['Ya recibimos ₡10,000 de la cuenta de 01-2345-6789.']);
});

it('names the account from which the rest has to come, and what is lost with the purchase', async () => {
  bank.transfers = transfersOf(8000);
  await open();
  await complete();
  // No payer is typed on this visit, so the amount and the account shown can only come from what
  // was kept of the first one.
  screen = await openScreen(PaymentSinpePage);
  await settle();
  expect(screen.texts('section p')).toContain('Ya recibimos ₡8,000 de la cuenta de 1-2345-6789.');
  expect(screen.texts('li')[0]).toMatch(
    /^Realice su pago de ₡2,000\s+desde la misma cuenta\s+vía SINPE Móvil/,
  );
  // This sets the answer to the coming question. The next line presses the screen's own button,
  // which has the same label.
  app.dialogs.willPress('Cancelar');
  await screen.press('Cancelar');
  expect(app.dialogs.questions.at(-1)).toMatch(
    /^Ya recibimos ₡8,000 por SINPE Móvil.*¿Deseas cancelar tu compra\?$/,
  );
});

it('asks for nothing more when the answer to the last pairing was lost', async () => {
  bank.transfers = transfersOf(6000, 4000);
  // Without an answer, T1 may or may not have been paired. Asking for its 4,000 again could make
  // the customer pay twice, so the screen shows ₡0 and the message says that the outcome is
  // unknown.
  bank.faults = { [PAIR]: ['none', 'lost'] };
  await open();
  await complete();
  expect(modals()).toMatchObject([{ message: PAYMENT_UNKNOWN }]);
  expect(screen.texts('.total b')).toEqual(['₡0']);
  expect(screen.texts('ol').join()).not.toContain('Realice su pago');
});

it('after a partial transfer, names the money received and asks before the order is paid another way', async () => {
  bank.transfers = transfersOf(8000);
  await open();
  await complete();
  const now = Date.now();
  const clock = vi.spyOn(Date, 'now').mockReturnValue(now + 3 * DAY_MS);
  const choices = TestBed.inject(CheckoutState).choices();
  if (!choices) throw new Error('Nothing is chosen');
  // Calls `pay` directly with a different card, because the SINPE Móvil screen offers no other way
  // to pay. The order has to keep "REC" when the customer does not agree.
  const result = await TestBed.inject(OrderPayment).pay(async () => ({
    ...choices,
    card: { issuer: 'cash' },
  }));
  expect(app.dialogs.questions.at(-1)).toContain('Ya recibimos ₡8,000 por SINPE Móvil');
  expect([result.kind, bank.order['estado']]).toEqual(['cancelled', 'REC']);
  clock.mockRestore();
});

it.each([
  [
    'the shop has no settings for SINPE Móvil',
    INFO,
    [],
    'Error al conectar con nuestros servicios. Intente nuevamente más tarde(ERR02)',
  ],
  ['the service gives no token', TOKEN, null, `${BANK_FAILED}(ERR03)`],
  ['the transfers cannot be looked up', LOOK_UP, failure, `${BANK_FAILED}(ERR04)`],
  ['the response lists no transfers', LOOK_UP, {}, 'Pago no encontrado.(ERR08)'],
])('alerts when %s', async (_, address, answer, alert) => {
  // Replaced before `open`, because the screen already reads its settings on entering. Besides the
  // alert, the test checks that nothing was paired and that no loading indicator is left.
  app.shop.on(address, answer);
  await open();
  await complete();
  expect([app.dialogs.questions.at(-1), paired(), app.dialogs.indicators]).toEqual([alert, [], 0]);
});

it('reads the settings at the press when they were out of reach before', async () => {
  app.shop.on(RESTConfig.WS_SINPE_GET_PHONE_NUMBER, failure);
  await open('OTROS', 'AB12');
  expect(app.dialogs.questions).toEqual([expect.stringContaining('(ERR01)')]);
  await complete();
  expect(app.shop.sent(LOOK_UP)).toMatchObject([{ idClienteOrigen: 'AB12' }]);
  // An empty list of transfers leads to this modal, whereas a response without any list leads to
  // the alert ERR08 in the test above.
  expect(modals()).toEqual([
    { data: { error: { code: '999', description: 'Pago no encontrado' }, codOrder: 812 } },
  ]);
});

it.each([
  ['OTROS', '', 'Por favor ingrese el número de identificación del dueño de la cuenta'],
  ['CÉDULA JURÍDICA', '3-101-12345', 'La Cédula Jurídica debe estar compuesta por 10 dígitos'],
])('sends nothing for %s "%s"', async (type, number, toast) => {
  // The legal identification has 9 digits where 10 are needed. That no token was requested shows
  // that the form stopped the press before the service was involved.
  await open(type, number);
  await complete();
  expect([app.dialogs.toasts, app.shop.sent(TOKEN)]).toEqual([[toast], []]);
});

it('frames a refused identification until the customer enters the field', async () => {
  await open(undefined, '1-23');
  await complete();
  const field = screen.field(NUMBER);
  // The event bubbles as a real `focusin` does, so listeners on outer elements notice it too. The
  // attribute is read from the input in both calls, even when the event starts at the surrounding
  // component.
  const isFramed = async (entered: Element | null) => {
    entered?.dispatchEvent(new FocusEvent('focusin', { bubbles: true }));
    await settle();
    return field.getAttribute('aria-invalid');
  };
  // The focus comes back to the component after the message.
  expect([await isFramed(field.closest('app-field')), await isFramed(field)]).toEqual(['true', 'false']);
});
