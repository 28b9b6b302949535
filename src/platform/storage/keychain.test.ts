import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { installPhone } from '@/testing/phone';
import { wait } from '@/util/wait';
import { Keychain } from './keychain';
import { load } from './keychain-plugin';

vi.stubGlobal('androidBridge', {});
const phone = installPhone({
  SecureStorage: {
    internalGetItem: {
      then: (give: (item: object) => void) => wait(15_000).then(() => give({ data: '"Ana"' })),
    },
    internalGetPrefixedKeys: { keys: [] },
    internalSetItem: null,
  },
});

afterEach(() => vi.useRealTimers());

it('waits longer for the first answer of a slow phone than for those that may hold up a payment', async () => {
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

it('writes nothing that iCloud or a backup takes to another phone', async () => {
  await TestBed.inject(Keychain).set('$principal', 'Ana');
  const { KeychainAccess } = await load();
  const { access, sync } = phone.calls.at(-1)?.options as { access: number; sync: boolean };
  expect(KeychainAccess[access]).toMatch(/ThisDeviceOnly$/);
  expect(sync).toBe(false);
});
