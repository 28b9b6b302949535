import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { afterEach, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { setUpApp, signIn } from '@/testing/app';
import { RequestError } from '@/util/request-error';
import { HomeLists } from './home-lists';

afterEach(() => vi.useRealTimers());

it.each([
  ['without a second request for the same customer', 'restore', 1],
  ['after a sign-out only if the lists cannot be loaded again', 'reset', 2],
] as const)('gives a new home the lists that were loaded ahead, %s', async (_, change, reads) => {
  const { shop } = setUpApp();
  signIn();
  const manager = TestBed.inject(SessionManagerService);
  await manager.getSession().save();
  shop.on(RESTConfig.WS_LOBBY_SECTIONS, [{ id_seccion: 1 }]).on(RESTConfig.WS_CONSULT_ATTRIBUTES, []);
  shop.on(RESTConfig.WS_PRODUCT_CATEGORIES, [{ id_categoria: 7 }], new Error('offline'));
  const load = await TestBed.inject(HomeLists).readAhead();
  await manager.getSession()[change]();
  await firstValueFrom(load());
  const [section] = await firstValueFrom(manager.getDataSet(AppConfig.session.HOME_SECTIONS));
  expect([section?.sectionId, shop.sent(RESTConfig.WS_PRODUCT_CATEGORIES).length]).toEqual([1, reads]);
});

it.each([
  ['again after the statuses 429 and 503', [429, 503], 3, 'read'],
  ['no more than three times while the status is 503', [503, 503, 503], 3, 'failed'],
  ['only once if the status is 500', [500], 1, 'failed'],
])('requests a home list %s', async (_, statuses, requests, outcome) => {
  vi.useFakeTimers();
  const { shop } = setUpApp();
  const refusals = statuses.map((status) => new RequestError(status, ''));
  shop.on(RESTConfig.WS_LOBBY_SECTIONS, [{ id_seccion: 1 }]).on(RESTConfig.WS_CONSULT_ATTRIBUTES, []);
  shop.on(RESTConfig.WS_PRODUCT_CATEGORIES, ...refusals, [{ id_categoria: 7 }]);
  const read = firstValueFrom(TestBed.inject(HomeLists).read()).then(
    () => 'read',
    () => 'failed',
  );
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await read).toBe(outcome);
  expect(shop.sent(RESTConfig.WS_PRODUCT_CATEGORIES)).toHaveLength(requests);
  expect(shop.sent(RESTConfig.WS_LOBBY_SECTIONS)).toHaveLength(1);
});
