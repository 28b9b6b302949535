import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { installPhone } from '@/testing/phone';
import { Dialogs } from './dialogs';
import { Phone } from './phone';
import { Share } from './share';
import { SystemBrowser } from './system-browser';

afterEach(() => vi.useRealTimers());

it.each([
  [true, true, ['hasAccount', 'open'], 0],
  [true, false, ['hasAccount'], 0],
  [false, true, ['hasAccount'], 1],
])('writes a mail on an iPhone whose own app has an account: %s, if still wanted: %s', async (...row) => {
  const [hasAccount, isWanted, calls, opened] = row;
  const open = vi.fn().mockResolvedValue(true);
  TestBed.configureTestingModule({ providers: [{ provide: SystemBrowser, useValue: { open } }] });
  const phone = installPhone({ EmailComposer: { hasAccount: { hasAccount }, open: null } });

  await TestBed.inject(Share).viaEmail({ subject: 'Hola', html: 'a<br>b' }, () => isWanted);
  expect(phone.calls.map(({ method }) => method)).toEqual(calls);
  expect(open.mock.calls).toEqual(Array(opened).fill(['mailto:?subject=Hola&body=a%0Ab']));
});

const never = new Promise(() => undefined);

it.each([
  ['the link alone on an iPhone', true, {}, { url: 'https://q.test/1' }],
  [
    'the link alone on an iPhone, also when the customer closes the share sheet',
    true,
    { error: 'Share canceled' },
    { url: 'https://q.test/1' },
  ],
  [
    'the link alone on an iPhone, also when the share sheet never responds',
    true,
    never,
    { url: 'https://q.test/1' },
  ],
  ['the text on Android', false, {}, { text: 'Silla' }],
])('shares with Facebook %s', async (...row) => {
  const [, isIOS, share, content] = row;
  vi.useFakeTimers();
  const phone = installPhone({
    Clipboard: { write: null },
    Share: { canShare: { value: true }, share },
  });
  TestBed.configureTestingModule({
    providers: [
      { provide: Phone, useValue: { isIOS } },
      { provide: Dialogs, useValue: { toast: vi.fn() } },
    ],
  });
  const shared = TestBed.inject(Share).viaFacebook('Silla', 'https://q.test/1', 'Pégalo', () => true);
  const isOpen = () => expect(phone.calls.at(-1)).toMatchObject({ method: 'share', options: content });
  await vi.waitFor(isOpen, { timeout: 10_000 });
  await vi.advanceTimersByTimeAsync(5000);
  if (share === never) document.body.click();
  await shared;
});
