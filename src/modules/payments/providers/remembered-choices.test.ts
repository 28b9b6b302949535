import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { Freight } from '@/modules/orders/model/freight';
import { setUpApp, signIn } from '@/testing/app';
import { lateResponse } from '@/testing/shop';
import { Attempt } from './attempt';
import { RememberedChoices } from './remembered-choices';

it.each([
  ['makes the delivery of a paid order the usual one', { userId: 5, token: 77 }, 1],
  ["leaves the next customer's usual delivery alone", { userId: 6, token: 88 }, 0],
])('%s', async (_, customer, saves) => {
  const { shop } = setUpApp();
  signIn();
  const late = lateResponse();
  shop.on(RESTConfig.WS_SET_DEFAULT_CARD, late.response).on(RESTConfig.WS_CARDS, []);
  shop.on(RESTConfig.WS_SAVE_DEFAULT_FREIGHT, [{ estado: 'OK' }]);
  const attempt = { card: { cardId: 4 }, tokenized: Promise.resolve(undefined) } as Attempt;
  const freight = { freightId: 3 } as Freight;
  const saving = TestBed.inject(RememberedChoices).performCardLocalSave2(attempt, freight);
  await expect.poll(() => shop.sent(RESTConfig.WS_SET_DEFAULT_CARD)).toHaveLength(1);
  signIn(customer);
  late.give([{ estado: 'OK' }]);
  await saving;
  expect(shop.sent(RESTConfig.WS_SAVE_DEFAULT_FREIGHT)).toHaveLength(saves);
});
