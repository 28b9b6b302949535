import { expect, it } from 'vitest';
import { getCardInfoGreenPay } from './card-data';
import { ciperPack } from './cipher-pack';

const card = {
  cardNumber: '4111 1111-1111 1111',
  ccvCode: '123',
  cardName: 'Ana Muñoz',
  expirationDate: '05-2031',
};

it.each([
  [{}, 'number', '"Ana Muñoz"', '"05","year":31'],
  [{ expirationDate: '5-31' }, 'text', '"Ana Muñoz"', '"05","year":"31"'],
  [{ cardName: 'Dvořák O’Neil 😀李' }, 'number', `"Dvorák O'Neil "`, '"05","year":31'],
] as const)('writes the card data of %o one byte per character', (change, yearAs, holder, expiry) => {
  expect(atob(getCardInfoGreenPay({ ...card, ...change }, yearAs))).toBe(
    `{"card":{"cardNumber":"4111111111111111","cardHolder":${holder},"cvc":"123","expirationDate":{"month":${expiry}}}}`,
  );
});

it.each([{ cardNumber: '1111' }, { expirationDate: '00-0000' }, { expirationDate: null }])(
  'has no card data for %o',
  (change) => {
    expect(() => getCardInfoGreenPay({ ...card, ...change })).toThrow();
  },
);

it.each([null, ' ', 'bm8ga2V5'])('packs nothing under the public key %o', (key) => {
  expect(() => ciperPack({ card }, key)).toThrow('no usable public key');
});
