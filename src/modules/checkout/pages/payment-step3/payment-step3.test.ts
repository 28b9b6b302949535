/*
 * Checks what "Revisar" does on the payment step: which preselected options it refuses, what it
 * waits for, and how the list behaves while cards and lenders still arrive. Each test starts
 * signed in, with one cart line, a freight paid by card, no lenders and SINPE Móvil active, and
 * then replaces the answers it needs. Answers held back with lateResponse let a test press the
 * button while a request is pending.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, test, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { LedgerEntry } from '@/modules/ledger/model/charge';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { Freight } from '@/modules/orders/model/freight';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { openScreen, settle, setUpApp, signIn, TestApp } from '@/testing/app';
import { at } from '@/testing/at';
import { answerCart, lineRow, loadCart } from '@/testing/cart';
import { lateResponse } from '@/testing/shop';
import { Events } from '@/util/events';
import { PaymentStep3Page } from './payment-step3';

/**
 * A saved option as the shop sends it. With "S" as the third argument it is the default, so the
 * screen preselects it without a click.
 */
const option = (id_tarjeta: number, emisortarjeta: string, tarjetapredeterminada = 'N') => ({
  id_tarjeta,
  emisortarjeta,
  tarjetapredeterminada,
  nombretarjeta: 'Credix',
  tokentarjeta: `tk${id_tarjeta}`,
});
const open = () => openScreen(PaymentStep3Page, { title: 'Paso 3' });

let app: TestApp;
let cart: OpenOrder;
let state: CheckoutState;

beforeEach(async () => {
  app = setUpApp();
  signIn();
  answerCart(app.shop, [lineRow('A', 1)]);
  app.shop.on('ConsultaCuotas', []).on('EstadoSinpeQuobi', [{ estado: 'A' }]);
  cart = await loadCart();
  state = TestBed.inject(CheckoutState);
  // The cash case below rests on this freight: with the payment method TARJETA, a cash option is
  // not accepted.
  state.chooseFreight({ paymentMethod: 'TARJETA' } as Freight);
});

/**
 * Lets pending work settle before each count, so a test goes on only when exactly that many
 * options are drawn.
 */
const listed = (screen: { element: HTMLElement }, count: number) =>
  expect
    .poll(async () => (await settle(), screen.element.querySelectorAll('app-payment-option').length))
    .toBe(count);

// The third column is the answer about the state of SINPE Móvil; an Error in its place makes that
// request fail. It has no bearing on the first two cases, which are refused before the state is
// asked for.
test.each([
  ['cash, which the delivery does not take', 'cash', [], 'Por favor seleccione su medio de pago'],
  ['a lender that does not finance the order', 'installment', [], 'Por favor seleccione su medio de pago'],
  ['SINPE Móvil while it is off', 'sinpe', [{ estado: 'I' }], 'el servicio de Sinpe Móvil está inactivo'],
  [
    'SINPE Móvil when its state cannot be read',
    'sinpe',
    new Error('down'),
    'Error al conectar con nuestros servicios',
  ],
])('"Revisar" does not go on by default with %s', async (_, issuer, status, message) => {
  app.shop.on('ConsultaTarjeta', [option(1, issuer, 'S')]).on('EstadoSinpeQuobi', status);
  const screen = await open();
  await listed(screen, 1);
  await screen.press('Revisar');
  // Some messages appear as a toast and others as a question. Joining both lists proves that the
  // customer is told exactly one thing.
  expect([...app.dialogs.toasts, ...app.dialogs.questions]).toEqual([expect.stringContaining(message)]);
  expect(state.card()).toBeNull();
});

// The amounts sit on the border: 1130 is just enough for the order, and 1129 falls one short.
test.each([
  ['goes on when the transfers received cover the order', 1130, []],
  [
    'warns against paying again when the transfers received do not cover the order',
    1129,
    [expect.stringContaining('no pague de nuevo')],
  ],
])('while SINPE Móvil is off, "Revisar" %s', async (_, amount, told) => {
  const charges = [{ id: '1', method: 'sinpe', state: 'waiting', amount, receipt: {} }];
  vi.spyOn(TestBed.inject(Ledger), 'read').mockResolvedValue({ charges } as unknown as LedgerEntry);
  // The service is off in both cases, so only the transfers already received can let the customer
  // go on.
  app.shop.on('ConsultaTarjeta', [option(1, 'sinpe', 'S')]).on('EstadoSinpeQuobi', [{ estado: 'I' }]);
  const screen = await open();
  await listed(screen, 1);
  await screen.press('Revisar');
  expect(app.dialogs.questions).toEqual(told);
  // Either the customer is warned or the screen goes on, never both.
  expect(app.navigation.push).toHaveBeenCalledTimes(told.length ? 0 : 1);
});

test('"Revisar" waits for the list but for no lender, and goes on once', async () => {
  const options = lateResponse();
  // The answer about the lenders is never given, so the test would fail if "Revisar" waited for it
  // with an ordinary card.
  app.shop.on('ConsultaCuotas', lateResponse().response).on('ConsultaTarjeta', options.response);
  const screen = await open();
  await screen.press('Revisar');
  // Pressed again while the first press still waits for the list; the two together may open the
  // next screen only once.
  await screen.press('Revisar');
  options.give([option(1, 'Visa', 'S')]);
  await listed(screen, 1);
  expect(app.navigation.push.mock.calls).toEqual([['PaymentConfirmPage']]);
});

test('"Revisar" with SINPE Móvil waits for the word whether it is on offer', async () => {
  const status = lateResponse();
  app.shop.on('ConsultaTarjeta', [option(1, 'sinpe', 'S')]).on('EstadoSinpeQuobi', status.response);
  const screen = await open();
  await listed(screen, 1);
  await screen.press('Revisar');
  // The word arrives after the press. Had the button not waited, the unknown state could not have
  // led to the confirmation.
  status.give([{ estado: 'A' }]);
  await settle();
  expect(app.dialogs.questions).toEqual([]);
  expect(app.navigation.push.mock.calls).toEqual([['PaymentConfirmPage']]);
});

test("an option that the cart adds meanwhile leaves the customer's choice alone", async () => {
  const cards = [option(1, 'Visa', 'S'), option(2, 'Visa')];
  // The first request gets two cards, and the next one gets the same two with a SINPE option
  // added.
  app.shop.on('ConsultaTarjeta', cards, [...cards, option(3, 'sinpe')]);
  const screen = await open();
  await listed(screen, 2);
  // Index 1 is the second option, so the choice is card 2 and differs from the default, card 1.
  at(screen.element.querySelectorAll('input'), 1).click();
  // Fetches the longer list before the event is published, so the third option can be drawn.
  await TestBed.inject(SessionManagerService).reloadDataSet(AppConfig.session.PAYMENT_OPTION);
  TestBed.inject(Events).publish(AppConfig.event.SHOPPING_CART_SINPE_ADDED);
  await listed(screen, 3);
  await screen.press('Revisar');
  expect(state.card()?.cardId).toBe(2);
});

test('the lenders have their usual places, and one that is slow comes last', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const slow = lateResponse();
  // The first and the last option have their own name as issuer. The three between are
  // "installment" options, each named after one of the lenders below.
  const saved = ['Visa', 'BAC', 'Credix', 'Banco Nacional', 'sinpe'].map((nombretarjeta, index) => ({
    ...option(index + 1, [0, 4].includes(index) ? nombretarjeta : 'installment'),
    nombretarjeta,
  }));
  const offer = [{ id_det_config: 3, cuota: 3, estado: 'A' }];
  const lenders = ['BAC', 'Credix', 'Banco Nacional'].map((descripcion, id_config) => ({
    id_config,
    descripcion,
  }));
  app.shop.on('ConsultaTarjeta', saved).on('ConsultaCuotas', lenders);
  // Answers in the order of the requests: BAC has a plan, Credix has none, and Banco Nacional is
  // late.
  app.shop.on('ConsultaCuotasDetXArt', offer, [], slow.response);
  cart.update((order) => ({
    ...order,
    details: order.details?.map((line) => ({ ...line, installment: 'S' })),
  }));
  const screen = await open();
  await settle();
  // Keeps the first word of each row, so "Banco Nacional" is compared as "Banco".
  const rows = () => screen.texts('[role=radiogroup] > *').map((text) => text.split(' ')[0]);
  // Credix is gone because it has no plan, Banco Nacional is still unknown, and one loading
  // indicator is up.
  expect([rows(), app.dialogs.indicators]).toEqual([['XXXX-XXXX-XXXX-', 'BAC', 'Sinpe'], 1]);

  await vi.advanceTimersByTimeAsync(2000);
  await settle();
  // After two seconds the screen is uncovered although one lender has not answered.
  expect(app.dialogs.indicators).toBe(0);
  slow.give(offer);
  await settle();
  // Banco Nacional was saved before SINPE but comes after it, so the rows already on display do
  // not move.
  expect(rows()).toEqual(['XXXX-XXXX-XXXX-', 'BAC', 'Sinpe', 'Banco']);
});
