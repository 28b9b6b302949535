import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { LenderRegistry } from '@/modules/cart/providers/lender-registry';
import { PaymentOptions } from '@/modules/payments/providers/payment-options';
import { Card } from '@/modules/profile/model/card';
import { openScreen, settle, setUpApp, signIn } from '@/testing/app';
import { TestBank } from '@/testing/bank';
import { RequestError } from '@/util/request-error';
import { EditPaymentOptionPage } from '../edit-payment-option/edit-payment-option';
import { PaymentOptionSelectionPage } from '../payment-option-selection/payment-option-selection';
import { PaymentOptionPage } from './payment-option';

const row = (id: number, emisortarjeta: string, tarjetapredeterminada = 'N') => ({
  id_tarjeta: id,
  numerotarjeta: `000${id}`,
  nombretarjeta: 'BAC',
  emisortarjeta,
  tarjetapredeterminada,
});

function withOptions(...rows: object[]) {
  const app = setUpApp();
  app.shop.on('ConsultaTarjeta', rows);
  signIn();
  return app;
}

async function openList<C>(page: Type<C>, params?: object) {
  const screen = await openScreen(page, params);
  await expect.poll(() => screen.texts('app-payment-option')).not.toEqual([]);
  return screen;
}

test('the profile lists only cards, the default first', async () => {
  withOptions(
    row(1, 'cash', 'S'),
    row(2, 'Visa'),
    row(3, 'Visa', 'S'),
    row(4, 'installment'),
    row(5, 'sinpe'),
  );
  expect((await openList(PaymentOptionPage)).texts('b')).toEqual([
    'XXXX-XXXX-XXXX-0003',
    'XXXX-XXXX-XXXX-0002',
  ]);
});

test.each([
  ['Visa', 'XXXX-XXXX-XXXX-0003', 2, '08-29'],
  ['installment', 'BAC', 0, '00-0000'],
])(
  'the editor of a saved option of "%s" shows the name %s, as the list does, and %i expiry fields',
  async (...entry) => {
    const [issuer, cardNumberMask, expiryFields, expirationDate] = entry;
    setUpApp();
    const selectedCard: Card = { issuer, cardNumberMask, cardName: 'BAC', expirationDate };
    const screen = await openScreen(EditPaymentOptionPage, { selectedCard, fromPerfil: true });
    expect(screen.field('Número de tarjeta').value).toBe(cardNumberMask);
    expect(screen.element.querySelectorAll('app-select')).toHaveLength(expiryFields);
  },
);

test("a lender's removed option is gone even when the list cannot be read again, and may be added anew", async () => {
  const { shop, dialogs } = withOptions(row(4, 'installment', 'S'), row(2, 'Visa'));
  const lender = { id_config: 2, descripcion: 'BAC', img: '', programa: '' };
  const registry = TestBed.inject(LenderRegistry);
  registry.setInstallmentMethodRegistered(lender);
  const screen = await openList(PaymentOptionPage);
  shop.on('EliminarTarjeta', [{ estado: 0 }]).on('ConsultaTarjeta', new Error('offline'));

  const other = screen.element.querySelectorAll('app-saved-entry')[1];
  dialogs.willPress('Aceptar');
  await screen.press('Eliminar');
  await settle();
  expect(screen.texts('b')).toEqual(['XXXX-XXXX-XXXX-0002']);
  // With the pressed button gone, the focus does not stay on one that now deletes the other option.
  expect(screen.element.querySelector('app-saved-entry')).toBe(other);
  expect(registry.isInstallmentPaymentRegistered(lender)).toBe(false);
  expect(dialogs.indicators).toBe(0);
});

test.each([
  ['can be paid by SINPE Móvil while the service is active', [{ estado: 'A' }], 1, undefined],
  [
    'cannot be paid by SINPE Móvil while the service is inactive',
    [{ estado: 'I' }],
    0,
    expect.stringContaining('está inactivo'),
  ],
  [
    'cannot be paid by SINPE Móvil when the service does not answer',
    new Error('offline'),
    0,
    expect.stringContaining('Error al conectar'),
  ],
])('a gift card %s', async (_, status, choices, message) => {
  const { shop, dialogs } = withOptions(row(1, 'cash'), row(5, 'sinpe'));
  // Nothing else can be chosen meanwhile.
  const whileAsked = vi.fn(() => dialogs.indicators);
  shop.on(RESTConfig.WS_SINPE_GET_STATUS, () => (whileAsked(), status));
  const chosen = vi.fn();
  const screen = await openList(PaymentOptionSelectionPage, { filtering: 'credit-card', chosen });
  screen.element.querySelector<HTMLElement>('app-payment-option')?.click();
  await screen.press('Aceptar');
  expect(whileAsked).toHaveReturnedWith(1);
  expect(chosen).toHaveBeenCalledTimes(choices);
  expect([...dialogs.questions, ...dialogs.toasts].at(0)).toEqual(message);
});

const CARD = {
  'Número de tarjeta': '4111111111111111',
  'Nombre en la tarjeta': 'Ana Mora',
  'CVC/CVV': '737',
};

test('a card entered at the one-screen checkout is sent without its whole number and security code, and is not the default before it has paid', async () => {
  const { shop } = withOptions(row(3, 'Visa', 'S'));
  shop.on('ModificarTarjeta', [{ estado: 0 }]);
  const screen = await openScreen(EditPaymentOptionPage, {
    accept: (card: Card) => TestBed.inject(PaymentOptions).enter(card),
  });
  await screen.fill(CARD);
  screen.field('¿GUARDAR ESTA INFORMACIÓN PARA FUTURAS COMPRAS?').click();
  await screen.press('ACEPTAR');
  expect(shop.sent('ModificarTarjeta')).toMatchObject([
    { id_tarjeta: '', tarjetapredeterminada: 'N', numerotarjeta: '1111', codigocvv: '' },
  ]);
});

test.each([
  ['becomes the default when the list has none', 'S', [row(1, 'cash'), row(2, 'Visa')]],
  ['does not become the default when the list has one', 'N', [row(1, 'cash'), row(2, 'Visa', 'S')]],
  ['does not become the default when the list cannot be read', 'N', new Error('offline')],
])('a new card %s', async (_, mark, listed) => {
  const { shop } = withOptions(row(4, 'sinpe'));
  await firstValueFrom(TestBed.inject(PaymentOptions).list());
  // The usual way to pay may have been chosen elsewhere since.
  shop.on(RESTConfig.WS_CARDS, listed).on(RESTConfig.WS_ADD_CARDS, [{ id_tarjeta: 9 }]);
  await TestBed.inject(PaymentOptions).keep({ cardToken: 'T9', default: 'S' });
  expect(shop.sent(RESTConfig.WS_ADD_CARDS)).toMatchObject([{ tarjetapredeterminada: mark }]);
});

test.each([
  [RESTConfig.WS_GREENPAY_TOKENIZE_CARD, new RequestError(0, 'offline'), 'No tienes conexión de Internet.'],
  [
    RESTConfig.WS_GREENPAY_TOKENIZE_CARD,
    new RequestError(500, 'down'),
    expect.stringContaining('Error al conectar con nuestros servicios'),
  ],
  [
    RESTConfig.WS_GREENPAY_TOKENIZE_CARD,
    { status: 400 },
    expect.stringContaining('Por favor verifique que los datos de la tarjeta'),
  ],
  [
    RESTConfig.WS_GREENPAY_CONFIG,
    [{ publickey: '' }],
    expect.stringContaining('Error al conectar con nuestros servicios'),
  ],
])(
  'the profile blames a card only when the gateway does: %s answers %j',
  async (resource, answer, message) => {
    const { shop, dialogs, navigation } = withOptions();
    new TestBank().answerOn(shop);
    shop.on(RESTConfig.WS_GREENPAY_TOKENIZE_ORDER, { session: 'S', token: 'K' });
    shop.on(resource, answer);
    const screen = await openScreen(EditPaymentOptionPage, {
      accept: (card: Card) => TestBed.inject(PaymentOptions).add(card),
      fromPerfil: true,
    });
    expect(screen.texts('.method')).toEqual(['Tarjeta']);
    await screen.fill(CARD);
    await screen.press('ACEPTAR');
    expect([dialogs.toasts, navigation.pop.mock.calls]).toEqual([[message], []]);
  },
);

test.each([
  ['has', [{ id_tarjeta: 9, tokentarjeta: 'T9' }], []],
  ['lacks', [], ['No pudimos guardar la informacion']],
])(
  'after a lost response, the list that %s the new card tells whether it was saved',
  async (_, list, told) => {
    const { shop, dialogs } = withOptions();
    new TestBank().answerOn(shop);
    shop
      .on(RESTConfig.WS_GREENPAY_TOKENIZE_ORDER, { session: 'S', token: 'K' })
      .on(RESTConfig.WS_GREENPAY_TOKENIZE_CARD, { status: 200, result: { token: 'T9' } })
      .on(RESTConfig.WS_ADD_CARDS, new Error('lost'))
      .on(RESTConfig.WS_CARDS, list);
    const screen = await openScreen(EditPaymentOptionPage, {
      accept: (card: Card) => TestBed.inject(PaymentOptions).add(card),
      fromPerfil: true,
    });
    await screen.fill(CARD);
    await screen.press('ACEPTAR');
    expect([dialogs.toasts, shop.sent(RESTConfig.WS_ADD_CARDS).length]).toEqual([told, 1]);
  },
);
