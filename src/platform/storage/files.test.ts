import { Capacitor } from '@capacitor/core';
import { expect, it, vi } from 'vitest';
import { fetchFile } from './files';

it.each([
  [true, 'https://shop.test/a.jpg'],
  [false, 'http://shop.test/a.jpg'],
])('asks for a file at https alone where it runs on a phone: %s', async (isPhone, asked) => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(isPhone);
  const request = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new Error('offline'));
  await expect(fetchFile('http://shop.test/a.jpg')).rejects.toThrow('offline');
  expect(request.mock.lastCall?.[0]).toBe(asked);
});
