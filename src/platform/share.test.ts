import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { installPhone } from '@/testing/phone';
import { Share } from './share';
import { SystemBrowser } from './system-browser';

it.each([
  [true, ['hasAccount', 'open'], 0],
  [false, ['hasAccount'], 1],
])('writes a mail on an iPhone whose own app has an account: %s', async (hasAccount, calls, opened) => {
  const open = vi.fn().mockResolvedValue(true);
  TestBed.configureTestingModule({ providers: [{ provide: SystemBrowser, useValue: { open } }] });
  const phone = installPhone({ EmailComposer: { hasAccount: { hasAccount }, open: null } });

  await TestBed.inject(Share).viaEmail({ subject: 'Hola', html: 'a<br>b' });
  expect(phone.calls.map(({ method }) => method)).toEqual(calls);
  expect(open.mock.calls).toEqual(Array(opened).fill(['mailto:?subject=Hola&body=a%0Ab']));
});
