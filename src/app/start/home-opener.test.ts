import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { HomeSuggestedDataSet } from '@/modules/home/providers/home-data-sets';
import { setUpApp, settle } from '@/testing/app';
import { HomeOpener } from './home-opener';

it.each([
  [1, 'idle'],
  [2, 'failed'],
])('asks once more for the first products: after %d lost answers they are %s', async (lost, status) => {
  const { navigation, shop } = setUpApp();
  shop
    .on(RESTConfig.WS_LOBBY_SECTIONS, [{ id_seccion: 1 }])
    .on(RESTConfig.WS_PRODUCT_CATEGORIES, [])
    .on(RESTConfig.WS_CONSULT_ATTRIBUTES, [])
    .on('ConsultaDeTodoUnPoco', ...Array<Error>(lost).fill(new Error('lost')), [{ articulo: 'A' }]);
  TestBed.inject(HomeOpener).open(Promise.resolve());
  await settle();
  expect(navigation.setRoot).toHaveBeenCalledWith('HomeFlexPage');
  expect(TestBed.inject(HomeSuggestedDataSet).status()).toBe(status);
  expect(shop.sent('ConsultaDeTodoUnPoco')).toHaveLength(2);
});
