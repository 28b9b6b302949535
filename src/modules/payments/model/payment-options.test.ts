/*
 * Checks which saved options a checkout lists, in what order, and which of them can pay for a gift
 * card. The table sends one fixed set of options through `listedOptions` under changing defaults,
 * deliveries, lenders and checkouts. The other two tests build their own cards to cover missing
 * tokens and a doubled default.
 */
import { expect, test } from 'vitest';
import { Freight } from '@/modules/orders/model/freight';
import { InstallmentMethod } from '@/modules/orders/model/installments';
import { Card, CardMapper } from '@/modules/profile/model/card';
import { listedOptions, paysGiftCard } from './payment-options';

/**
 * The order is deliberately unlike the expected one: cash precedes SINPE, the lenders are reversed
 * and Credix occurs twice. An empty `usual` matches no name, so nothing is the default.
 */
const saved = (usual: string): Card[] =>
  [
    ['cash', 'cash'],
    ['Credix', 'installment'],
    ['sinpe', 'sinpe'],
    ['A', 'Visa'],
    ['BAC', 'installment'],
    ['Credix', 'installment'],
    ['Banco Nacional', 'installment'],
    ['B', 'Visa'],
  ].map(([cardName, issuer], index) => ({
    cardId: index + 1,
    cardName,
    issuer,
    cardToken: issuer === 'Visa' ? `tk${cardName}` : null,
    default: cardName === usual ? 'S' : 'N',
  }));

// In the first row B leads as the default and A follows. BAC has no lender and drops out, Credix
// is listed once, and Banco Nacional ranks before it. In the fourth, cash leads although the
// delivery takes only cards.
test.each([
  ['steps', 'B', 'TARJETA,EFECTIVO', ['Credix', 'Banco Nacional'], 'B,A,Banco Nacional,Credix,sinpe,cash'],
  ['fast', 'B', 'TARJETA,EFECTIVO', ['BAC', 'Credix'], 'B,A,Credix,BAC,cash,sinpe'],
  ['steps', 'A', 'TARJETA', [], 'A,B,sinpe'],
  ['steps', 'cash', 'TARJETA', [], 'cash,A,B,sinpe'],
  ['steps', '', 'EFECTIVO', [], 'sinpe,cash'],
] as const)(
  'the checkout "%s" with the default "%s", a delivery paid by %s and the lenders %j lists %s',
  (checkout, usual, paymentMethod, names, listed) => {
    const lenders = names.map((descripcion) => ({ descripcion }) as InstallmentMethod);
    const options = listedOptions(saved(usual), { freight: { paymentMethod } as Freight, lenders }, checkout);
    expect(options.map(({ cardName }) => cardName).join()).toBe(listed);
  },
);

test('a card without a token is not listed, and two cards that are both marked as the default are', () => {
  const card = (cardId: number, cardToken: string | null): Card => ({
    cardId,
    issuer: 'Visa',
    cardToken,
    default: 'S',
  });
  // Card 3 is dropped for its missing token before the default is chosen. Of the two left, the
  // last becomes the default and card 1 stays among the others, hence [2, 1].
  const options = [card(1, 'tk1'), card(2, 'tk2'), card(3, null)];
  const allowances = { freight: { paymentMethod: 'TARJETA' } as Freight, lenders: [] };
  expect(listedOptions(options, allowances, 'fast').map(({ cardId }) => cardId)).toEqual([2, 1]);
});

test('a gift card is paid by SINPE Móvil or with a card that has a token', () => {
  // The shop's rows carry the text 'null' for a missing token. The fourth row fails the test if
  // that text survives as a token.
  const options = CardMapper.convertResponseListToModelList([
    { emisortarjeta: 'cash', tokentarjeta: 'null' },
    { emisortarjeta: 'sinpe', tokentarjeta: 'null' },
    { emisortarjeta: 'installment', nombretarjeta: 'BAC', tokentarjeta: 'null' },
    { emisortarjeta: 'VISA', tokentarjeta: 'null' },
    { emisortarjeta: 'VISA', tokentarjeta: 'tk41' },
  ]);
  expect(options.filter(paysGiftCard)).toEqual([options[1], options[4]]);
});
