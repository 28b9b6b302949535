import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { HomeSuggestedDataSet } from '@/modules/home/providers/home-data-sets';
import { setUpApp, settle } from '@/testing/app';
import { lateResponse } from '@/testing/shop';
import { HomeOpener } from './home-opener';

const lost = new Error('lost');
const products = [{ articulo: 'A' }];

afterEach(() => vi.useRealTimers());

it.each([
  ['again after one lost response', [lost, products], 'idle', 2],
  ['no third time after two lost responses', [lost, lost, products], 'failed', 2],
  ['only once when no response comes within half a minute', [lateResponse().response, products], 'failed', 1],
])("requests the home's first products %s", async (_, answers, status, requests) => {
  vi.useFakeTimers();
  const { navigation, shop } = setUpApp();
  shop
    .on(RESTConfig.WS_LOBBY_SECTIONS, [{ id_seccion: 1 }])
    .on(RESTConfig.WS_PRODUCT_CATEGORIES, [])
    .on(RESTConfig.WS_CONSULT_ATTRIBUTES, [])
    .on('ConsultaDeTodoUnPoco', ...answers);
  TestBed.inject(HomeOpener).open(Promise.resolve());
  await settle();
  await vi.advanceTimersByTimeAsync(30_000);
  expect(navigation.setRoot).toHaveBeenCalledWith('HomeFlexPage');
  expect(TestBed.inject(HomeSuggestedDataSet).status()).toBe(status);
  expect(shop.sent('ConsultaDeTodoUnPoco')).toHaveLength(requests);
});
