import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of, throwError } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { RESTClient } from '@/util/rest-client';
import { UniqueIdService } from './unique-id-service';

const session = { userId: 5, token: 77 };
const failure = new Error('offline');
const getFirst = vi.fn();
let lock: UniqueIdService;

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [{ provide: RESTClient, useValue: { getFirst } }] });
  lock = TestBed.inject(UniqueIdService);
});

it.each([
  [{ estado: 'ACTIVO' }, false],
  [{ estado: 'activo' }, true],
  [{ estado: 'ACTIVO ' }, true],
  [{}, true],
  [[], true],
  [null, false],
  [failure, true],
])('the answer %j to the lock check means locked: %s', async (reply, locked) => {
  getFirst.mockReturnValue(reply === failure ? throwError(() => failure) : of(reply));
  expect(await firstValueFrom(lock.verifyIfUUIDsLocked(session, 'u-1'))).toBe(locked);
  expect(getFirst).toHaveBeenLastCalledWith('ConsultaIMEI', 'id_usuario=5&token=77&imei=&uuid=u-1&ip=');
});

it('registers the phone with any answer', async () => {
  getFirst.mockReturnValue(of(null));
  expect(await firstValueFrom(lock.registerUUID(session, 'u-1'))).toBe(true);
  expect(getFirst).toHaveBeenLastCalledWith('RegistraIMEI', 'id_usuario=5&token=77&imei=&uuid=u-1&ip=');
  getFirst.mockReturnValue(throwError(() => failure));
  expect(await firstValueFrom(lock.registerUUID(session, 'u-1'))).toBe(false);
});
