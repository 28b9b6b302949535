/*
 * Runs purchases through `Reservation` against a fake shop that records the requests, on a fake
 * clock. The tests follow a purchase from reserving units and saving quantities to its end by
 * expiry, by the customer leaving or by a payment. They check three things together: the outcome
 * or expiry that is told, whether the checkout still counts as started, and which units were
 * reserved, saved and released. Each test starts with a loaded cart of two lines and replaces
 * single answers of the shop to provoke a case.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { settings } from '@/config/settings';
import { LedgerEntry } from '@/modules/ledger/model/charge';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { PaymentTurn } from '@/modules/ledger/providers/payment-turn';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { settle, setUpApp, signIn } from '@/testing/app';
import { answerCart, lineRow, loadCart, OPEN_ORDER } from '@/testing/cart';
import { lateResponse, TestShop } from '@/testing/shop';
import { Events } from '@/util/events';
import { CartLines } from './cart-lines';
import { LineProducts } from './line-products';
import { OpenOrder } from './open-order';
import { Reservation } from './reservation';

const MINUTE = 60_000;
const SEARCH_STOCK = `${settings.corporateServicesBase}/pirel/order/v1/updateStockAlgProductsByIdOrder`;

let shop: TestShop;
let cart: OpenOrder;
let reservation: Reservation;
let expiries: string[];

/**
 * Shortens each recorded request to quantity and product, so two units of A read "2 A". The order
 * of the requests is kept, and the tests compare it.
 */
const sent = (resource: string) =>
  shop.sent(resource).map((line) => [line['cantidad'], line['articulo']].join(' '));
const isStarted = () => TestBed.inject(SessionManagerService).isCheckoutProcessStarted();

beforeEach(async () => {
  // Comes before the app is set up, so that its timers and its deadline use the fake clock.
  vi.useFakeTimers();
  ({ shop } = setUpApp());
  signIn();
  // The line of A asks for 5 units while 2 are available, so a purchase has to lower it to 2. B
  // can be had in full.
  answerCart(shop, [lineRow('A', 5), lineRow('B', 1)], { A: { udsdisponibles: 2 } });
  shop.on(SEARCH_STOCK, {});
  cart = await loadCart();
  // Loading the cart leaves its lines without products. This attaches them, and with them the 2
  // available units of A.
  await TestBed.inject(LineProducts).refresh();
  reservation = TestBed.inject(Reservation);
  expiries = [];
  reservation.setExpirationCallback((expiry) => expiries.push(expiry));
});
afterEach(() => vi.useRealTimers());

it('holds what is in stock for fifteen minutes by the clock', async () => {
  expect(await reservation.startPurchase()).toEqual({ outcome: 'started' });
  expect([sent('ReservaArticulo'), sent('ModificaDetOC')]).toEqual(Array(2).fill(['2 A', '1 B']));

  // Timers stand still in the background.
  vi.setSystemTime(Date.now() + 14 * MINUTE);
  // The clock now shows 14:59. One second is left, which is not less than a tick, so the countdown
  // goes on; the next tick finds nothing left and ends it.
  await vi.advanceTimersByTimeAsync(MINUTE - 1000);
  expect(expiries).toEqual([]);
  await vi.advanceTimersByTimeAsync(MINUTE);
  expect([expiries, isStarted(), sent('LiberaArticulo')]).toEqual([['TO'], false, ['2 A', '1 B']]);
  expect(shop.sent(SEARCH_STOCK)).toEqual([{ id_ordencompra: 8 }]);
});

// The shop answers for A first and then for B. Nothing is released, because B was never reserved
// and A stays held for the purchase that goes on without B.
it.each([
  ['is refused', [{ estado: 1 }]],
  ['gets a response without a status', [{}]],
])('goes on without a line whose reservation %s', async (_, response) => {
  shop.on('ReservaArticulo', [{ estado: '0' }], response);
  const start = await reservation.startPurchase();
  if (start.outcome !== 'short') throw new Error(start.outcome);
  expect(await reservation.proceedPurchase(start.acceptedProducts)).toEqual({ outcome: 'started' });
  expect([sent('ModificaDetOC'), sent('LiberaArticulo')]).toEqual([['2 A', '0 B'], []]);
  expect(TestBed.inject(CartLines).totals().total).toBe(2260);
});

it('restores the quantity of a sold-out line after the purchase that left it out, and repeats a failed save', async () => {
  shop.on('ReservaArticulo', [{ estado: 0 }], [{ estado: 1 }]);
  const start = await reservation.startPurchase();
  if (start.outcome !== 'short') throw new Error(start.outcome);
  await reservation.proceedPurchase(start.acceptedProducts);
  await reservation.stopPurchase();

  // The purchase has sent two saves, "2 A" and "0 B". The shop reports B as 0 until four saves
  // have arrived, that is, until the repeated one has succeeded.
  shop.on('ConsultaDetOC', () => [lineRow('A', 2), lineRow('B', sent('ModificaDetOC').length < 4 ? 0 : 1)]);
  shop.on('ModificaDetOC', new Error('offline'), [{ estado: 0 }]);
  // The first pass sends the third save, which fails. The second pass repeats it with success, and
  // the third finds B at 1 and sends nothing.
  for (const sends of [3, 4, 4]) {
    await loadCart();
    await reservation.restoreLeftOut();
    expect(sent('ModificaDetOC')).toHaveLength(sends);
  }
  expect(sent('ModificaDetOC').slice(2)).toEqual(['1 B', '1 B']);
});

it('goes on without a line that was left out before and is still sold out', async () => {
  shop.on('ReservaArticulo', ({ articulo }) => [{ estado: articulo === 'A' ? 0 : 1 }]);
  // The shop refuses to save a quantity of 1, so restoring B fails on each visit. The cart must
  // still show 1 for B, so that the next visit tries to reserve it again.
  shop.on('ModificaDetOC', ({ cantidad }) => [{ estado: Number(cantidad) === 1 ? 1 : 0 }]);
  for (let visit = 0; visit < 3; visit++) {
    const start = await reservation.startPurchase();
    if (start.outcome !== 'short') throw new Error(start.outcome);
    await reservation.proceedPurchase(start.acceptedProducts);
    await reservation.stopPurchase();
    shop.on('ConsultaDetOC', [lineRow('A', 2), lineRow('B', 0)]);
    await loadCart();
    await reservation.restoreLeftOut();
    expect(cart.lines().map(({ quantity }) => quantity)).toEqual([2, 1]);
  }
});

// Unlike a refusal, a missing answer leaves open whether the units were reserved. So B is released
// as well as A, and no quantity is saved.
it.each([
  ['fails', new Error('offline')],
  ['gets an empty response', null],
])('the purchase does not start, and releases every line, when a reservation %s', async (_, response) => {
  shop.on('ReservaArticulo', [{ estado: 0 }], response);
  expect(await reservation.startPurchase()).toEqual({ outcome: 'failed' });
  expect({ released: sent('LiberaArticulo'), saved: sent('ModificaDetOC'), isStarted: isStarted() }).toEqual({
    released: ['2 A', '1 B'],
    saved: [],
    isStarted: false,
  });
});

it.each(['ReservaArticulo', 'ModificaDetOC'])(
  'gives all back when the customer left during %s',
  async (resource) => {
    const late = lateResponse();
    shop.on(resource, late.response);
    const start = reservation.startPurchase();
    // Lets the purchase run until it hangs on the late answer; the customer must leave while that
    // request is under way.
    await settle();
    TestBed.inject(SessionManagerService).setCheckoutProcessStarted(false);
    late.give([{ estado: 0 }]);
    expect(await start).toEqual({ outcome: 'abandoned' });
    // Longer than the fifteen minutes of a purchase, to show that no countdown was left running.
    await vi.advanceTimersByTimeAsync(16 * MINUTE);
    expect([sent('LiberaArticulo'), expiries]).toEqual([['2 A', '1 B'], []]);
  },
);

// Answers come in the order of the lines. In the first case A is saved with 2 and B is refused,
// but B keeps its 1 unit, so nothing is lost. In the second case the shop refuses to lower A from
// 5 to 2; the cart goes back to 5, and both reservations are released.
it.each([
  [
    'with the same quantity as before, the purchase starts',
    [[{ estado: 0 }], [{ estado: 1 }]],
    'started',
    [2, 1],
    [],
  ],
  [
    'with a lower quantity than before, the purchase fails and releases every line',
    [[{ estado: 1 }], [{ estado: 0 }]],
    'failed',
    [5, 1],
    ['2 A', '1 B'],
  ],
])('when the shop refuses to save a line %s', async (_, answers, outcome, quantities, released) => {
  shop.on('ModificaDetOC', ...answers);
  expect(await reservation.startPurchase()).toEqual({ outcome });
  expect([cart.lines().map(({ quantity }) => quantity), sent('LiberaArticulo')]).toEqual([
    quantities,
    released,
  ]);
  expect(isStarted()).toBe(outcome === 'started');
});

it.each([
  ['agrees', 'started', [{ estado: 0 }], 0],
  ['does not answer', 'failed', new Error('offline'), 2],
])(
  'tells the shop that an order whose time had run out is bought again: when the shop %s, the purchase has %s',
  async (_, outcome, answer, releases) => {
    // Since the phone has read the cart, a purchase on another one has run out of time.
    shop.on('ConsultaOC', [{ ...OPEN_ORDER, TiempoVencido: 'S' }]).on('ModificarOC', answer);
    expect(await reservation.startPurchase()).toEqual({ outcome });
    // The shop's mark was "S", and the start sends "N" with the open status. Without an agreeing
    // answer the purchase must not go on, so both lines are released.
    expect(shop.sent('ModificarOC')).toMatchObject([{ estado: 'REC', TiempoVencido: 'N' }]);
    expect(sent('LiberaArticulo')).toHaveLength(releases);
  },
);

it('does not end a new purchase because an earlier one ran out of time, even while the customer is asked about missing lines', async () => {
  // Plays the shop's memory: look-ups return the mark that the last save of the order has set.
  let TiempoVencido: unknown = 'S';
  shop.on('ConsultaOC', () => [{ ...OPEN_ORDER, TiempoVencido }]);
  shop.on('ModificarOC', (order) => ((TiempoVencido = order['TiempoVencido']), [{ estado: 0 }]));
  shop.on('ReservaArticulo', [{ estado: 0 }], [{ estado: 1 }]);
  await loadCart();
  // The purchase now waits for the customer's decision. The mark must be reset by this point, or
  // the return of the app would find "S" and end the new purchase.
  expect((await reservation.startPurchase()).outcome).toBe('short');
  TestBed.inject(Events).publish(AppConfig.event.APP_PLATFORM_RESUME, 1000);
  await settle();
  expect([expiries, isStarted()]).toEqual([[], true]);
});

it('stops although no release is answered', async () => {
  await reservation.startPurchase();
  shop.on('LiberaArticulo', new Error('offline'));
  await TestBed.inject(Reservation).stopPurchase();
  await vi.advanceTimersByTimeAsync(16 * MINUTE);
  // The request for the search stock, which follows the releases when a purchase expires, is not
  // sent here.
  expect([isStarted(), expiries, shop.sent(SEARCH_STOCK)]).toEqual([false, [], []]);
});

it('when the cart opens while the order is still loading, waits for it and releases what was reserved before the app was closed', async () => {
  cart.clear();
  const late = lateResponse();
  shop.on('ConsultaOC', late.response, [OPEN_ORDER]);
  void cart.fetchActiveOrder();
  // Called while the first load still waits for its answer. Loads take turns, so the second one
  // finds the order already in the cart, which `load` requires before it runs `prepare`. This test
  // has reserved nothing itself, and yet both lines are released.
  const reload = reservation.reloadCart(() => undefined);
  late.give([OPEN_ORDER]);
  await reload;
  expect(sent('LiberaArticulo')).toHaveLength(2);
});

it('releases nothing of an order that another phone has bought', async () => {
  await reservation.startPurchase();
  // The open order is now 9 instead of 8. The units of order 8 may be sold, so they must not be
  // given back.
  shop.on('ConsultaOC', [{ ...OPEN_ORDER, id_ordencompra: 9 }]);
  await reservation.stopPurchase();
  expect(sent('LiberaArticulo')).toEqual([]);
});

it.each([
  ['fails', ['TO'], 2],
  ['places the order', [], 0],
  ['has charged the whole order, but not placed it', [], 0],
])('lets the expiry wait for a payment that %s', async (end, told, releases) => {
  const payment = lateResponse();
  await reservation.startPurchase();
  void TestBed.inject(PaymentTurn).take(() => payment.response);
  // The time runs out during the payment. Nothing is told and the checkout stays started until the
  // payment has ended.
  await vi.advanceTimersByTimeAsync(16 * MINUTE);
  expect([expiries, isStarted()]).toEqual([[], true]);

  // The payment ends with the same null in all three cases. What tells them apart must be in place
  // before that, because the waiting expiry goes on as soon as the payment is over.
  if (end === 'places the order') TestBed.inject(Reservation).markPlaced();
  if (end === 'has charged the whole order, but not placed it')
    vi.spyOn(TestBed.inject(Ledger), 'read').mockResolvedValue({ authorization: 'A1' } as LedgerEntry);
  payment.give(null);
  await settle();
  expect([expiries, sent('LiberaArticulo').length]).toEqual([told, releases]);
});

it.each([
  ['ends a purchase that has run out of time at the shop', true, 'S', ['BTO']],
  ['goes on with a purchase that still has time', true, 'N', []],
  ['asks the shop nothing when no purchase is under way', false, 'S', []],
])('when the app comes back, %s', async (_, started, expired, told) => {
  if (started) await reservation.startPurchase();
  shop.on('ConsultaOC', [{ ...OPEN_ORDER, TiempoVencido: expired }]);
  TestBed.inject(Events).publish(AppConfig.event.APP_PLATFORM_RESUME, 1000);
  await settle();
  // A purchase that ran out at the shop is told as "BTO", while the countdown tells "TO". No
  // release is sent, as the shop has already freed the units of an expired order.
  expect([expiries, isStarted(), sent('LiberaArticulo')]).toEqual([told, started && !told.length, []]);
  // One look-up loads the cart, one belongs to the start and one to the return of the app. Without
  // a purchase, the first is the only one.
  expect(shop.sent('ConsultaOC')).toHaveLength(started ? 3 : 1);
});
