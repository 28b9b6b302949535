import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { PAYMENT_UNKNOWN } from '@/modules/payments/model/payment-messages';
import { SinpeMovil } from '@/modules/payments/providers/methods/sinpe-movil';
import { FraudCheck } from '@/platform/fraud-check';
import { setUpApp, signIn, TestApp } from '@/testing/app';
import { TestBank, transfersOf } from '@/testing/bank';
import { DAY_MS } from '@/util/date-utils';
import { GiftCardPayment } from './gift-card-payment';

const { WS_GREENPAY_CHECKOUT_ORDER: CREATE, WS_GREENPAY_CHECKOUT_CARD_KOUNT: CHARGE } = RESTConfig;
const NOW = 1_800_000_000_000;
const TODAY = Date.parse('2027-01-15T00:00-06:00');
const CARD = {
  amount: 7500,
  email: 'luis@correo.test',
  description: '¡Hola Luis!',
  giftCardId: '2',
  deliveryDate: TODAY,
  cardPublicCode: 'ABC123',
};
const SAVED =
  'AgregaTR?id_usuario=5&token=77&correo=luis%40correo.test&descripcion=%C2%A1Hola%20Luis!&monto=7500&metodopago=601&id_tarjetaregalo=2';

let app: TestApp;
let bank: TestBank;
let payment: GiftCardPayment;
const cargarKountSession = vi.fn<() => Promise<string>>();

beforeEach(() => {
  vi.useFakeTimers({ now: NOW });
  cargarKountSession.mockResolvedValue('device');
  bank = new TestBank();
  app = setUpApp({ provide: FraudCheck, useValue: { cargarKountSession } });
  bank.answerOn(app.shop);
  signIn();
  payment = TestBed.inject(GiftCardPayment);
  payment.option.set({ cardId: 601, issuer: 'Visa', cardToken: 'saved-token' });
});
afterEach(() => vi.useRealTimers());

async function payByCard() {
  app.dialogs.willPress('Aceptar');
  await Promise.all([payment.payByCard(CARD), vi.runAllTimersAsync()]);
}

const sent = (resource: string) => app.shop.addresses.filter((address) => address.startsWith(resource));

it('charges the card and saves the gift card, and no log holds the code', async () => {
  app.shop.on(RESTConfig.WS_ADD_GIFT_CARD, [{ codCanje: 'ABC123', mensaje: 'Código ABC123' }]);
  await payByCard();
  expect(app.shop.sent(CREATE)).toMatchObject([
    { amount: 7500, currency: 'CRC', description: 'Tarjeta de Regalo' },
  ]);
  expect(sent('AgregaTR')).toEqual([
    `${SAVED}&codtr=1&fecharegistro=${NOW}&fechaenvio=${TODAY}&codCanje=ABC123&id_ordencompra=&numero_pago=1&id_tarjeta=601&KountSession=device`,
  ]);
  const log = JSON.stringify(app.shop.sent(RESTConfig.WS_ADD_PURCHASE_LOG));
  expect(log).toContain(`TARJETA REGALO ${NOW + 5} - CHECKOUT (GUARDADO DE TARJETA: OK)`);
  expect(log).not.toMatch(/ABC123|saved-token/);
  expect(app.dialogs.toasts).toEqual(['Tarjeta de regalo enviada.']);
  expect(app.navigation.popToRoot).toHaveBeenCalledOnce();
});

it('delivers a gift card today when its delivery date has passed', async () => {
  app.dialogs.willPress('Aceptar');
  const card = { ...CARD, deliveryDate: TODAY - DAY_MS };
  await Promise.all([payment.payByCard(card), vi.runAllTimersAsync()]);
  expect(bank.giftCards).toMatchObject([{ fechaenvio: String(TODAY) }]);
});

it('records transfers under the code, and saves with a payment number of its own', async () => {
  bank.transfers = transfersOf(7500);
  const method = TestBed.runInInjectionContext(
    () => new SinpeMovil({ giftCardCode: 'ABC123' }, { type: 'O', identification: 'A1' }, async () => ({})),
  );
  await Promise.all([payment.payBySinpe(CARD, async () => method), vi.runAllTimersAsync()]);
  expect(sent('AplicaSinpeQuobi')[0]).toMatch(
    /&idordencompra=ABC123&monto_orden=7500&estarjetaregalo=S&medio=APP&token=77$/,
  );
  expect(sent('BitSinpe_Quobi')[0]).toMatch(
    /&idOrden=&cliente_quobi=5&mensaje=Se%20vinculo%20el%20pago%20correctamente&medio=APP&token=77$/,
  );
  expect(sent('AgregaTR')).toEqual([
    `${SAVED}&codtr=&fecharegistro=${NOW}&fechaenvio=${TODAY}&codCanje=ABC123&id_ordencompra=&numero_pago=${NOW + 5}&id_tarjeta=601&KountSession=`,
  ]);
});

it.each([
  ['"Cancelar"', () => app.dialogs.willPress('Cancelar'), ''],
  ['no option', () => payment.option.set(null), 'Por favor seleccione el medio de pago'],
  [
    'no device data',
    () => cargarKountSession.mockRejectedValue(new Error('late')),
    'El pago no se pudo realizar',
  ],
  [
    'no account at the gateway',
    () => app.shop.on(RESTConfig.WS_GREENPAY_CONFIG, new Error('down')),
    'El pago no se pudo realizar',
  ],
  [
    'no order at the gateway',
    () => (bank.faults = { [CREATE]: ['rejected'] }),
    'El pago no se pudo realizar',
  ],
  [
    'a refusal',
    () => (bank.faults = { [CHARGE]: ['declined'] }),
    'El pago no se pudo realizar Fondos insuficientes (51)',
  ],
])('saves nothing after %s', async (_, arrange, toast) => {
  arrange();
  await payByCard();
  expect([app.dialogs.toasts.join(), bank.bookings, bank.giftCards]).toEqual([toast, [], []]);
});

it.each([
  ['a lost answer', () => (bank.faults = { [CHARGE]: ['lost'] }), ['performCheckout ERR'], /Call Center/],
  [
    'no account at the gateway',
    () => app.shop.on(RESTConfig.WS_GREENPAY_CONFIG, new Error('down')),
    [],
    /InfoGP/,
  ],
])('traces %s as an error of the checkout', async (_, arrange, failed, error) => {
  arrange();
  await payByCard();
  const log = app.shop.sent(RESTConfig.WS_ADD_PURCHASE_LOG);
  const steps = log.map(({ funcionalidad }) => /\((.*)\)/.exec(String(funcionalidad))?.[1] ?? '');
  expect(steps.filter((step) => step.endsWith('ERR'))).toEqual(failed);
  expect(log[steps.indexOf('ERROR')]?.['trama']).toMatch(error);
});

it.each([
  { orderId: 'G', authorization: 0 },
  { orderId: 'G', authorization: '000000' },
  { orderId: null, authorization: 'A1' },
])('saves nothing for the declined payment %o', async (reply) => {
  app.shop.on(CHARGE, { ...reply, result: { resp_code: '05' } });
  await payByCard();
  expect(app.dialogs.toasts).toEqual([
    'El pago no se pudo realizar Banco autorizador rechazó la transacción (05)',
  ]);
  expect(bank.giftCards).toEqual([]);
});

it('counts a transfer for the next gift card only for a day: it may have paid for something else', async () => {
  bank.transfers = transfersOf(5000);
  const method = TestBed.runInInjectionContext(
    () => new SinpeMovil({ giftCardCode: 'ABC123' }, { type: 'O', identification: 'A1' }, async () => ({})),
  );
  await Promise.all([payment.payBySinpe(CARD, async () => method), vi.runAllTimersAsync()]);
  const code = async () =>
    (await payment.withCode({ amount: 5000, email: 'eva@correo.test' })).cardPublicCode;
  expect(await code()).toBe('ABC123');
  vi.setSystemTime(Date.now() + DAY_MS + 1);
  expect(await code()).not.toBe('ABC123');
});

it.each([
  ['counts as saved when the shop lists its code as a number', '012345', 12345, 'Tarjeta de regalo enviada.'],
  [
    'with a code of zeros does not count as saved when the shop lists only a blank row',
    '000000',
    '',
    'Error al conectar con nuestros servicios.',
  ],
])('after a save without a response, a gift card %s', async (_, code, codCanje, told) => {
  app.shop.on(RESTConfig.WS_ADD_GIFT_CARD, new Error('lost'));
  app.shop.on(RESTConfig.WS_USER_GIFT_CARDS, [{ codCanje }]);
  app.dialogs.willPress('Aceptar');
  await Promise.all([payment.payByCard({ ...CARD, cardPublicCode: code }), vi.runAllTimersAsync()]);
  expect(app.dialogs.toasts).toEqual([expect.stringContaining(told)]);
});

it('names the call centre once a paid card cannot be saved again', async () => {
  app.shop.on(RESTConfig.WS_ADD_GIFT_CARD, new Error('down'));
  await payByCard();
  await payByCard();
  expect(app.dialogs.toasts).toEqual([
    expect.not.stringContaining('Call Center'),
    expect.stringContaining('Call Center'),
  ]);
});

it('sends nothing to a gateway whose public key is missing', async () => {
  app.shop.on(RESTConfig.WS_GREENPAY_CONFIG, [{ merchantid: 'm', terminalid: 't', secretid: 's' }]);
  await payByCard();
  expect(app.shop.sent(CREATE)).toEqual([]);
});

it('names the call centre when the answer of the gateway is lost, and keeps the code for that customer', async () => {
  bank.faults = { [CHARGE]: ['lost'] };
  await payByCard();
  expect(app.navigation.openModal.mock.calls[0]?.[1]).toMatchObject({ message: PAYMENT_UNKNOWN });

  const another = { amount: 5000, email: 'eva@correo.test' };
  expect(await payment.withCode(another)).toEqual({ ...another, cardPublicCode: 'ABC123' });
  signIn({ userId: 6 });
  expect((await payment.withCode(another)).cardPublicCode).toMatch(/^(?!ABC123)[0-9A-F]{6}$/);
});
