import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { settle, setUpApp, signIn } from '@/testing/app';
import { lateResponse, TestShop } from '@/testing/shop';
import { UniqueIdService } from './unique-id-service';

let shop: TestShop;
let lock: UniqueIdService;

beforeEach(() => {
  ({ shop } = setUpApp());
  signIn();
  lock = TestBed.inject(UniqueIdService);
});

it.each([
  [{ estado: 'ACTIVO' }, false],
  [{ estado: 'activo' }, true],
  [{ estado: 'ACTIVO ' }, true],
  [{}, true],
  [[], true],
  [null, false],
  [new Error('offline'), true],
])('the response %j to the lock check means locked: %s', async (response, locked) => {
  shop.on('ConsultaIMEI', response);
  expect(await firstValueFrom(lock.verifyIfUUIDsLocked('u-1'))).toBe(locked);
  expect(shop.addresses).toEqual(['ConsultaIMEI?id_usuario=5&token=77&imei=&uuid=u-1&ip=']);
});

it('registers the phone with any response', async () => {
  shop.on('RegistraIMEI', null, new Error('offline'));
  expect(await lock.registerUUID('u-1')).toBe(true);
  expect(shop.addresses).toEqual(['RegistraIMEI?id_usuario=5&token=77&imei=&uuid=u-1&ip=']);
  expect(await lock.registerUUID('u-1')).toBe(false);
});

it('asks for the lock of a new phone only once the shop knows it', async () => {
  const late = lateResponse();
  shop.on('RegistraIMEI', late.response).on('ConsultaIMEI', [{ estado: 'ACTIVO' }]);
  void lock.registerUUID('u-1');
  const isLocked = firstValueFrom(lock.verifyIfUUIDsLocked('u-1'));
  await settle();
  expect(shop.sent('ConsultaIMEI')).toEqual([]);
  late.give(null);
  expect(await isLocked).toBe(false);
});

it('registers a new phone again after a registration that was lost', async () => {
  shop.on('RegistraIMEI', new Error('offline'), null).on('ConsultaIMEI', [], [{ estado: 'ACTIVO' }]);
  await lock.registerUUID('u-1');
  expect(await firstValueFrom(lock.verifyIfUUIDsLocked('u-1'))).toBe(false);
  expect(shop.sent('RegistraIMEI')).toHaveLength(2);
});

it('waits ten seconds for a registration, and no longer', async () => {
  vi.useFakeTimers();
  shop.on('RegistraIMEI', lateResponse().response).on('ConsultaIMEI', [{ estado: 'ACTIVO' }]);
  void lock.registerUUID('u-1');
  const isLocked = firstValueFrom(lock.verifyIfUUIDsLocked('u-1'));
  await vi.advanceTimersByTimeAsync(10_000);
  vi.useRealTimers();
  expect(await isLocked).toBe(false);
});

it('sends an IMEI in place of the uuid', async () => {
  shop.on('RegistraIMEI', null).on('ConsultaIMEI', [{ estado: 'ACTIVO' }]);
  expect(await lock.registerIMEI('3520')).toBe(true);
  expect(await firstValueFrom(lock.verifyIfIMEIIsLocked('3520'))).toBe(false);
  expect(shop.addresses).toEqual([
    'RegistraIMEI?id_usuario=5&token=77&imei=3520&uuid=&ip=',
    'ConsultaIMEI?id_usuario=5&token=77&imei=3520&uuid=&ip=',
  ]);
});
