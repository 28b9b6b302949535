/*
 * Checks what the card service sends to the shop and what it makes of the answers. Each test signs
 * in as user 7 with token 99 and scripts the endpoint that it calls. Most look at the recorded
 * query string, because card numbers and codes must be cut down before they leave the phone. The
 * last ones cover the reading of tokens and answers without a body.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { beforeEach, expect, it } from 'vitest';
import { setUpApp, signIn } from '@/testing/app';
import { TestShop } from '@/testing/shop';
import { CardService } from './card-service';

let shop: TestShop;
let cards: CardService;

beforeEach(() => {
  ({ shop } = setUpApp());
  signIn({ userId: 7, token: 99 });
  cards = TestBed.inject(CardService);
});

it('requests the list with the session alone', async () => {
  shop.on('ConsultaTarjeta', []);
  expect(await firstValueFrom(cards.getCards())).toEqual([]);
  expect(shop.addresses).toEqual([
    'ConsultaTarjeta?id_usuario=7&token=99&id_tarjeta=&numerotarjeta=&fechaexpira=&nombretarjeta=&codigocvv=' +
      '&emisortarjeta=&tarjetapredeterminada=&tokenTarjeta=&BIN=',
  ]);
});

// Only the last four digits go out, whether the number is whole or masked. The code 321 of the
// VISA card is dropped, while the "000" of cash is sent as it is.
it.each([
  { issuer: 'VISA', cardNumber: '4111 1111 1111 1234', ccvCode: '321', number: '1234', code: '' },
  { issuer: 'VISA', cardNumber: 'XXXX-XXXX-XXXX-1234', ccvCode: null, number: '1234', code: '' },
  { issuer: 'cash', cardNumber: '0000', ccvCode: '000', number: '0000', code: '000' },
])('sends "$number" of $cardNumber, and "$code" for its code', async ({ number, code, ...card }) => {
  // An empty list still counts as an answer, so the call resolves. Only a missing body makes it
  // fail.
  shop.on('ModificarTarjeta', []);
  await cards.modifyCard({ ...card, cardId: 5, cardName: 'Ana', default: 'S', cardToken: 't/1' });
  expect(shop.addresses).toEqual([
    `ModificarTarjeta?id_usuario=7&token=99&id_tarjeta=5&numerotarjeta=${number}&fechaexpira=&nombretarjeta=Ana` +
      `&codigocvv=${code}&emisortarjeta=${card.issuer}&tarjetapredeterminada=S&tokenTarjeta=t%2F1&BIN=`,
  ]);
});

// Ten plain digits are cut to eight, so 4111112233 gives 41111122. A masked value stops at its
// mask and gives six. With null nothing is sent, even though the card number itself would supply
// the digits.
it.each([
  ['411111', '411111'],
  ['4111112233', '41111122'],
  ['411111XXXXXX1234', '411111'],
  [null, ''],
])('sends the first digits %j of the gateway as "%s"', async (bin, sent) => {
  shop.on('AgregarTarjetaV2', []);
  await cards.addCard({ cardNumber: '4111112233441234', bin });
  expect(shop.sent('AgregarTarjetaV2')).toMatchObject([{ BIN: sent }]);
});

it('reads the token under its other name', async () => {
  // The list is read with a small "t" in the name, although requests spell it tokenTarjeta. The
  // second row therefore yields no token.
  shop.on('ConsultaTarjeta', [{ tokentarjeta: 'a' }, { tokenTarjeta: 'b', BIN: '4' }]);
  const [first, second] = await firstValueFrom(cards.getCards());
  expect(first?.cardToken).toBe('a');
  expect(second).toMatchObject({ cardToken: null, saveFlag: null });
  expect(second?.bin).toBeUndefined();
});

it('takes a response without a body for a failure', async () => {
  shop.on('AgregarTarjetaV2', null).on('ValidaTarjeta', null).on('cambiaPagoPredet_quobi', null);
  await expect(cards.addCard({})).rejects.toThrow('Respuesta vacía');
  await expect(cards.validateCard({})).rejects.toThrow('Respuesta vacía');
  await expect(cards.changeCardDefault(5)).rejects.toThrow('Respuesta vacía del servidor');
  // This request carries the user and the card, but no token.
  expect(shop.addresses.at(-1)).toBe('cambiaPagoPredet_quobi?id_usuario=7&id_tarjeta=5');
});
