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
  ['the same customer, without asking again', 'restore', 1],
  ['a guest, whose own cannot be read', 'reset', 2],
] as const)('gives what was read ahead to the new home of %s', async (_, change, reads) => {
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
  ['turned away twice', [429, 503], 3, 'read'],
  ['turned away three times', [503, 503, 503], 3, 'failed'],
  ['broken', [500], 1, 'failed'],
])('asks again for a list that was %s, but not without end', async (_, statuses, requests, outcome) => {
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
