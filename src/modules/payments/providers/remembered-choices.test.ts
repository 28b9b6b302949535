import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { Freight } from '@/modules/orders/model/freight';
import { Card } from '@/modules/profile/model/card';
import { settle, setUpApp, signIn } from '@/testing/app';
import { TestBank } from '@/testing/bank';
import { WAYS } from '@/testing/payments';
import { lateResponse } from '@/testing/shop';
import { Attempt } from './attempt';
import { PaymentOptions } from './payment-options';
import { RememberedChoices } from './remembered-choices';

it.each([
  ['makes the delivery of a paid order the usual one', { userId: 5, token: 77 }, {}, 1],
  ["leaves the next customer's usual delivery alone", { userId: 6, token: 88 }, {}, 0],
  [
    'does not make a pickup the usual delivery',
    { userId: 5, token: 77 },
    { deliveryCompany: 'CCR', deliverySubsidiary: 'SUCURSAL' },
    0,
  ],
])('%s', async (_, customer, carrier, saves) => {
  const { shop } = setUpApp();
  signIn();
  const late = lateResponse();
  shop.on(RESTConfig.WS_SET_DEFAULT_CARD, late.response).on(RESTConfig.WS_CARDS, []);
  shop.on(RESTConfig.WS_SAVE_DEFAULT_FREIGHT, [{ estado: 'OK' }]);
  const attempt = { card: { cardId: 4 }, tokenized: Promise.resolve(undefined) } as Attempt;
  const freight = { freightId: 3, ...carrier } as Freight;
  const saving = TestBed.inject(RememberedChoices).performCardLocalSave2(attempt, freight);
  await expect.poll(() => shop.sent(RESTConfig.WS_SET_DEFAULT_CARD)).toHaveLength(1);
  signIn(customer);
  late.give([{ estado: 'OK' }]);
  await saving;
  expect(shop.sent(RESTConfig.WS_SAVE_DEFAULT_FREIGHT)).toHaveLength(saves);
});

const remembered = () => TestBed.inject(RememberedChoices);
const options = () => TestBed.inject(PaymentOptions);

it.each<[string, (card: Card, tokenized: Attempt['tokenized']) => Promise<unknown>]>([
  ['has paid', (card, tokenized) => remembered().performCardLocalSave({ card, tokenized } as Attempt)],
  [
    'has paid on one screen',
    (card, tokenized) => remembered().performCardLocalSave2({ card, tokenized } as Attempt),
  ],
  ['was added', (card) => options().add(card)],
  ['was entered at a checkout', (card) => options().enter(card)],
])('gives a card that %s to no other customer', async (_, save) => {
  const { shop } = setUpApp();
  signIn();
  new TestBank().answerOn(shop);
  const late = lateResponse();
  shop
    .on(RESTConfig.WS_GREENPAY_TOKENIZE_ORDER, { session: 'S', token: 'K' })
    .on(RESTConfig.WS_GREENPAY_TOKENIZE_CARD, late.response)
    .on(RESTConfig.WS_MODIFY_CARDS, late.response);
  const card = { ...WAYS.typedCard.card, saveFlag: true };
  const saving = save(card, late.response.then(() => ({ token: 'T9' })) as Attempt['tokenized']);
  await settle();
  signIn({ userId: 6, token: 88 });
  late.give({ status: 200, result: { token: 'T9' } });
  await saving;
  const sent = [...shop.sent(RESTConfig.WS_ADD_CARDS), ...shop.sent(RESTConfig.WS_MODIFY_CARDS)];
  expect(sent.filter(({ token }) => token !== '77')).toEqual([]);
});
