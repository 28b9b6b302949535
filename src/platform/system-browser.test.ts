import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { afterEach, expect, it, vi } from 'vitest';
import { installPhone } from '@/testing/phone';
import { SystemBrowser } from './system-browser';

afterEach(() => void vi.restoreAllMocks());

it('has the phone open an address, as iOS ignores the page once the touch is over', async () => {
  const url = 'https://apps.apple.com/cr/app/id1';
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
  const phone = installPhone({ AppLauncher: { openUrl: { completed: true } } });

  expect(await TestBed.inject(SystemBrowser).open(url)).toBe(true);
  expect(phone.calls).toEqual([{ plugin: 'AppLauncher', method: 'openUrl', options: { url } }]);
});
