import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { settings } from '@/config/settings';
import { FraudCheck } from './fraud-check';

const library = () => document.querySelector<HTMLScriptElement>('script[src^="https://gateway.test"]');

it('resolves to the session id once the collection has ended, and loads a missing library again', async () => {
  settings.fraudCheckUrl = 'https://gateway.test/collector.js';
  settings.fraudCheckIntegrity = 'sha384-abc';
  const fraudCheck = TestBed.inject(FraudCheck);

  const failed = fraudCheck.cargarKountSession();
  // The browser compares the file with the hash in `integrity`. Without `crossOrigin`, it would refuse any file from
  // another origin that has a hash.
  expect(library()).toMatchObject({ integrity: 'sha384-abc', crossOrigin: 'anonymous' });
  library()?.dispatchEvent(new Event('error'));
  await expect(failed).rejects.toThrow('Not loaded');

  const session = fraudCheck.cargarKountSession();
  type Callbacks = Record<string, (params: { sessionId: string }) => void>;
  let callbacks: Callbacks = {};
  window.deviceDataCollector = {
    init: async () => ({
      setupCallback: (given: Callbacks) => (callbacks = given),
      collectData: () => callbacks['collect-end']?.({ sessionId: 'abc' }),
    }),
  };
  library()?.dispatchEvent(new Event('load'));
  expect(await session).toBe('abc');
});
