/*
 * Runs whole order payments through OrderPayment against a simulated shop and bank, and checks
 * what the customer is told, what the shop is sent and what the bank has booked. The setup signs a
 * customer in and opens order 812, with the bank's normal answers in place. A test then replaces
 * single answers or changes the shop's copy of the order, and pays through a shared helper. Two
 * tries in one test share the same app, so what the first one stored can decide how the second one
 * ends.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, from } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { CartCodes } from '@/modules/cart/providers/cart-codes';
import { OpenOrder } from '@/modules/cart/providers/open-order';
import { OrderDraft } from '@/modules/cart/providers/order-draft';
import { Reservation } from '@/modules/cart/providers/reservation';
import { Freight } from '@/modules/orders/model/freight';
import { InstallmentQuotaOption } from '@/modules/orders/model/installments';
import { FAST_CHECKOUT, STEPS_CHECKOUT } from '@/modules/payments/model/checkout-variant';
import { noticeOf } from '@/modules/payments/model/notice';
import {
  PAY_AGAIN,
  PAYMENT_FAILED,
  PAYMENT_UNKNOWN,
  RETURN_FAILED,
} from '@/modules/payments/model/payment-messages';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Realtime } from '@/platform/realtime';
import { settle, setUpApp, signIn, TestApp } from '@/testing/app';
import { at } from '@/testing/at';
import { TestBank, transfersOf } from '@/testing/bank';
import { ADDRESS, CARD_NUMBER, ORDER, WAYS } from '@/testing/payments';
import { lateResponse } from '@/testing/shop';
import { RequestError } from '@/util/request-error';
import { textOf } from '@/util/texts';
import { Row } from '@/util/wire';
import { BankPages } from './bank-pages';
import { SinpeMovil } from './methods/sinpe-movil';
import { CheckoutChoices, OrderPayment } from './order-payment';

const {
  WS_CONSULT_PURCHASE_ORDER: ORDERS,
  WS_MODIFY_PURCHASE_ORDER: SAVE,
  WS_RELEASE_PRODUCT_DETAIL: RELEASE,
  WS_ORDER_PAYMENT_INFO: PAYMENT_INFO,
  WS_GREENPAY_TOKEN_PAYMENT_3DS: TOKEN_PAYMENT,
  WS_GREENPAY_SETUP_3DS: SETUP,
  WS_GREENPAY_ENROLLMENT_3DS: ENROLLMENT,
  WS_GREENPAY_VALIDATE_3DS: VALIDATE,
  WS_INSTALLMENT_PAY_CREDIX: CREDIX,
  WS_INSTALLMENT_CANCEL_CREDIX: CREDIX_VOID,
  WS_INSTALLMENT_PAY_BAC_SALE: BAC_SALE,
  WS_SINPE_VINCULAR_PAGO: PAIR,
} = RESTConfig;
const failure = new Error('down');

let app: TestApp;
let bank: TestBank;

// The bank comes first because the app is built with its providers, and it can answer only once
// the app's shop exists.
beforeEach(() => {
  bank = new TestBank();
  app = setUpApp(...bank.providers);
  bank.answerOn(app.shop);
  signIn({ email: 'ana@correo.test' });
  TestBed.inject(OpenOrder).update(() => ORDER);
});

const pay = (choices: Pick<CheckoutChoices, 'card'> & Partial<CheckoutChoices>) =>
  TestBed.inject(OrderPayment).pay(async () => ({ address: ADDRESS, variant: STEPS_CHECKOUT, ...choices }));
/**
 * One triple of state, payment method and payment number for each save, in the order sent.
 * Comparing the whole list also catches a save too many.
 */
const saves = () =>
  app.shop.sent(SAVE).map((order) => [order['estado'], order['metodopago'], order['numero_pago']]);

// The save as REC leaves the order open, the one as PROC places it. Credix goes straight to PROC.
// With a saved card, the payment number appears only in the save that places the order.
it.each([
  [
    'cash',
    [
      ['REC', 'efectivo', ''],
      ['PROC', 'efectivo', ''],
    ],
  ],
  [
    'savedCard',
    [
      ['REC', 'tarjeta', ''],
      ['PROC', 'tarjeta', '1'],
    ],
  ],
  ['credix', [['PROC', 'cuotas', '']]],
] as const)('saves an order paid by %s', async (way, expected) => {
  expect((await pay(WAYS[way])).kind).toBe('placed');
  expect(saves()).toEqual(expected);
});

it.each([
  [
    STEPS_CHECKOUT,
    '{"orderIdentifier":812,"idConfig":"","idDetConfig":"","amount":0,"quota":-1,"sources":"QUOBI","medio":"APP","provider":"BN"}',
  ],
  [FAST_CHECKOUT, '{"orderIdentifier":812,"sources":"quobi","medio":"app","provider":"BN"}'],
])('validates a challenge with the fields of the checkout $name', async (variant, transaction) => {
  bank.challenges = true;
  await pay({ ...WAYS.typedCard, variant });
  // Comparing the JSON text makes the order of the fields and their spelling count. The checkout
  // in steps sends a quota of -1 and empty plan fields, while the one on one screen leaves them
  // out and writes its source in lower case.
  expect(JSON.stringify(app.shop.sent(VALIDATE)[0]?.['transaction'])).toBe(transaction);
});

// Each row breaks one answer and gives the entire notice that follows, so a dialog or toast too
// many fails as well. The same fault reads differently once money has moved: empty payment
// information gives ES002 for cash and for a card, but after a charge the text first says that the
// payment was made. A failure of 3-D Secure is named only at the checkout in steps.
it.each([
  [
    'that the order was not saved, when the save fails',
    'cash',
    SAVE,
    failure,
    STEPS_CHECKOUT,
    { errorScreen: 'No pudimos guardar la informacion (ES003)' },
  ],
  [
    'that the card was charged, when the shop refuses to save the order',
    'savedCard',
    SAVE,
    [{ estado: 1 }],
    STEPS_CHECKOUT,
    { errorScreen: expect.stringMatching(/^El pago se realizó.*\(ES003\)$/) },
  ],
  [
    'that the payment information cannot be read, when its request fails',
    'cash',
    PAYMENT_INFO,
    failure,
    STEPS_CHECKOUT,
    { errorScreen: expect.stringContaining('pago (ES001)') },
  ],
  [
    'that the payment information is incomplete, when its response is empty',
    'cash',
    PAYMENT_INFO,
    null,
    STEPS_CHECKOUT,
    { errorScreen: expect.stringContaining('completa (ES002)') },
  ],
  [
    'that the card was charged, when the response with the payment information is empty',
    'savedCard',
    PAYMENT_INFO,
    null,
    STEPS_CHECKOUT,
    { errorScreen: expect.stringMatching(/^El pago se realizó.*\(ES002\)$/) },
  ],
  [
    'that the payment has failed, when the gateway refuses a saved card with only a code',
    'savedCard',
    TOKEN_PAYMENT,
    { status: 400, error: { message: '51' } },
    FAST_CHECKOUT,
    { dialog: PAYMENT_FAILED, errorScreen: PAYMENT_FAILED, declined: 400 },
  ],
  [
    "the gateway's reason, when it refuses a saved card",
    'savedCard',
    TOKEN_PAYMENT,
    { status: 400, error: { message: 'Fondos insuficientes', code: '51' } },
    STEPS_CHECKOUT,
    { dialog: PAYMENT_FAILED, errorScreen: 'Fondos insuficientes', declined: 400 },
  ],
  [
    "the gateway's reason, when it refuses a typed card",
    'typedCard',
    ENROLLMENT,
    { result: { status: 'fail', error: [{ message: 'Tarjeta vencida' }] } },
    STEPS_CHECKOUT,
    { dialog: PAYMENT_FAILED, errorScreen: 'Tarjeta vencida', declined: 400 },
  ],
  [
    'to phone the call centre, when an accepted charge has no authorization',
    'savedCard',
    TOKEN_PAYMENT,
    { status: 200, authorization: '' },
    STEPS_CHECKOUT,
    { dialog: PAYMENT_UNKNOWN },
  ],
  [
    "to phone the call centre, when the gateway's response cannot be read",
    'savedCard',
    TOKEN_PAYMENT,
    '<html>',
    STEPS_CHECKOUT,
    { dialog: PAYMENT_UNKNOWN },
  ],
  // A response with a 4xx status means that nothing was charged. After a 5xx status the outcome is unknown.
  [
    'that the payment has failed, when Credix answers with the status 422',
    'credix',
    CREDIX,
    new RequestError(422, 'No'),
    STEPS_CHECKOUT,
    { errorScreen: expect.stringContaining('(ERR0225)'), toast: expect.any(String) },
  ],
  [
    'to phone the call centre, when Credix answers with the status 502',
    'credix',
    CREDIX,
    new RequestError(502, 'Down'),
    STEPS_CHECKOUT,
    { dialog: PAYMENT_UNKNOWN },
  ],
  [
    'that 3-D Secure has failed, at the checkout in steps',
    'typedCard',
    SETUP,
    { result: { status: 'FAILED' } },
    STEPS_CHECKOUT,
    {
      dialog: expect.stringContaining('3D Secure'),
      errorScreen: expect.stringContaining('3D Secure'),
      declined: 400,
    },
  ],
  [
    'only that the payment has failed, when 3-D Secure fails at the checkout on one screen',
    'typedCard',
    SETUP,
    { result: { status: 'FAILED' } },
    FAST_CHECKOUT,
    { dialog: PAYMENT_FAILED },
  ],
] as const)('tells the customer %s', async (_, way, resource, answer, variant, notice) => {
  app.shop.on(resource, answer);
  expect(noticeOf(await pay({ ...WAYS[way], variant }))).toEqual(notice);
});

// Both signs have to agree for an acceptance: a success with the code 05 is a refusal, and so is
// an error with the code 00. An empty object says neither, so it must not be reported as a
// refusal.
it.each([
  ['credix', { data: { type: 'success', responseCode: '05' } }, 'refused'],
  ['credix', { data: { type: 'error', responseCode: '00' } }, 'refused'],
  ['credix', {}, 'unknown'],
  ['bac', { Approved: true, IsoResponseCode: '05' }, 'refused'],
  ['bac', { Approved: false, IsoResponseCode: '00' }, 'refused'],
  ['bac', {}, 'unknown'],
] as const)('the response of %s %j means that the outcome is "%s"', async (way, answer, kind) => {
  app.shop.on(CREDIX, answer).on(BAC_SALE, answer);
  expect((await pay(WAYS[way])).kind).toBe(kind);
});

it("heeds only what BAC's channel says of its own sale", async () => {
  const [on, closePage] = [vi.fn(), vi.fn()];
  vi.spyOn(TestBed.inject(Realtime), 'join').mockResolvedValue({ on, close: vi.fn() });
  // The fake page stays open until the first value arrives from whatever the payment passes as the
  // end.
  vi.spyOn(TestBed.inject(BankPages), 'showHtml').mockReturnValue({
    until: (end) => firstValueFrom(from(end)),
    close: closePage,
  });
  vi.useFakeTimers();
  const payment = pay(WAYS.bac);
  // Both listeners are registered by the time the page is shown, and they are read in the order of
  // their registration: authentication first, decision second.
  await vi.waitUntil(() => vi.mocked(TestBed.inject(BankPages).showHtml).mock.calls.length);
  const [authenticate, decide] = on.mock.calls.map(([, listener]) => listener);
  const { OrderIdentifier, TransactionIdentifier } = at(app.shop.sent(BAC_SALE), 0);
  // The first identifier also starts with 812 but is not the one sent with this sale, so comparing
  // the order number alone would close the page too early. The second value is the total of
  // closings so far.
  for (const [order, closings] of [
    ['812-3-quobiAPP-0', 0],
    [OrderIdentifier, 1],
  ]) {
    const Response = JSON.stringify({ OrderIdentifier: order, IsoResponseCode: '3D0' });
    authenticate({ response: { Response } });
    await vi.advanceTimersByTimeAsync(1000);
    expect(closePage).toHaveBeenCalledTimes(Number(closings));
  }
  // If this approval of another transaction were heeded, the payment would be accepted before its
  // own refusal arrives.
  decide({ response: { TransactionIdentifier: 'other', Approved: true, IsoResponseCode: '00' } });
  decide({ response: { TransactionIdentifier, Approved: false, IsoResponseCode: '05' } });
  vi.useRealTimers();
  expect((await payment).kind).toBe('refused');
});

it("names the lender's own plan for each number of months", async () => {
  const plan = (id_config: number, cuota: number) =>
    ({ id_config, cuota, id_det_config: 100 * id_config + cuota }) as InstallmentQuotaOption;
  // The detail ids are 100 times id_config plus the months: 203, 112, 103 and 212. The other
  // lender's plan for 3 months stands first, so a search by months alone would send 203 where 103
  // is expected.
  const plans = [plan(2, 3), plan(1, 12), plan(1, 3), plan(2, 12)];
  await pay({ ...WAYS.credix, financing: { ...WAYS.credix.financing, plans } });
  expect(app.shop.sent(CREDIX).map(({ idDetConfig }) => idDetConfig)).toEqual([103, 112]);
});

it('names the call centre when a return fails, and charges again only if the customer says so', async () => {
  const good = { data: { type: 'success', responseCode: '00', authorizationNumber: 'A1' } };
  // The first charge is accepted and the second refused, so the first has to be returned, and that
  // fails. Money may still be held from then on, which is why the next try starts with a question.
  app.shop.on(CREDIX, good, { data: { type: 'error' } }).on(CREDIX_VOID, failure);
  expect(noticeOf(await pay(WAYS.credix))?.dialog).toBe(RETURN_FAILED);
  expect(app.shop.sent(CREDIX_VOID)).toMatchObject([{ amount: 11_300, authorizationCode: 'A1' }]);

  app.dialogs.willPress('Cancelar', 'Aceptar');
  expect([(await pay(WAYS.savedCard)).kind, bank.bookings]).toEqual(['cancelled', []]);
  expect((await pay(WAYS.savedCard)).kind).toBe('placed');
});

// A refusal can still carry an authorization, and then the charge has to be voided. A code of
// zeros, as a number or as text, stands for no authorization. The lists are compared by length
// too, so an empty one proves that no void was sent.
it.each([
  [0, 'nothing', []],
  ['000000', 'nothing', []],
  ['A7', 'the charge', [{ amount: 11_300, authorizationCode: 'A7' }]],
])('after a refusal by Credix with the authorization %j, voids %s', async (code, _, voids) => {
  app.shop
    .on(CREDIX, { data: { type: 'error', responseCode: '51', authorizationNumber: code } })
    .on(CREDIX_VOID, { data: { type: 'success' } });
  expect(noticeOf(await pay(WAYS.credix))?.errorScreen).toContain('(ERR0225)');
  expect(app.shop.sent(CREDIX_VOID)).toMatchObject(voids);
});

it.each([
  [
    'saves a new card with the token of its payment',
    true,
    true,
    [{ numerotarjeta: '1111', tokenTarjeta: 'new-token', codigocvv: '', BIN: '411111' }],
  ],
  ['does not save a new card whose payment has brought no token', true, false, []],
  ['does not save a new card if the customer does not want it', false, true, []],
])('%s', async (_, saveFlag, tokenized, added) => {
  app.shop.on(RESTConfig.WS_ADD_CARDS, [{ id_tarjeta: 9 }]);
  // A failed request for the token must not cost the customer the purchase: the order is still
  // placed, and only the card is not kept.
  if (!tokenized) app.shop.on(RESTConfig.WS_GREENPAY_TOKENIZE_CARD_3DS, failure);
  expect((await pay({ card: { ...WAYS.typedCard.card, saveFlag }, variant: FAST_CHECKOUT })).kind).toBe(
    'placed',
  );
  await settle();
  expect(app.shop.sent(RESTConfig.WS_ADD_CARDS)).toMatchObject(added);
});

it.each([
  ['at the checkout in steps', STEPS_CHECKOUT, [{ estado: 'OK' }]],
  ['at the checkout on one screen', FAST_CHECKOUT, [{ estado: 'OK' }]],
  ['and the response was lost', STEPS_CHECKOUT, failure],
])('reads the payment options again after a new card was sent %s', async (_, variant, response) => {
  // Each reading of the cards notes how many new cards had been sent by then. The last note must
  // be 1, since a reading made before the card was sent notes 0 and proves nothing.
  const readings = vi.fn(() => app.shop.sent(RESTConfig.WS_ADD_CARDS).length);
  app.shop.on(RESTConfig.WS_ADD_CARDS, response).on(RESTConfig.WS_CARDS, () => (readings(), []));
  await pay({ card: { ...WAYS.typedCard.card, saveFlag: true }, variant });
  await expect.poll(() => readings.mock.results.at(-1)?.value).toBe(1);
});

it.each(['savedCard', 'typedCard'] as const)(
  'places an order paid by %s without waiting until the card and the delivery are saved for the next purchase',
  async (way) => {
    // None of these three answers arrives during the test. If the payment waited for one of them,
    // the test would time out.
    app.shop
      .on(RESTConfig.WS_SET_DEFAULT_CARD, lateResponse().response)
      .on(RESTConfig.WS_SAVE_DEFAULT_FREIGHT, lateResponse().response)
      .on(RESTConfig.WS_GREENPAY_TOKENIZE_CARD_3DS, lateResponse().response);
    const freight = { freightId: 3, amount: 0, amountWithNoTax: 0, tax: 0 } as Freight;
    expect((await pay({ ...WAYS[way], freight, variant: FAST_CHECKOUT })).kind).toBe('placed');
  },
);

it("tells the lenders' log who pays what, and the shop's logs no secret", async () => {
  bank.challenges = true;
  await pay(WAYS.bn);
  await settle();
  const entries = app.shop.sent('AgregarBitacoraCredix');
  expect(JSON.parse(String(entries[0]?.['descripcion']))).toMatchObject({
    usuarioId: 5,
    tarjeta: 'XXXX-XXXX-XXXX-1111',
    total: 18_081,
  });
  // Both logs are searched as one text, so a secret is found in whatever field it stands.
  const logged = JSON.stringify([entries, app.shop.sent(RESTConfig.WS_ADD_PURCHASE_LOG)]);
  expect(logged).toContain('CUOTAS BN : Procesando la orden)');
  const blob = String(at(app.shop.sent(SETUP), 0)['cardData']);
  for (const secret of [CARD_NUMBER, blob, 'new-token', '05-2031', 'jwt', 'session']) {
    expect(logged).not.toContain(secret);
  }
});

it('traces at the shop what was to be bought, and why the card was declined', async () => {
  app.shop.on(TOKEN_PAYMENT, { status: 400, error: 'Fondos' });
  await pay(WAYS.savedCard);
  await settle();
  const traced = app.shop
    .sent(RESTConfig.WS_ADD_PURCHASE_LOG)
    .map(({ funcionalidad, trama }) => [funcionalidad, JSON.parse(String(trama))]);
  const { details } = ORDER;
  // The value of card has to match exactly, so a number or token logged beside the issuer would
  // fail the test.
  expect(traced).toContainEqual([
    'CARRITO 812 - CHECKOUT (GUARDADO INICIAL PROCESO)',
    expect.objectContaining({ details, card: { issuer: 'Visa' } }),
  ]);
  // The refusal brings no number from the gateway, so the entry names order 812 itself, with the
  // status as its error. These must be the last three entries, in this order.
  expect(traced.slice(-3)).toEqual([
    ['CARRITO 812 - CHECKOUT (RESULTADO GREENPAY)', { orderId: 812, authorization: '', error: '400' }],
    ['CARRITO 812 - CHECKOUT (GREENPAY)', { result: false, message: '400' }],
    ['CARRITO 812 - CHECKOUT (RESULTADO: false)', expect.anything()],
  ]);
});

it("traces an accepted payment under the gateway's own number", async () => {
  app.shop.on(TOKEN_PAYMENT, { status: 200, authorization: 'A1', orderId: 'G7' });
  await pay(WAYS.savedCard);
  await settle();
  // Here the gateway's G7 stands where a refusal has 812. The text is compared as a whole, so the
  // order of the fields counts.
  const answer = { orderId: 'G7', authorization: 'A1', error: '200' };
  expect(app.shop.sent(RESTConfig.WS_ADD_PURCHASE_LOG)).toContainEqual(
    expect.objectContaining({
      funcionalidad: 'CARRITO 812 - CHECKOUT (RESULTADO GREENPAY)',
      trama: JSON.stringify(answer),
    }),
  );
});

it.each([
  ['credix', CREDIX, { data: { type: 'error', responseCode: '51', mensaje: 'Fondos' } }],
  ['bac', BAC_SALE, { Approved: false, IsoResponseCode: '51', ResponseMessage: 'Fondos' }],
] as const)("tells the lenders' log why %s has refused", async (way, resource, answer) => {
  app.shop.on(resource, answer);
  expect((await pay(WAYS[way])).kind).toBe('refused');
  await settle();
  expect(JSON.stringify(app.shop.sent('AgregarBitacoraCredix'))).toContain('Fondos');
});

/**
 * Each call makes a new SinpeMovil, so whatever a second try remembers is kept outside the method.
 * Empty settings are enough for a charge: a missing name and password become empty texts, and only
 * absent settings are refused.
 */
const bySinpe = () =>
  pay({
    card: { issuer: 'sinpe' },
    method: TestBed.runInInjectionContext(
      () =>
        new SinpeMovil(
          { orderId: 812, log: () => undefined },
          { type: 'O', identification: 'A1' },
          async () => ({}),
        ),
    ),
  });

it('counts a transfer once that the service lists twice', async () => {
  const transfer = at(transfersOf(10_000), 0);
  bank.transfers = [transfer, transfer];
  // The bank would pair the same transfer again, so it cannot hide a double count. Counted twice,
  // 10,000 would seem to cover the order. Counted once it does not, and the transfer must stay
  // unpaired.
  bank.pairsAgain = true;
  expect((await bySinpe()).kind).toBe('refused');
  expect(transfer.paired).toBeUndefined();
});

it('keeps a transfer whose pairing was not answered, and asks before anything else is paid', async () => {
  bank.transfers = transfersOf(20_000);
  // A lost answer leaves open whether the transfer was paired, so it stays on record as possibly
  // paid. The second try therefore asks first, and it ends without a payment.
  bank.faults = { [PAIR]: ['lost'] };
  expect([(await bySinpe()).kind, (await bySinpe()).kind]).toEqual(['unknown', 'cancelled']);
  expect(app.dialogs.questions).toEqual([expect.stringContaining(PAY_AGAIN)]);
});

it('still counts the transfers received earlier when the customer comes back to SINPE Móvil after a refused card', async () => {
  bank.transfers = transfersOf(10_000, 9_000);
  // One transfer is paired and the other declined, which leaves 10,000 held while the customer
  // tries a card. Back at SINPE, only the 9,000 are still to be paired, and together they make the
  // 19,000 paid.
  bank.faults = { [PAIR]: ['none', 'declined'] };
  expect((await bySinpe()).kind).toBe('refused');

  app.shop.on(TOKEN_PAYMENT, { status: 400 });
  app.dialogs.willPress('Aceptar');
  expect((await pay(WAYS.savedCard)).kind).toBe('refused');
  expect(await bySinpe()).toMatchObject({ kind: 'placed', paid: 19_000 });
});

it('does not charge an order again that has just been placed', async () => {
  expect([(await pay(WAYS.savedCard)).kind, (await pay(WAYS.savedCard)).kind]).toEqual([
    'placed',
    'cancelled',
  ]);
  expect(bank.bookings).toHaveLength(1);
});

it.each(['savedCard', 'cash'] as const)(
  'neither charges nor changes an order that another phone has bought, by %s',
  async (way) => {
    app.shop.on(ORDERS, [{ id_ordencompra: 812, estado: 'PROC' }]);
    TestBed.inject(CartCodes).performBackup();
    expect((await pay(WAYS[way])).kind).toBe('refused');
    // None of these calls may write to an order that was bought elsewhere. The backup was made
    // before the payment so that there is something to restore.
    await TestBed.inject(CartCodes).restoreToBackup();
    await TestBed.inject(OrderDraft).saveDraft();
    await TestBed.inject(Reservation).stopPurchase();
    expect([bank.bookings, saves(), app.shop.sent(RELEASE)]).toEqual([[], [], []]);
  },
);

it('charges no order whose lines the shop has released while a question stood open, and ends its purchase', async () => {
  const reservation = TestBed.inject(Reservation);
  const expired = vi.fn();
  reservation.setExpirationCallback(expired);
  app.shop.on(RESTConfig.WS_LOCK_PRODUCT_DETAIL, [{ estado: 0 }]).on('ModificaDetOC', [{ estado: 0 }]);
  await reservation.startPurchase();
  // The flag is set only after the purchase has started, so the app's own clock has not run out,
  // and only the shop's copy tells that the time is over.
  bank.order = { ...bank.order, TiempoVencido: 'S' };
  expect([(await pay(WAYS.savedCard)).kind, bank.bookings, saves()]).toEqual(['refused', [], []]);
  await settle();
  expect(expired.mock.calls).toEqual([['BTO']]);
});

it('shows no message when the time runs out during a payment that is refused, because the cart shows one', async () => {
  vi.useFakeTimers();
  const reservation = TestBed.inject(Reservation);
  const expired = vi.fn();
  reservation.setExpirationCallback(expired);
  app.shop.on(RESTConfig.WS_LOCK_PRODUCT_DETAIL, [{ estado: 0 }]).on('ModificaDetOC', [{ estado: 0 }]);
  await reservation.startPurchase();
  app.shop.on(TOKEN_PAYMENT, () => {
    // The quarter of an hour passes while the gateway is being asked, so the time runs out in the
    // middle of the payment. The clock was replaced before startPurchase so that the reservation's
    // timer follows it.
    vi.advanceTimersByTime(15 * 60_000);
    return { status: 400 };
  });
  const result = await pay(WAYS.savedCard);
  vi.useRealTimers();
  expect([noticeOf(result), expired.mock.calls]).toEqual([{}, [['TO']]]);
});

it('tells how much was given back of a payment in several charges', async () => {
  const charged = { type: 'success', responseCode: '00', authorizationNumber: 'A1' };
  app.shop
    .on(CREDIX, { data: charged }, { data: { type: 'error', responseCode: '51' } })
    .on(CREDIX_VOID, { data: { type: 'success' } });
  const { errorScreen } = noticeOf(await pay(WAYS.credix)) ?? {};
  const [first] = app.shop.sent(CREDIX);
  // The amount named is that of the first charge, which was returned after the second was refused.
  // A failed return would bring the dialog RETURN_FAILED instead.
  expect(errorScreen).toMatch(/\(ERR0225\)\. Ya devolvimos los ₡11,300 que se habían cobrado\.$/);
  expect(first).toMatchObject({ amount: 11_300 });
});

// In the first three rows the shop's copy of the order changes. In the last one it is the cart
// that counts on a code and a discount of 500 that the shop does not have.
it.each([
  ['holds more of a product', () => (at(bank.lines, 0)['cantidad'] = 2)],
  ['holds another product', () => bank.lines.push({ articulo: 'C', cantidad: 1 })],
  ['was bought', () => (bank.order = { ...bank.order, estado: 'PROC' })],
  [
    'has lost its code',
    () => TestBed.inject(OpenOrder).update((order) => ({ ...order, coupon: 'DIEZ', orderDiscount: 500 })),
  ],
])('charges nothing once the order %s at the shop, and ends its purchase', async (_, change) => {
  const reservation = TestBed.inject(Reservation);
  const ended = vi.fn();
  reservation.setExpirationCallback(ended);
  app.shop.on(RESTConfig.WS_LOCK_PRODUCT_DETAIL, [{ estado: 0 }]).on('ModificaDetOC', [{ estado: 0 }]);
  await reservation.startPurchase();
  change();
  expect([(await pay(WAYS.savedCard)).kind, bank.bookings, saves()]).toEqual(['refused', [], []]);
  await settle();
  expect(ended.mock.calls).toEqual([['changed']]);
});

// The shop may grant a code without repeating it in "cupon", so the code has to be recognised by
// its effect. In the third row there is not even a discount on the order, just a total of 16,000.
it.each([
  ['a discount on the order', { descuento: 500, total: 17_581 }],
  ['free delivery', { costoentrega: 0, total: 18_081 }],
  ['discounts on its lines', { descuento: 0, total: 16_000 }],
])(
  'pays with a code for %s, also after a refused card, although the order\'s "cupon" is empty',
  async (_, granted) => {
    bank.lines = [{ articulo: 'A', cantidad: 1, precio: 10_000 }];
    app.shop.on(RESTConfig.WS_APPLY_ORDER_COUPON, () => {
      bank.order = { ...bank.order, ...granted, cupon: '' };
      return [{ estado: 0 }];
    });
    await TestBed.inject(CartCodes).applyCoupon('DIEZ');
    bank.onSave = (order) => (order['cupon'] = '');
    app.shop.on(TOKEN_PAYMENT, { status: 400 });
    expect((await pay(WAYS.savedCard)).kind).toBe('refused');
    expect(saves()).toEqual([['REC', 'tarjeta', '']]);
    expect((await pay(WAYS.cash)).kind).toBe('placed');
  },
);

it('undoes a code although the order\'s "cupon" is empty, and charges nothing once the shop has taken the code off', async () => {
  bank.lines = [{ articulo: 'A', cantidad: 1, precio: 10_000 }];
  const [cart, codes] = [TestBed.inject(OpenOrder), TestBed.inject(CartCodes)];
  await cart.fetchActiveOrder();
  // The backup is taken before the code is applied, so it holds the order to which the undo has to
  // return.
  codes.performBackup();
  await TestBed.inject(OrderDraft).saveDraft();
  const plain = bank.order;
  app.shop.on(RESTConfig.WS_APPLY_ORDER_COUPON, () => {
    bank.order = { ...plain, descuento: 4000, total: 6000, cupon: '' };
    return [{ estado: 0 }];
  });
  await codes.applyCoupon('DIEZ');
  const granted = bank.order;
  // This plays a shop that has withdrawn the code while the cart still counts on it. The payment
  // is refused, because the total is 10,000 again and not the 6,000 with the code.
  bank.order = plain;
  expect((await pay(WAYS.cash)).kind).toBe('refused');
  // With the discount back, the cart keeps DIEZ after reading the order. The undo then saves it
  // without a code, with a discount of 0 and the full total of 10,000.
  bank.order = granted;
  await cart.fetchActiveOrder();
  expect([cart.order().coupon, await codes.undoAbandonedCode()]).toEqual(['DIEZ', true]);
  expect(app.shop.sent(SAVE).at(-1)).toMatchObject({ cupon: '', descuento: '0', total: '10000' });
});

it("charges nothing once another device has bought the order while the bank's page was open", async () => {
  bank.challenges = true;
  // The order changes in the answer that leads to the bank's page, so a check made before the
  // challenge comes too early. Only another one before the charge can notice it.
  app.shop.on(RESTConfig.WS_GREENPAY_ENROLLMENT_3DS, () => {
    bank.order = { ...bank.order, estado: 'PROC', numero_pago: 'W1' };
    return {
      result: { jwt: 'J', stepUpUrl: 'https://bank.test', authenticationTransactionId: 'A', code: 'E' },
    };
  });
  expect([(await pay(WAYS.typedCard)).kind, bank.bookings, saves()]).toEqual(['refused', [], []]);
});

it('leaves an order as it is that another phone has bought while the bank turned the card down', async () => {
  // A refused card is otherwise followed by a save that keeps the order open as REC. Here that
  // save would overwrite the other phone's purchase, so it must not be sent.
  app.shop.on(TOKEN_PAYMENT, () => {
    bank.order = { ...bank.order, estado: 'PROC' };
    return { status: 400 };
  });
  expect([(await pay(WAYS.savedCard)).kind, saves()]).toEqual(['refused', []]);
});

it.each([
  ['the history lists it as placed', ['REC'], ['PROC']],
  ['the list of open orders leaves it out', [], ['REC']],
])('charges an order that is still open, also when %s', async (_, open, history) => {
  // The answer depends on the state asked for: REC gets the open orders, anything else the
  // history. One list that shows the order as open is enough, even if the other contradicts it or
  // leaves it out.
  app.shop.on(ORDERS, ({ estado: asked }: Row) =>
    (asked === 'REC' ? open : history).map((estado) => ({ id_ordencompra: 812, estado })),
  );
  expect((await pay(WAYS.savedCard)).kind).toBe('placed');
});

it.each([
  ['fails', failure],
  ['is not answered', lateResponse().response],
])('charges nothing if the request whether the order is still open %s', async (_, response) => {
  vi.useFakeTimers();
  app.shop.on(ORDERS, response);
  const payment = pay(WAYS.savedCard);
  // The 40 seconds let the unanswered request be given up. Both rows end in the same toast, since
  // without an answer nobody knows whether the order may be charged.
  await vi.advanceTimersByTimeAsync(40_000);
  vi.useRealTimers();
  expect(noticeOf(await payment)).toEqual({ toast: textOf('messages.noAnswer') });
  expect(bank.bookings).toEqual([]);
});

it.each([
  ['placed by hand', 'placed', { estado: 'RUTA' }, undefined],
  ['placed with this payment', 'placed', { estado: 'PROC', numero_pago: '0001' }, undefined],
  ['placed with a payment from elsewhere', 'unknown', { estado: 'PROC', numero_pago: 'W1' }, PAYMENT_UNKNOWN],
  ['placed to be paid in cash', 'unknown', { estado: 'PROC', metodopago: 'efectivo' }, PAYMENT_UNKNOWN],
  ['placed with a transfer', 'unknown', { estado: 'PROC', metodopago: 'sinpe' }, PAYMENT_UNKNOWN],
  ['given up', 'unknown', { estado: 'ANU' }, PAYMENT_UNKNOWN],
  [
    'still open',
    'unplaced',
    { estado: 'REC' },
    expect.stringMatching(/\(ES003\)\. Comuníquese con el Call Center al /),
  ],
])(
  'does not charge a paid, unsaved order again: if it is %s, the second try ends as "%s"',
  async (_, kind, order, text) => {
    // The first save after the charge succeeds and the one that places the order fails, which
    // leaves it paid but unplaced. The second try has to go by the shop's state: a payment number
    // of 0001 counts as this payment's 1, whereas W1 belongs to another payment. Only an order
    // still in REC is saved once more.
    app.shop.on(SAVE, [{}], failure);
    expect((await pay(WAYS.savedCard)).kind).toBe('unplaced');
    bank.order = { ...bank.order, ...order };
    const earlier = saves().length;

    const result = await pay(WAYS.savedCard);
    const { dialog, errorScreen } = noticeOf(result) ?? {};
    expect({ kind: result.kind, text: dialog ?? errorScreen }).toEqual({ kind, text });
    expect(saves().slice(earlier)).toEqual(order.estado === 'REC' ? [['PROC', 'tarjeta', '1']] : []);
    expect(bank.bookings).toHaveLength(1);
  },
);

it('keeps a paid order that could not be saved while the shop names no orders at all', async () => {
  // An entry with the number 0 and no state names no order, just like an empty list. Neither says
  // that order 812 is gone, so the record of its payment has to stay until a list names it again.
  const nothing = [{ id_ordencompra: 0, estado: '' }];
  app.shop.on(SAVE, [{}], failure, [{}]).on(ORDERS, [{ id_ordencompra: 812, estado: 'REC' }], [], nothing);
  expect((await pay(WAYS.savedCard)).kind).toBe('unplaced');
  expect((await pay(WAYS.savedCard)).kind).toBe('unplaced');
  // The history may leave out what is open.
  app.shop.on(ORDERS, ({ estado }: Row) => [{ id_ordencompra: estado === 'REC' ? 812 : 5, estado: 'REC' }]);
  expect((await pay(WAYS.savedCard)).kind).toBe('placed');
  expect(bank.bookings).toHaveLength(1);
});

it('charges no order again that was paid and then given up by the shop, unless the customer says so', async () => {
  // The shop gives the order up while it receives the save, so the money is taken but no order is
  // left to place.
  app.shop.on(SAVE, [{}], () => {
    bank.order = { ...bank.order, estado: 'ANU' };
    return failure;
  });
  const result = await pay(WAYS.savedCard);
  expect(noticeOf(result)?.dialog).toBe(PAYMENT_UNKNOWN);
  if (result.kind === 'unknown') await result.markTold?.();
  expect((await pay(WAYS.savedCard)).kind).toBe('cancelled');

  // The shop has opened it again, and the cart has read it.
  bank.order = { ...bank.order, estado: 'REC' };
  TestBed.inject(OpenOrder).update(() => ORDER);
  app.dialogs.willPress('Cancelar');
  expect((await pay(WAYS.savedCard)).kind).toBe('cancelled');
  // The order looks payable again, so the earlier charge has to come up in a question. Declining
  // it keeps the bank at one booking.
  expect(app.dialogs.questions).toEqual([expect.stringContaining(PAY_AGAIN)]);
  expect(bank.bookings).toHaveLength(1);
});

it.each(['savedCard', 'cash'] as const)(
  'finishes an order whose save has arrived late, also when it is to be paid by %s now',
  async (way) => {
    app.shop.on(SAVE, [{}], failure, [{}]);
    expect((await pay(WAYS.cash)).kind).toBe('unplaced');
    // The request that seemed to fail did reach the shop. The next try has to recognise this and
    // end as placed, also when a card is chosen now.
    bank.order = { ...bank.order, estado: 'PROC' };
    const earlier = saves().length;
    expect((await pay(WAYS[way])).kind).toBe('placed');
    expect({ charges: bank.bookings, saves: saves().slice(earlier) }).toEqual({ charges: [], saves: [] });
  },
);

const fillFromDistributor = () => {
  // The sku makes this a distributor's line. The shop's copy gets the same article and quantity,
  // since a difference would refuse the payment for another reason.
  TestBed.inject(OpenOrder).update(() => ({ ...ORDER, details: [{ ...ORDER.details?.[0], sku: 'X1' }] }));
  bank.lines = [{ articulo: 'A', cantidad: 1 }];
};

it('takes neither installments nor SINPE Móvil while a distributor does not tell its stock', async () => {
  fillFromDistributor();
  bank.transfers = transfersOf(20_000);
  app.shop.on(RESTConfig.WS_CONSULT_ARTICLES_BUNDLE_EXTERNAL, failure);
  // The transfers would cover the order, so only the unknown stock stands in the way. A payment by
  // card goes on in the same situation, as the test with the bank's challenge shows.
  expect([(await pay(WAYS.credix)).kind, (await bySinpe()).kind]).toEqual(['refused', 'refused']);
  expect([bank.bookings, at(bank.transfers, 0).paired]).toEqual([[], undefined]);
});

it.each(['savedCard', 'cash', 'credix'] as const)(
  'charges nobody for what a distributor has sold out: an order paid by %s goes back to the cart',
  async (way) => {
    fillFromDistributor();
    // A stock of 0 stops each way of payment in the table, cash included. The notice is empty,
    // because the callback with "short" takes the customer back to the cart.
    app.shop.on(RESTConfig.WS_CONSULT_ARTICLES_BUNDLE_EXTERNAL, {
      status: 'success',
      data: [{ InStock: 0 }],
    });
    TestBed.inject(SessionManagerService).setCheckoutProcessStarted(true);
    const returnToCart = vi.fn();
    TestBed.inject(Reservation).setExpirationCallback(returnToCart);
    expect(noticeOf(await pay(WAYS[way]))).toEqual({});
    await settle();
    expect([bank.bookings, saves(), returnToCart.mock.calls]).toEqual([[], [], [['short']]]);
  },
);

it.each([
  ['does not ask again if there was no answer', failure, 1],
  ['asks again if there was an answer', [{ InStock: 5 }], 2],
])(
  "asks a distributor for its stock before a charge, and after the bank's challenge %s",
  async (_, answer, questions) => {
    fillFromDistributor();
    bank.challenges = true;
    app.shop.on(RESTConfig.WS_CONSULT_ARTICLES_BUNDLE_EXTERNAL, answer);
    expect((await pay(WAYS.typedCard)).kind).toBe('placed');
    const sent = app.shop.requests.map(({ resource }) => resource);
    // What follows VALIDATE is cut off, because the stock can be asked for again after the charge.
    // A stock that was known may have changed during the challenge, hence the second question.
    const beforeCharge = sent.slice(0, sent.indexOf(VALIDATE));
    expect(
      beforeCharge.filter((resource) => resource === RESTConfig.WS_CONSULT_ARTICLES_BUNDLE_EXTERNAL),
    ).toHaveLength(questions);
  },
);

it('orders from a distributor only what has been placed', async () => {
  fillFromDistributor();
  // The charge of the first try succeeds but the save after it fails, so the distributor gets
  // nothing. The second try saves the paid order without charging again, and only then are the
  // goods ordered.
  app.shop
    .on(RESTConfig.WS_CONSULT_ARTICLES_BUNDLE_EXTERNAL, { status: 'success', data: [{}] })
    .on(SAVE, failure, [{}]);
  for (const ordered of [0, 1]) {
    await pay(WAYS.savedCard);
    await settle();
    expect(app.shop.sent(RESTConfig.WS_PLACE_ORDER_EXTERNAL)).toHaveLength(ordered);
  }
  expect(bank.bookings).toHaveLength(1);
});

it('asks the distributors until they tell their stock, and sends them the order once', async () => {
  fillFromDistributor();
  const storedAtOrder: unknown[] = [];
  app.shop
    // The first answer is missed before the charge, the second one after it.
    .on(RESTConfig.WS_CONSULT_ARTICLES_BUNDLE_EXTERNAL, failure, failure, { status: 'success', data: [{}] })
    .on(RESTConfig.WS_PLACE_ORDER_EXTERNAL, () => {
      // The stored entry is read at the moment the order goes out, since a later look could not
      // tell which came first.
      storedAtOrder.push(app.store.values.get('charges-812'));
      return lateResponse().response;
    });
  const result = await pay(WAYS.savedCard);
  if (result.kind !== 'placed') throw new Error(result.kind);
  // After the first settling the stock is still unknown and nothing is ordered. The first resume
  // gets the third answer and sends the order. The next one must not send it again, although no
  // response has arrived.
  for (const ordered of [0, 1, 1]) {
    await settle();
    expect(app.shop.sent(RESTConfig.WS_PLACE_ORDER_EXTERNAL)).toHaveLength(ordered);
    await TestBed.inject(OrderPayment).resume(result.record);
  }
  // The stored entry must be gone before the distributor gets the order. Otherwise, an app that was closed before the
  // response would order a second time at its next start.
  expect(storedAtOrder).toEqual([undefined]);
});
