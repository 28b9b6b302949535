import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { installPhone } from '@/testing/phone';
import { wait } from '@/util/wait';
import { Keychain } from './keychain';
import { load } from './keychain-plugin';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('waits longer for the first answer of a slow phone than for those that may hold up a payment', async () => {
  const answer = { then: (give: (item: object) => void) => wait(15_000).then(() => give({ data: '"Ana"' })) };
  vi.stubGlobal('androidBridge', {});
  installPhone({ SecureStorage: { internalGetItem: answer, internalGetPrefixedKeys: { keys: [] } } });
  await (await load()).SecureStorage.keys();

  vi.useFakeTimers();
  const store = TestBed.inject(Keychain);
  const read = async () => {
    const item = store.get('$principal').catch(() => 'too late');
    await vi.advanceTimersByTimeAsync(15_000);
    return item;
  };
  expect(await read()).toBe('Ana');
  expect(await read()).toBe('too late');
});
