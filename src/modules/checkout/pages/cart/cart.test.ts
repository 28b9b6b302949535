/*
 * Drives the cart screen as a customer would, against a scripted shop, and checks what is shown,
 * what is requested and which pages are opened. A typical test signs a customer in, scripts the
 * shop's answers, opens the screen, presses buttons by their label and compares texts, toasts and
 * requests. Order matters: the answers must stand before the action that asks for them, since the
 * screen loads as it opens. Answers listed for one resource are handed out in turn, and scripting
 * it again replaces them. Timers are faked and the app is built anew for each test, so waiting is
 * done by advancing the clock and then settling.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { CartCodes } from '@/modules/cart/providers/cart-codes';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { Reservation } from '@/modules/cart/providers/reservation';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { VersionService } from '@/modules/core/providers/version-service';
import { LedgerEntry } from '@/modules/ledger/model/charge';
import { Ledger } from '@/modules/ledger/providers/ledger';
import { PAYMENT_FAILED, PAYMENT_UNKNOWN, TRANSFER_ONCE } from '@/modules/payments/model/payment-messages';
import { DistributorOrders } from '@/modules/payments/providers/distributor-orders';
import { User } from '@/modules/session/model/user';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { openScreen, settle, setUpApp, signIn, TestApp } from '@/testing/app';
import { at } from '@/testing/at';
import { answerCart, lineRow, loadCart, OPEN_ORDER, productRow } from '@/testing/cart';
import { lateResponse } from '@/testing/shop';
import { Events } from '@/util/events';
import { Row } from '@/util/wire';
import { CartPage } from './cart';

/**
 * Events and session keys come from the app's own configuration, so the tests publish and store
 * under the same names as the code they exercise.
 */
const { event, session } = AppConfig;
const TIME_OVER = 'Se acabó el tiempo de su compra.';
const NOT_SAVED = 'No pudimos guardar la informacion';
/**
 * One shared error serves as the answer of a request that fails. Tables also use it as a product,
 * which makes reading that product fail.
 */
const failure = new Error('offline');

/**
 * Assigned before each test. Helpers read it when they are called, so they see the app of the
 * running test.
 */
let app: TestApp;

/**
 * Turns each request to a resource into "quantity article", so two of A reads "2 A". A request
 * without these fields still yields a string, which is why the length can also be used to count
 * requests, while an empty array proves that none was sent.
 */
const sent = (resource: string) =>
  app.shop.sent(resource).map((line) => [line['cantidad'], line['articulo']].join(' '));
/**
 * Each entry is the argument list of one push: the page's name, then its parameters if there are
 * some. Pages count in the order in which they were opened.
 */
const opened = () => app.navigation.push.mock.calls;

/** A customer who may buy, with two of A and one of B. */
function setUp(products: Record<string, Row | Error> = {}, user: User = {}) {
  // The given user is spread last, so a test can replace the phone number or add fields and keep
  // the rest of the customer who may buy.
  signIn({ identification: '1-1234-0567', phone: '8811 2233', ...user });
  const manager = TestBed.inject(SessionManagerService);
  manager.set(session.DEVICE_UNIQUE_ID, 'phone-1');
  // Products are keyed by article code: a row changes what the shop says of that product, an error
  // makes its request fail. The quantities add up to three units, which at 1,130 each give the
  // total of 3,390 that many tests rely on.
  answerCart(app.shop, [lineRow('A', 2), lineRow('B', 1)], products);
  // The phone is allowed to buy and one product, S, is saved for later. Tests that need another
  // answer script the resource again after this call.
  app.shop.on('ConsultaIMEI', [{ estado: 'ACTIVO' }]).on('ConsultaGuardados', [productRow('S')]);
}

beforeEach(() => {
  // Not the animation frames: Ionic's render queue would wait for a faked one in every later test.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });
  // Built after the timers are faked, so that timers and dates used while the app starts are under
  // the test's control too.
  app = setUpApp();
});
// Without this the faked clock would stay in place after the test that needed it.
afterEach(() => vi.useRealTimers());

it('invites a guest, and asks the shop nothing', async () => {
  const screen = await openScreen(CartPage);
  await screen.press('Registrarme');
  expect(opened()[0]?.[0]).toBe('SignupFrontPage');
  // Asset requests are left aside; no other request may go out, as nobody has signed in and there
  // is no cart to ask for.
  expect(app.shop.requests.filter(({ resource }) => !resource.startsWith('assets'))).toEqual([]);
});

it('tells a failure from an empty cart', async () => {
  setUp();
  // Both lists fail at first and succeed on the second reading. The one press on the retry button
  // must therefore read the cart and the saved products again.
  app.shop.on('ConsultaDetOC', failure, []).on('ConsultaGuardados', failure, [productRow('S')]);
  const screen = await openScreen(CartPage);
  expect(screen.texts('app-list-state')[0]).toContain('¿Tienes conexión de internet?');
  await screen.press('Presiona para reintentar.');
  expect(screen.texts('app-list-state')).toEqual(['El carrito se encuentra vacío.']);
  expect(screen.texts('.saved .name')).toEqual(['Producto S']);
});

it('is not emptied by one blank answer', async () => {
  setUp();
  // The blank row is followed by a real one without a press in between, so the screen has to ask
  // again by itself before it believes that the cart is empty.
  app.shop.on('ConsultaDetOC', [{}], [lineRow('A', 2)]);
  const screen = await openScreen(CartPage);
  expect(screen.texts('.lines .name')).toEqual(['Producto A']);
});

it('loads nothing more for a visit that has ended', async () => {
  setUp();
  // Two answers that the test gives when it chooses, so that it can end a visit while the order is
  // still being read.
  const [first, second] = [lateResponse(), lateResponse()];
  app.shop.on('ConsultaOC', first.response, second.response);
  const screen = await openScreen(CartPage);
  await screen.leave();
  first.give([OPEN_ORDER]);
  await settle();
  // The order has arrived, but the visit that asked for it is over: the products of its lines must
  // not be requested.
  expect(app.shop.sent('ConsultaArticuloswebv2')).toHaveLength(0);

  // Two more visits begin and one of them ends before the second answer arrives. Two product
  // requests match the two lines A and B, so the products were loaded once and not once per visit.
  await screen.enter();
  await screen.leave();
  await screen.enter();
  second.give([OPEN_ORDER]);
  await settle();
  expect(app.shop.sent('ConsultaArticuloswebv2')).toHaveLength(2);
});

it('is read anew when the app comes back after more than a minute', async () => {
  setUp();
  const screen = await openScreen(CartPage);
  const events = TestBed.inject(Events);
  // The first press raises A from 2 to 3, and after 50 seconds away that 3 stays although the shop
  // now says 5. The next press makes it 4, and after 70 seconds the cart is read again and shows
  // the shop's 5.
  for (const [seconds, quantity] of [
    [50, '3'],
    [70, '5'],
  ] as const) {
    await screen.press('Más');
    events.publish(event.APP_PLATFORM_PAUSE);
    await settle();
    // Another phone goes on with the cart.
    app.shop.on('ConsultaDetOC', [lineRow('A', 5)]);
    // The event carries the time spent away in milliseconds.
    events.publish(event.APP_PLATFORM_RESUME, seconds * 1000);
    await settle();
    expect(screen.texts('output')[0]).toBe(quantity);
  }
});

it('keeps its lines when the app comes back before the network does', async () => {
  setUp();
  const screen = await openScreen(CartPage);
  // The browser reports no connection, although the scripted shop would answer. This shows that
  // the reading is put off and the old lines stay, in place of an error or an empty cart.
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  app.shop.on('ConsultaDetOC', [lineRow('C', 1)]);
  TestBed.inject(Events).publish(event.APP_PLATFORM_RESUME, 70_000);
  await settle();
  expect(screen.texts('.lines .name')).toEqual(['Producto A', 'Producto B']);
  // The connection has to be reported as present again before the event is sent, because code that
  // reacts to the event may look at this property.
  online.mockRestore();
  window.dispatchEvent(new Event('online'));
  await settle();
  expect(screen.texts('.lines .name')).toEqual(['Producto C']);
});

it('opens each product as the cart shows it', async () => {
  setUp();
  const screen = await openScreen(CartPage);
  // The faces are clicked in document order, the lines first and the saved product after them,
  // which gives the expected order A, B, S.
  for (const face of screen.element.querySelectorAll<HTMLElement>('.lines .face, .saved .face')) face.click();
  expect(opened()).toMatchObject(
    ['A', 'B', 'S'].map((productCode) => [
      'ProductDetailPage',
      { product: { productCode, description: `Producto ${productCode}` } },
    ]),
  );
});

// A has two units and B one, at 1,130 each. At a new price of 565 the total is 2 × 565 + 1,130 =
// 2,260. With one unit available A gets a notice but still counts in full: 3,390. With none
// available A is left out and 1,130 for B remains. When the product cannot be read there is no
// notice and the line's own prices count.
it.each<[Row | Error, string[], string]>([
  [{ precio: 565, precio_siv: 500, impuesto: 65 }, [], '₡2,260'],
  [
    { udsdisponibles: 1 },
    ['En este momento sólo contamos con 1 unidad(es) disponible(s) de este producto.'],
    '₡3,390',
  ],
  [
    { udsdisponibles: 0, diasdisponible: 1 },
    ['Este producto no está disponible, volverá en 1 día.'],
    '₡1,130',
  ],
  [
    { udsdisponibles: 0, diasdisponible: 3 },
    ['Este producto no está disponible, volverá en 3 días.'],
    '₡1,130',
  ],
  [{ udsdisponibles: -1 }, ['Este producto no está disponible.'], '₡1,130'],
  [{ externo: 'S', sku: 'X' }, ['Este producto no está disponible.'], '₡1,130'],
  [failure, [], '₡3,390'],
])('shows a line whose product is now %o', async (product, notices, total) => {
  setUp({ A: product });
  const screen = await openScreen(CartPage);
  // The line stays visible in every case; just the notice and the totals change.
  expect(screen.texts('.lines .name')).toEqual(['Producto A', 'Producto B']);
  // The total appears twice on the screen, and both places must agree.
  expect([screen.texts('.notice'), screen.texts('dd')]).toEqual([notices, [total, total]]);
});

it('shows while a distributor is asked for its stock, and only "Comprar" waits for that', async () => {
  setUp({ A: { externo: 'S', sku: 'X' } });
  const stock = lateResponse();
  // The first stock request stays open until the test answers it; later ones are answered with 2
  // at once.
  app.shop.on(RESTConfig.WS_CONSULT_EXTERNAL_ARTICLES, stock.response, { InStock: 2 });
  const screen = await openScreen(CartPage);
  // This press is remembered while the stock is unknown, and the next one still raises A to 3.
  // Nothing is reserved and no notice is shown yet.
  await screen.press('Comprar');
  await screen.press('Más');
  expect([screen.texts('.notice'), screen.texts('output'), sent('ReservaArticulo')]).toEqual([
    [],
    ['3', '1'],
    [],
  ]);
  // Three are wanted and two are in stock, so the waiting purchase ends with a notice and a toast
  // and reserves nothing: the customer has to see the smaller amount first.
  stock.give({ InStock: 2 });
  await settle();
  expect([screen.texts('.notice').length, app.dialogs.toasts, sent('ReservaArticulo')]).toEqual([
    1,
    ['Tienes algunos articulos no disponibles en este momento.'],
    [],
  ]);
  // The second press accepts what the notice says: A is reserved with the 2 that are available and
  // not with the 3 that were wanted.
  await screen.press('Comprar');
  expect(sent('ReservaArticulo')).toEqual(['2 A', '1 B']);
});

it('"Comprar" waits only for the latest stock request of each line that is still in the cart', async () => {
  setUp({ A: { externo: 'S', sku: 'X' } });
  const [first, second] = [lateResponse(), lateResponse()];
  // Three stock requests are expected: the first stays open, the second is answered at once, the
  // third stays open again.
  app.shop.on(RESTConfig.WS_CONSULT_EXTERNAL_ARTICLES, first.response, { InStock: 9 }, second.response);
  const screen = await openScreen(CartPage);
  await screen.leave();
  await screen.enter();
  // The request of the first visit is still open, but the second visit has its own answer of 9, so
  // the purchase goes ahead without the older one.
  await screen.press('Comprar');
  expect(sent('ReservaArticulo')).toEqual(['2 A', '1 B']);
  // A failure that comes in late from the older request must not overwrite the newer answer.
  first.give(failure);
  await settle();
  expect(screen.texts('.notice')).toEqual([]);

  await screen.leave();
  await screen.enter();
  await screen.press('Comprar');
  // Still the two reservations from before: the third request is open and this press waits for it.
  expect(sent('ReservaArticulo')).toHaveLength(2);
  app.dialogs.willPress('Aceptar');
  // Removing A ends the wait, since the only open request belonged to it. The purchase then goes
  // on by itself and reserves B alone.
  await screen.press('Borrar producto del carrito');
  await settle();
  expect(sent('ReservaArticulo')).toEqual(['2 A', '1 B', '1 B']);
});

it('begins no purchase for who has been elsewhere while a distributor was asked', async () => {
  setUp({ A: { externo: 'S', sku: 'X' } });
  const stock = lateResponse();
  app.shop.on(RESTConfig.WS_CONSULT_EXTERNAL_ARTICLES, stock.response, { InStock: 9 });
  const screen = await openScreen(CartPage);
  await screen.press('Comprar');
  // Leaving cancels the waiting purchase. Coming back does not revive it, so the answer below
  // leads to no reservation until the button is pressed again.
  await screen.leave();
  await screen.enter();
  stock.give({ InStock: 9 });
  await settle();
  expect(sent('ReservaArticulo')).toEqual([]);
  await screen.press('Comprar');
  expect(sent('ReservaArticulo')).toEqual(['2 A', '1 B']);
});

it('marks what a distributor would not sell when the order was about to be paid, until the app has been away', async () => {
  setUp({ A: { externo: 'S', sku: 'X' }, B: { externo: 'S', sku: 'Y' } });
  // Both lines want 3 units and carry the codes X and Y, to which the distributor's answers
  // belong.
  const lines = ['X', 'Y'].map((sku, place) => lineRow(place ? 'B' : 'A', 3, { sku }));
  app.shop.on('ConsultaDetOC', lines).on(RESTConfig.WS_CONSULT_EXTERNAL_ARTICLES, { InStock: 9 });
  // For the first line the distributor has 9 but refuses the 3 that are ordered, so the notice
  // offers one fewer, 2. The second has none and is shown as unavailable.
  app.shop.on(RESTConfig.WS_CONSULT_ARTICLES_BUNDLE_EXTERNAL, [
    { InStock: 9, overRange: true },
    { InStock: 0 },
    {},
  ]);
  // The check runs before the screen is opened, as it would shortly before payment, so the screen
  // has to pick up marks that were made elsewhere.
  await TestBed.inject(DistributorOrders).check((await loadCart()).order());
  const screen = await openScreen(CartPage);
  expect(screen.texts('.notice')).toEqual([
    'En este momento sólo contamos con 2 unidad(es) disponible(s) de este producto.',
    'Este producto no está disponible.',
  ]);
  // 61 seconds is just over the minute after which the cart is read anew. The marks are dropped,
  // and the ordinary stock of 9 covers both lines.
  TestBed.inject(Events).publish(event.APP_PLATFORM_RESUME, 61_000);
  await settle();
  expect(screen.texts('.notice')).toEqual([]);
});

it('marks a line that its distributor has sold out, also while its quantity is restored after a purchase without it', async () => {
  setUp({ B: { externo: 'S', sku: 'X' } });
  // Both answers are held back so that the stock arrives while the restored quantity is still
  // being saved, which is the order of events that could lose the notice.
  const [save, stock] = [lateResponse(), lateResponse()];
  app.shop.on('ModificaDetOC', save.response).on(RESTConfig.WS_CONSULT_EXTERNAL_ARTICLES, stock.response);
  app.shop.on('ConsultaDetOC', [lineRow('A', 2), lineRow('B', 0)]);
  // The shop holds B with 0 after a purchase without it; this stored note for order 8 says that 1
  // was wanted. The line must show that 1 together with the notice.
  await app.store.set('left-out', { orderId: 8, wanted: { B: 1 } });
  const screen = await openScreen(CartPage);
  stock.give({ InStock: 0 });
  await settle();
  save.give([{ estado: 0 }]);
  await settle();
  expect([screen.texts('output')[1], screen.texts('.notice')]).toEqual([
    '1',
    ['Este producto no está disponible.'],
  ]);
});

// The patterns check the parts of the message in their order. Both customers learn that the code
// is off; the one who pays by transfer is also told not to repeat it and is given the call centre.
it.each([
  [
    'SINPE Móvil',
    'that the code was taken off and not to transfer again',
    'sinpe',
    /no están disponibles.*código ya no está aplicado.*no la repita.*Call Center al \(506\)/,
  ],
  [
    'a card',
    'that the code was taken off',
    'Visa',
    /^Disculpe, .* \(C-001\) Su código ya no está aplicado\.$/,
  ],
])('when goods are missing, tells a customer who pays by %s %s', async (_way, _news, issuer, toast) => {
  setUp();
  await openScreen(CartPage);
  // The state of a running purchase is put together by hand, so that it can be ended directly. The
  // backup is taken before DIEZ is put on the order, which makes that code something to take off.
  TestBed.inject(CheckoutState).chooseCard({ issuer });
  TestBed.inject(CartCodes).performBackup();
  TestBed.inject(OpenOrder).update((order) => ({ ...order, coupon: 'DIEZ' }));
  TestBed.inject(SessionManagerService).setCheckoutProcessStarted(true);
  await TestBed.inject(Reservation).endPurchase('short');
  await settle();
  expect(app.dialogs.toasts).toEqual([expect.stringMatching(toast)]);
});

describe('quantities', () => {
  it.each([
    [{ max_venta: 3 }, 0, 'Ya compraste la cantidad máxima permitida para este producto'],
    [
      { udsdisponibles: 3 },
      9,
      'En este momento sólo contamos con 3 unidad(es) disponible(s) de este producto.',
    ],
  ])(
    'rise as far as %o allows, and only they are saved, once, on leaving',
    async (product, others, toast) => {
      // A starts at 2, so the first press reaches 3 and the second is refused with the toast.
      // Nothing is sent while the customer is still pressing.
      setUp({ A: product, B: { udsdisponibles: others } });
      const screen = await openScreen(CartPage);
      await screen.press('Más');
      await screen.press('Más');
      expect([screen.texts('output')[0], app.dialogs.toasts, sent('ModificaDetOC')]).toEqual([
        '3',
        [toast],
        [],
      ]);
      await screen.leave();
      // Leaving a second time must not send the quantity again. B was not changed, so it is not
      // sent either, even where the shop has none of it.
      await screen.leave();
      expect(sent('ModificaDetOC')).toEqual(['3 A']);
    },
  );

  it('return to what the shop has when they cannot be saved', async () => {
    setUp();
    const screen = await openScreen(CartPage);
    await screen.press('Más');
    app.shop.on('ModificaDetOC', failure);
    await screen.leave();
    // The press made 4 units in all; after the failed saving the order counts the shop's 2 + 1 = 3
    // again.
    expect([TestBed.inject(OpenOrder).units(), app.dialogs.toasts]).toEqual([3, [NOT_SAVED]]);
  });

  it('are saved before a saved product comes back and the order is read again', async () => {
    setUp();
    app.shop.on('EliminaGuardados', [{ estado: 0 }]);
    const screen = await openScreen(CartPage);
    await screen.press('Menos');
    // The answer is worked out when the request arrives: A has 1 only if the lowered quantity was
    // saved before. Were the order read first, the screen would show 2 and the test would fail.
    app.shop.on('ConsultaDetOC', () => [
      lineRow('A', sent('ModificaDetOC').includes('1 A') ? 1 : 2),
      lineRow('S', 1),
    ]);
    app.shop.on('ConsultaGuardados', [{ articulo: '' }]);
    await screen.press('Agregar al carrito');
    expect([sent('AgregaDetOC'), screen.texts('output'), screen.texts('.saved')]).toEqual([
      ['1 S'],
      ['1', '1'],
      [],
    ]);
    expect(app.dialogs.toasts).toEqual(['Producto agregado al carrito']);
  });
});

it('shows the wanted quantity of a sold-out line that a purchase left out, also after another product is added', async () => {
  setUp({ B: { udsdisponibles: 0 } });
  // The saving of the restored quantity is answered with 1, where successful changes in other
  // tests get 0. The wanted quantity must be shown regardless, also after the order has been read
  // again.
  app.shop.on('EliminaGuardados', [{ estado: 0 }]).on('ModificaDetOC', [{ estado: 1 }]);
  app.shop.on('ConsultaDetOC', [lineRow('A', 2), lineRow('B', 0)]);
  await app.store.set('left-out', { orderId: 8, wanted: { B: 1 } });
  const screen = await openScreen(CartPage);
  expect(screen.texts('output')).toEqual(['2', '1']);
  await screen.press('Agregar al carrito');
  expect(screen.texts('output')).toEqual(['2', '1']);
});

it('shows the saved products also when they can only be read a moment later', async () => {
  setUp();
  // Opening the screen must survive the failures without showing saved products; the list appears
  // after the clock has moved on, with no press by the customer.
  app.shop.on('ConsultaGuardados', failure, failure, [productRow('S')]);
  const screen = await openScreen(CartPage);
  expect(screen.texts('.saved .name')).toEqual([]);
  await vi.advanceTimersByTimeAsync(15_000);
  await settle();
  expect(screen.texts('.saved .name')).toEqual(['Producto S']);
});

it.each(['Agregar al carrito', 'Quitar de los productos guardados'])(
  '"%s" takes the product off the saved ones also while their list cannot be read again',
  async (button) => {
    setUp();
    app.shop.on('EliminaGuardados', [{ estado: 0 }]);
    const screen = await openScreen(CartPage);
    // Set after the list has been shown: the removal works but the reading after it fails, so the
    // product has to disappear without the shop's new list.
    app.shop.on('ConsultaGuardados', failure);
    await screen.press(button);
    expect(screen.texts('.saved')).toEqual([]);
  },
);

// The third answer is a promise that never settles. The wait for a distributor must therefore have
// a limit, after which the product is added as if it were in stock.
it.each([
  ['is added when its distributor has it', { InStock: 4 }, ['1 S'], []],
  ['stays saved when its distributor has none', { InStock: 0 }, [], ['Producto S']],
  ['is added when its distributor does not answer', new Promise(() => undefined), ['1 S'], []],
])('a saved product that the shop itself lacks %s', async (_, stock, added, saved) => {
  setUp();
  app.shop.on('ConsultaGuardados', [productRow('S', { externo: 'S', udsdisponibles: 0 })]);
  app.shop.on('EliminaGuardados', [{ estado: 0 }]).on(RESTConfig.WS_CONSULT_EXTERNAL_ARTICLES, stock);
  const screen = await openScreen(CartPage);
  expect(screen.texts('.notice')).toEqual([]);
  await screen.press('Agregar al carrito');
  // Moves the clock past that limit; the cases with an answer do not depend on it.
  await vi.advanceTimersByTimeAsync(10_000);
  await settle();
  expect([sent('AgregaDetOC'), screen.texts('.saved .name')]).toEqual([added, saved]);
  expect(app.dialogs.toasts).toEqual([
    added.length
      ? 'Producto agregado al carrito'
      : 'En este momento no contamos con unidades disponibles de este producto.',
  ]);
});

it.each([
  ['Borrar producto del carrito', 'EliminaDetOC', 'Producto eliminado'],
  ['Guardar producto para luego', 'AgregaGuardados', 'Producto guardado'],
])('"%s" takes the line away only when %s has worked', async (button, resource, toast) => {
  setUp();
  app.shop.on(resource, failure, [{ estado: 0 }]);
  const screen = await openScreen(CartPage);
  // The first press is cancelled and sends nothing, so the scripted failure is left for the second
  // press and the success for the third. That is why there are two toasts after three presses.
  app.dialogs.willPress('Cancelar', 'Aceptar', 'Aceptar');
  await screen.press(button);
  await screen.press(button);
  expect(screen.texts('.lines .name')).toHaveLength(2);
  await screen.press(button);
  expect([screen.texts('.lines .name'), app.dialogs.toasts]).toEqual([['Producto B'], [NOT_SAVED, toast]]);
  // Each indicator that was shown must have been closed, also after the failure.
  expect(app.dialogs.indicators).toBe(0);
});

it('stays as it is, with what is not saved yet, after changes that have failed', async () => {
  setUp();
  const screen = await openScreen(CartPage);
  await screen.press('Más');
  // From here on neither a change nor a reading of the order works. The raised 3 of A has not been
  // saved yet and must survive the failed removal and both failed additions.
  for (const resource of ['ConsultaOC', 'ConsultaDetOC', 'EliminaDetOC', 'AgregaDetOC'])
    app.shop.on(resource, failure);
  app.dialogs.willPress('Aceptar');
  await screen.press('Borrar producto del carrito');
  await screen.press('Agregar al carrito');
  await screen.press('Agregar al carrito');
  expect([screen.texts('.lines .name'), screen.texts('output')]).toEqual([
    ['Producto A', 'Producto B'],
    ['3', '1'],
  ]);
});

it('counts the prices that the shop has now when it is opened again and no product can be read', async () => {
  setUp();
  const screen = await openScreen(CartPage);
  await screen.leave();
  // The new row is 2 × 2,000 plus 520 tax, that is 4,520. With the products unreadable, the total
  // has to come from this row and not from prices kept from the first visit.
  app.shop.on('ConsultaDetOC', [lineRow('A', 2, { precio: 2000, impuesto: 520, totallinea: 4520 })]);
  app.shop.on('ConsultaArticuloswebv2', failure);
  await screen.enter();
  expect(screen.texts('dd')[1]).toBe('₡4,520');
});

it('keeps a raised quantity when a product is added again whose first addition was not answered', async () => {
  setUp();
  const screen = await openScreen(CartPage);
  await screen.press('Más');
  const lines = [lineRow('A', 2), lineRow('B', 1), lineRow('S', 1)];
  // The first addition gets no answer and the reading after it fails too. The next reading shows S
  // in the cart, so the second press succeeds even though the addition itself still fails.
  app.shop.on('AgregaDetOC', failure).on('ConsultaDetOC', failure, lines);
  await screen.press('Agregar al carrito');
  await screen.press('Agregar al carrito');
  // The shop's row for A says 2, but the 3 that was not saved yet wins over it.
  expect(screen.texts('output')).toEqual(['3', '1', '1']);
  await screen.press('Más');
  await screen.leave();
  // An earlier quantity may have been sent before, so the test looks just for the last one among
  // the requests.
  expect(sent('ModificaDetOC')).toContain('4 A');
});

// What the ledger knows of a charge outweighs the chosen way to pay: a waiting transfer brings the
// transfer warning even when cash is chosen. Charges already told or accepted name the call
// centre.
it.each([
  ['no way to pay chosen', 'only screen readers say so', null, null, null],
  ['cash chosen', 'a toast says that the payment failed', 'cash', null, PAYMENT_FAILED],
  [
    'SINPE Móvil chosen',
    'a toast warns not to transfer again',
    'sinpe',
    null,
    `${TIME_OVER} ${TRANSFER_ONCE}`,
  ],
  [
    'a transfer received',
    'a toast warns not to transfer again',
    null,
    { state: 'waiting' },
    `${TIME_OVER} ${TRANSFER_ONCE}`,
  ],
  [
    'a transfer received and cash chosen',
    'a toast warns not to transfer again',
    'cash',
    { state: 'waiting' },
    `${TIME_OVER} ${TRANSFER_ONCE}`,
  ],
  [
    'a transfer reported as uncertain',
    'a toast names the call centre',
    'sinpe',
    { state: 'told' },
    PAYMENT_UNKNOWN,
  ],
  [
    'installments reported as uncertain',
    'a toast names the call centre',
    'installment',
    { state: 'told', returnable: true },
    PAYMENT_UNKNOWN,
  ],
  [
    'installments charged',
    'a toast names the call centre',
    'installment',
    { state: 'accepted', returnable: true },
    PAYMENT_UNKNOWN,
  ],
  // The cart reports a charge without a known outcome while it loads.
  ['an uncertain transfer not reported yet', 'no toast appears', 'sinpe', { state: 'sent' }, null],
] as const)(
  'when the time of a purchase runs out with %s, %s',
  async (_case, _result, issuer, open, told) => {
    setUp();
    const screen = await openScreen(CartPage);
    TestBed.inject(CheckoutState).chooseCard(issuer && { issuer });
    const ledger = TestBed.inject(Ledger);
    const charge = {
      id: 'T',
      method: 'sinpe',
      amount: 8000,
      months: -1,
      returnable: false,
      receipt: { since: Date.now() },
    };
    const entry = {
      orderId: '8',
      userId: ledger.userId(),
      revision: 0,
      method: 'sinpe',
      total: 10_000,
      record: {},
    };
    // The fields of the case replace the defaults of the charge. The test waits until the entry is
    // stored, because ending the purchase looks for it.
    if (open) await ledger.write({ ...entry, charges: [{ ...charge, ...open }] }).stored;
    TestBed.inject(SessionManagerService).setCheckoutProcessStarted(true);
    await TestBed.inject(Reservation).endPurchase('expired');
    await settle();
    expect(app.dialogs.toasts).toEqual(told ? [told] : []);
    const heard = screen.texts('app-heard').filter(Boolean);
    // The spoken message stands in for the toast when nothing was chosen and nothing charged. For
    // the transfer in state "sent", both stay silent.
    expect(heard).toEqual(issuer || open ? [] : [TIME_OVER]);
  },
);

it('undoes the code of a checkout that was given up, but leaves a paid order alone', async () => {
  setUp();
  // The order has to be loaded first, so that the backup is taken from a real order and not from
  // an empty one.
  await loadCart();
  TestBed.inject(CartCodes).performBackup({ card: { issuer: 'Visa' } });
  // As long as the ledger reports the stage "placing", the order counts as paid and the cart must
  // not undo anything.
  const isPaid = vi
    .spyOn(TestBed.inject(Ledger), 'read')
    .mockResolvedValue({ stage: 'placing' } as LedgerEntry);
  app.shop.on('ConsultaOC', [{ ...OPEN_ORDER, cupon: 'DIEZ', descuento: 339 }]);
  const screen = await openScreen(CartPage);
  // The discount stays: 3,390 − 339 = 3,051. No other control is offered, and pressing the
  // remaining button opens nothing and sends no change.
  expect(screen.texts('dd')[1]).toBe('₡3,051');
  expect(screen.texts('.lines .controls button, .button, .text-button')).toEqual(['Comprar']);
  await screen.press('Comprar');
  await screen.leave();
  expect(opened()).toEqual([]);
  expect([sent('LiberaArticulo'), sent('ModificarOC'), sent('ModificaDetOC')]).toEqual([[], [], []]);

  // With no entry in the ledger the checkout counts as given up. Entering the screen now releases
  // both lines and takes off the code, which brings the total back to 3,390.
  isPaid.mockResolvedValue(null);
  await screen.enter();
  expect([sent('LiberaArticulo'), screen.texts('dd')[1]]).toEqual([['2 A', '1 B'], '₡3,390']);

  app.shop.on('ConsultaOC', [OPEN_ORDER]);
  await screen.press('Comprar');
  const { funcionalidad, trama } = app.shop.sent('RegistraErrorBitacora').at(-1) ?? {};
  // The log entry must not carry the card that was kept in the backup.
  expect([funcionalidad, String(trama)]).toEqual(['CARRITO 8 - LOBBY', expect.not.stringContaining('Visa')]);
});

// With the checkout on one screen, both the order's 339 and the 100 on line A are deducted: 3,390
// − 439 = 2,951. With the checkout in steps neither counts.
it.each([
  ['in steps drops', '₡3,390', 'N'],
  ['on one screen keeps', '₡2,951', 'S'],
])("as the checkout %s a code from another phone, the cart's total is %s", async (_, total, estado) => {
  setUp();
  app.shop.on('estadoFastChkoutQuobi', [{ estado }]);
  app.shop.on('ConsultaOC', [{ ...OPEN_ORDER, cupon: 'DIEZ', descuento: 339 }]);
  app.shop.on('ConsultaDetOC', [lineRow('A', 2, { descuento: 100 }), lineRow('B', 1)]);
  expect((await openScreen(CartPage)).texts('dd')).toEqual([total, total]);
});

describe('"Comprar"', () => {
  // Opens the screen and presses the button in one go; the customer and the shop's answers must be
  // set up before.
  const buy = async () => (await openScreen(CartPage)).press('Comprar');

  it('reserves, opens the checkout, and brings the customer back when the time is up', async () => {
    setUp({}, { picture: 'AAAA', deviceToken: 'push-1' });
    const screen = await openScreen(CartPage);
    // Both presses start before either has finished, yet there must be one reservation per line
    // and one checkout. Leaving afterwards must not save the quantities a second time.
    await Promise.all([screen.press('Comprar'), screen.press('Comprar')]);
    await screen.leave();
    expect([sent('ReservaArticulo'), sent('ModificaDetOC')]).toEqual(Array(2).fill(['2 A', '1 B']));
    expect(opened()).toEqual([['PaymentStep1Page']]);
    const log = app.shop.sent('RegistraErrorBitacora');
    expect(log.at(-1)).toMatchObject({ funcionalidad: 'CARRITO 8 - LOBBY' });
    expect(JSON.parse(String(log.at(-1)?.['trama']))).toMatchObject({ total: 3390 });
    // The customer was given a picture and a device token so that their absence from every logged
    // text can be checked.
    expect(log.map(({ trama }) => trama).join()).not.toMatch(/AAAA|push-1|token/i);

    // Fifteen minutes pass: the customer is taken back to the root once, and the cart is opened
    // after the checkout page.
    await vi.advanceTimersByTimeAsync(15 * 60_000);
    expect([app.navigation.popToRoot.mock.calls.length, opened()[1]?.[0]]).toEqual([1, 'CartPage']);
    // A toast about a failed payment appears only after a way to pay was chosen.
    expect(app.dialogs.toasts).toEqual([]);
  });

  it.each<[string, string, Record<string, Row>, string]>([
    [
      'on a phone that the shop has barred',
      'BLOQUEADO',
      {},
      'En este momento el servicio no se encuentra disponible (ERR001)',
    ],
    [
      'when nothing in the cart is available',
      'ACTIVO',
      { A: { udsdisponibles: 0 }, B: { udsdisponibles: 0 } },
      'No cuentas con productos disponibles para comprar',
    ],
    [
      'when a product has reached its purchase limit',
      'ACTIVO',
      { B: { max_venta: 0 } },
      'La cantidad máxima permitida para comprar se ha alcanzado. (Producto B)',
    ],
  ])('is refused %s', async (_, estado, products, toast) => {
    setUp(products);
    app.shop.on('ConsultaIMEI', [{ estado }]);
    await buy();
    expect([app.dialogs.toasts, sent('ReservaArticulo')]).toEqual([[toast], []]);
  });

  it('asks once more whether a new phone may buy', async () => {
    setUp();
    // The first answer does not allow the phone and the second does, so a single press must be
    // enough to reach the checkout.
    app.shop.on('ConsultaIMEI', [{ estado: '' }], [{ estado: 'ACTIVO' }]);
    await buy();
    expect(opened()).toEqual([['PaymentStep1Page']]);
  });

  it('does not take along the discount of a code that could not be undone', async () => {
    setUp();
    await loadCart();
    TestBed.inject(CartCodes).performBackup();
    // Reading the order still shows the code, and taking it off fails. Two attempts are made but
    // one toast is shown, and the purchase stops before reserving, since it would otherwise go on
    // with the discount of 339.
    app.shop.on('ConsultaOC', [{ ...OPEN_ORDER, cupon: 'DIEZ', descuento: 339 }]).on('ModificarOC', failure);
    await buy();
    expect([app.dialogs.toasts, sent('ReservaArticulo'), sent('ModificarOC').length]).toEqual([
      [NOT_SAVED],
      [],
      2,
    ]);
  });

  it('goes on when a gift card covers the cart', async () => {
    setUp();
    app.shop
      .on('estadoFastChkoutQuobi', [{ estado: 'S' }])
      .on('ConsultaDireccionEnvio', [{ id_direccion: 3 }]);
    // The discount of 5,000 is larger than the cart's 3,390. Nothing is left to pay, and this must
    // not be taken for an empty cart or an error.
    app.shop.on('ConsultaOC', [{ ...OPEN_ORDER, cupon: 'REGALO', descuento: 5000 }]);
    await buy();
    expect([app.dialogs.toasts, opened()]).toEqual([[], [['FastCheckoutModalPage']]]);
  });

  it('asks to update an outdated app and reserves nothing, also after another customer has signed in', async () => {
    app.shop.on(RESTConfig.WS_VERSION_CONTROL, [{ cambio: 'S' }]);
    // The version is asked for before the session is reset and another customer signs in, which
    // shows that the answer is not lost with the session.
    await firstValueFrom(TestBed.inject(VersionService).isUpdateAvailable());
    await TestBed.inject(SessionManagerService).getSession().reset();
    setUp();
    await buy();
    expect(app.dialogs.questions).toEqual([
      'Por favor descarga la última version de Quobi. ¿Deseas actualizar?',
    ]);
    expect(sent('ReservaArticulo')).toEqual([]);
  });

  it.each([
    ['then opens the checkout', { result: 'S' }, 1],
    ['opens no checkout when the customer does not', undefined, 0],
  ])('asks to complete a phone number that is too short, and %s', async (_, result, screens) => {
    setUp({}, { phone: '881-1223' });
    // The phone number itself is not changed here, so the purchase goes by what the dialog
    // returns, and it must not ask a second time.
    app.navigation.openModal.mockResolvedValue(result);
    await buy();
    expect(app.navigation.openModal).toHaveBeenCalledExactlyOnceWith('EditProfileIdentificationPage');
    expect(opened()).toHaveLength(screens);
  });

  it.each([
    ['opens no checkout after "cancel"', 'cancel', [{ id_direccion: 3 }], []],
    ['opens no checkout while there is none', undefined, [], []],
    ['opens the checkout once there is one', undefined, [{ id_direccion: 3 }], [['FastCheckoutModalPage']]],
  ])('asks for an address before the checkout on one screen, and %s', async (_, result, then, screens) => {
    setUp();
    app.shop.on('estadoFastChkoutQuobi', [{ estado: 'S' }]).on('ConsultaDireccionEnvio', []);
    // The shop's addresses change while the dialog is open. What counts afterwards is whether an
    // address exists, except that "cancel" stops the purchase even when there is one.
    app.navigation.openModal.mockImplementation(async () => {
      app.shop.on('ConsultaDireccionEnvio', then);
      return result;
    });
    await buy();
    // The checkout page may be loaded on demand, so the test waits for pending imports before it
    // looks at the opened pages.
    await vi.dynamicImportSettled();
    await settle();
    expect(app.navigation.openModal).toHaveBeenCalledExactlyOnceWith('AddressBookSelectionPage', {
      fastcheckout: true,
    });
    expect(opened()).toEqual(screens);
  });

  it.each([
    ['goes on when the cart is still the same', {}, ['1 A', '2 B'], 1],
    ['stops when a price has changed', { precio: 2260, precio_siv: 2000, impuesto: 260 }, [], 0],
  ])('after the customer has spent minutes in another app, %s', async (_, product, reserved, screens) => {
    setUp({}, { phone: '' });
    const modal = lateResponse();
    app.navigation.openModal.mockReturnValue(modal.response);
    const screen = await openScreen(CartPage);
    await screen.press('Menos');
    // The second button belongs to B, so A goes down to 1 and B up to 2 before the purchase starts
    // and waits in the dialog.
    at(screen.element.querySelectorAll<HTMLElement>('[aria-label=Más]'), 1).click();
    await screen.press('Comprar');
    answerCart(app.shop, [], { A: product });
    // The shop returns the changed quantities only once they have been saved. The reading after
    // the two minutes away therefore finds the same cart, unless the price of A was changed.
    app.shop.on('ConsultaDetOC', () =>
      sent('ModificaDetOC').length ? [lineRow('A', 1), lineRow('B', 2)] : [lineRow('A', 2), lineRow('B', 1)],
    );
    TestBed.inject(Events).publish(event.APP_PLATFORM_RESUME, 120_000);
    // The customer's details are completed before the dialog answers, so the purchase finds them
    // when it goes on.
    signIn({ identification: 'AB1234', phone: '8811 2233' });
    modal.give({ result: 'S' });
    await settle();
    expect(app.navigation.openModal).toHaveBeenCalledOnce();
    expect([sent('ReservaArticulo'), opened().length]).toEqual([reserved, screens]);
  });

  it('forgets the address of a purchase that did not begin: it may have been changed since', async () => {
    setUp({}, { phone: '' });
    app.shop.on('estadoFastChkoutQuobi', [{ estado: 'S' }]).on('ConsultaDireccionEnvio', []);
    // The first dialog returns address 3 and the second is closed without a result, so the
    // purchase does not begin.
    app.navigation.openModal
      .mockImplementationOnce(async () => {
        app.shop.on('ConsultaDireccionEnvio', [{ id_direccion: 3 }]);
        return { directionId: 3 };
      })
      .mockResolvedValueOnce(undefined);
    const screen = await openScreen(CartPage);
    await screen.press('Comprar');
    expect(app.navigation.openModal).toHaveBeenCalledTimes(2);

    app.shop.on('ConsultaDireccionEnvio', [{ id_direccion: 4 }]);
    // The shop now has address 4 in place of 3, and the session has to read its copy again. The
    // next purchase must use 4 and not the choice left from the first attempt.
    await TestBed.inject(SessionManagerService).reloadDataSet(session.DELIVERY_ADDRESS);
    await screen.press('Comprar');
    expect([TestBed.inject(CheckoutState).address(), TestBed.inject(OpenOrder).order().addressId]).toEqual([
      null,
      4,
    ]);
  });

  it('shows the next cart when another phone has bought this one, and calls no goods missing', async () => {
    setUp();
    const screen = await openScreen(CartPage);
    // The reservation is refused and the open order is now 9. The raised quantity belonged to the
    // order before it, so it must not be saved to the new one.
    app.shop.on('ReservaArticulo', [{ estado: 1 }]).on('ConsultaOC', [{ ...OPEN_ORDER, id_ordencompra: 9 }]);
    app.shop.on('ConsultaDetOC', []);
    await screen.press('Más');
    await screen.press('Comprar');
    expect([app.dialogs.toasts, screen.texts('app-list-state'), sent('ModificaDetOC')]).toEqual([
      ['La orden ha sido actualizada'],
      ['El carrito se encuentra vacío.'],
      [],
    ]);
  });

  it('shows what another device has changed in place of buying something else', async () => {
    setUp();
    const screen = await openScreen(CartPage);
    // Line C was added elsewhere. The first press shows it and buys nothing; the second confirms
    // the cart that the customer has now seen.
    app.shop.on('ConsultaDetOC', [lineRow('A', 2), lineRow('B', 1), lineRow('C', 1)]);
    await screen.press('Comprar');
    expect([app.dialogs.toasts, screen.texts('.lines .name').at(-1), opened()]).toEqual([
      ['La orden ha sido actualizada'],
      'Producto C',
      [],
    ]);
    await screen.press('Comprar');
    expect(opened()).toEqual([['PaymentStep1Page']]);
  });

  it.each([
    ['Si', ['2 A', '0 B'], [], 1],
    ['No', [], ['2 A'], 0],
  ])('offers the lines that could be reserved: "%s"', async (answer, saved, released, screens) => {
    setUp();
    const screen = await openScreen(CartPage);
    // Both products now read as having 0 units, but just one notice is expected: A has been
    // reserved for this purchase, so its 0 does not make it unavailable.
    answerCart(app.shop, [lineRow('A', 2), lineRow('B', 1)], {
      A: { udsdisponibles: 0 },
      B: { udsdisponibles: 0 },
    });
    // A is reserved and B is refused. "Si" saves B with 0 and opens the checkout with A; "No"
    // releases the 2 of A and opens nothing.
    app.shop.on('ReservaArticulo', [{ estado: 0 }], [{ estado: 1 }]);
    app.dialogs.willPress(answer);
    await screen.press('Comprar');
    expect(app.dialogs.toasts).toEqual(['Tienes algunos articulos no disponibles en este momento.']);
    expect(screen.texts('.notice')).toHaveLength(1);

    await vi.advanceTimersByTimeAsync(2000);
    await settle();
    expect([sent('ModificaDetOC'), sent('LiberaArticulo'), opened().length]).toEqual([
      saved,
      released,
      screens,
    ]);
  });
});
