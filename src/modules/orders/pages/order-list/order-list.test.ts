/*
 * Runs the order list against a simulated shop and checks what is on the screen and which requests
 * were sent. Answers queued for one request name are used up in order, so the number and order of
 * requests matter in each test. Late responses hold a request open, which lets a test look at the
 * screen in between or have answers arrive in the wrong order. Returns to the app are played by
 * publishing the resume event with the milliseconds spent away.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it } from 'vitest';
import { AppConfig } from '@/config/config';
import { SessionService } from '@/modules/session/providers/session-service';
import { openScreen, setUpApp, settle, signIn, TestApp } from '@/testing/app';
import { at } from '@/testing/at';
import { withoutLayout } from '@/testing/layout';
import { lateResponse } from '@/testing/shop';
import { Events } from '@/util/events';
import { textOf } from '@/util/texts';
import { ReviewOrderDetailPage } from '../review-order-detail/review-order-detail';
import { OrderListPage } from './order-list';

const NO_ORDERS = 'No encontramos información de pedidos';
const RETRY = 'Presiona para reintentar.';
/**
 * Months count from 0 in Date, so 2 is March: the label has to read "5 Mar al 10 Mar".
 */
const MARCH = { result: { from: new Date(2024, 2, 5), to: new Date(2024, 2, 10) } };

const order = (id: number, estado = 'ENT') => ({ id_ordencompra: id, estado, total: 1234567 });
/**
 * Each line has two image names in one string; the tests look for the first one.
 */
const lines = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ articulo: `A${index}`, imagen: 'front.jpg;back.jpg' }));
const open = (kind = 'history') => openScreen(OrderListPage, { kind });

let app: TestApp;

withoutLayout();

beforeEach(() => {
  app = setUpApp();
  signIn();
  // The order id doubles as its number of lines: order 4 has four lines and order 5 has five.
  app.shop.on('ConsultaDetOC', ({ id_ordencompra: id }) => lines(Number(id)));
});

it('lists the placed orders, with four pictures of four lines and three of more', async () => {
  const blank = { id_ordencompra: '' };
  // The first answer holds nothing but a blank row, so the list has to ask again by itself to
  // reach the second. Of that one, the 'REC' order and the blank row are dropped.
  app.shop.on('ConsultaOC', [blank], [order(9, 'REC'), order(4), order(5, 'RUTA'), blank]);
  const screen = await open();
  await settle();

  expect(screen.texts('h2')).toEqual(['PEDIDO #4', 'PEDIDO #5']);
  expect(screen.element.textContent).toContain('TOTAL ₡1,234,567');
  const cards = [...screen.element.querySelectorAll('order-card')];
  // Listing the orders must not request any lines; they load when a card's button is pressed.
  expect(app.shop.sent('ConsultaDetOC')).toEqual([]);
  for (const card of cards) card.querySelector('button')?.click();
  await settle();
  expect(cards.map((card) => card.querySelectorAll('img[src="front.jpg"]').length)).toEqual([4, 3]);
});

it('never reads as empty while it loads or after a failure', async () => {
  const late = lateResponse();
  app.shop.on('ConsultaOC', new Error('down'), late.response);
  const screen = await open();
  expect(screen.element.textContent).not.toContain(NO_ORDERS);

  await screen.press(RETRY);
  expect(screen.texts('order-placeholder')).toHaveLength(1);
  // The only order here is one that the list filters out, so the answer is not empty but the list
  // is. Now the message for no orders may show.
  late.give([order(9, 'REC')]);
  await settle();
  expect(screen.element.textContent).toContain(NO_ORDERS);
});

it('shows the latest range only, and keeps it when the calendar is closed', async () => {
  const late = lateResponse();
  app.shop.on('ConsultaOC', late.response, [order(2)]);
  const screen = await open();
  app.navigation.openModal.mockResolvedValueOnce(MARCH);
  await screen.press('Filtrar');
  // The answer for the first range arrives after March was chosen, and must not replace order 2.
  late.give([order(1)]);
  // The prepared calendar answer was used up by the first press. This time no range comes back, so
  // March stays and no third request is sent.
  await screen.press('Filtrar');

  expect(screen.texts('.range, h2')).toEqual(['Pedidos del 5 Mar al 10 Mar', 'PEDIDO #2']);
  expect(app.shop.sent('ConsultaOC')).toHaveLength(2);
});

it.each([
  ['the history does not load again', 'history', ['']],
  ['the delivered orders to review load again', 'reviews', ['ENT', 'ENT']],
])('%s when the screen is left and shown again', async (_, kind, states) => {
  app.shop.on('ConsultaOC', [order(2)]);
  const screen = await open(kind);
  await screen.leave();
  await screen.enter();
  expect(app.shop.sent('ConsultaOC').map(({ estado }) => estado)).toEqual(states);
});

it('is read again after more than a minute away: what shows stays until then, and after a failure', async () => {
  const late = lateResponse();
  app.shop.on('ConsultaOC', [order(2, 'REC'), order(1, 'PROC')], new Error('down'), late.response);
  const screen = await open();
  await settle();
  const card = screen.element.querySelector('order-card');
  // Loads the single line of order 1, so its card has one picture that the rereads below must
  // keep.
  card?.querySelector('button')?.click();
  await settle();
  const shown = () => [screen.texts('h2, .delivered'), card?.querySelectorAll('img').length];
  const comeBack = async (away: number) => {
    TestBed.inject(Events).publish(AppConfig.event.APP_PLATFORM_RESUME, away);
    await settle();
  };
  // 59 seconds are under the minute, so the first request is still the only one.
  await comeBack(59_000);
  expect(app.shop.sent('ConsultaOC')).toHaveLength(1);

  await comeBack(61_000);
  expect(app.dialogs.toasts).toEqual([textOf('messages.noAnswer')]);
  // Five seconds would not be enough on their own; the list is read because the reread before it
  // failed. Its answer is still held back, so order 1 and its picture have to stay.
  await comeBack(5000);
  expect([app.shop.sent('ConsultaOC').length, shown()]).toEqual([3, [['PEDIDO #1'], 1]]);
  late.give([order(3, 'PROC'), { ...order(1), etiqueta_estado: 'Entregado' }]);
  await settle();
  expect(shown()).toEqual([['PEDIDO #3', 'PEDIDO #1', 'Entregado'], 1]);
  // The card of order 1 is still the same element, although a new order now stands before it.
  expect(card?.isConnected).toBe(true);
});

it('shows what the latest return has brought, and is not emptied by one blank answer', async () => {
  const [first, second] = [lateResponse(), lateResponse()];
  app.shop.on('ConsultaOC', [order(1)], first.response, second.response, [order(3)]);
  const screen = await open();
  for (let returns = 0; returns < 2; returns++) {
    TestBed.inject(Events).publish(AppConfig.event.APP_PLATFORM_RESUME, 61_000);
    await settle();
  }
  // This answers the first return after a second one has already asked again, so order 2 must not
  // show.
  first.give([order(2)]);
  await settle();
  // A blank answer leads to one more request, which brings order 3.
  second.give([{ id_ordencompra: '' }]);
  await settle();
  expect(screen.texts('h2')).toEqual(['PEDIDO #3']);
});

it('is read again after a list that was on its way before the app was left', async () => {
  const late = lateResponse();
  app.shop.on('ConsultaOC', late.response, [order(2)]);
  const screen = await open();
  // The app comes back while the first list is still under way. That list was asked for before the
  // absence, so its arrival does not count as a fresh read.
  TestBed.inject(Events).publish(AppConfig.event.APP_PLATFORM_RESUME, 61_000);
  late.give([order(1)]);
  await settle();
  await settle();
  expect(screen.texts('h2')).toEqual(['PEDIDO #2']);
});

it('forgets the orders and the range with the session', async () => {
  app.shop.on('ConsultaOC', [order(1)]);
  const screen = await open();
  app.navigation.openModal.mockResolvedValueOnce(MARCH);
  await screen.press('Filtrar');
  await TestBed.inject(SessionService).reset();
  await settle();

  expect(screen.texts('.range, h2')).toEqual(['Últimos seis meses']);
  // The two requests are the first load and the one for March. Ending the session sends none,
  // since without a user there is nothing to load.
  expect(app.shop.sent('ConsultaOC')).toHaveLength(2);
});

it('hands on an order whose lines are still to come, and can be asked for again', async () => {
  const late = lateResponse();
  app.shop.on('ConsultaOC', [order(1)]).on('ConsultaDetOC', late.response, [...lines(2), { articulo: '' }]);
  await (await open('reviews')).press('Evaluar');
  // Opens the next screen with the very parameters that were pushed, so both work on the same
  // order object while its lines are still loading.
  const products = await openScreen(
    ReviewOrderDetailPage,
    at(app.navigation.push.mock.calls, 0)[1] as object,
  );

  late.give(new Error('down'));
  await settle();
  await products.press(RETRY);
  // The repeated request brings three rows; the one without a product code is left out.
  expect(products.texts('article')).toHaveLength(2);
});
