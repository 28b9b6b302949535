import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { settings } from '@/config/settings';
import { BankPages } from './bank-pages';

const pages = new BankPages();
const post = (origin: string, data: unknown) =>
  window.dispatchEvent(new MessageEvent('message', { origin, data }));
const frames = () => document.querySelectorAll('iframe, form').length;

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(HTMLFormElement.prototype, 'submit').mockReturnValue();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it("shows a challenge once it has loaded, and ends it only on the gateway's own word", async () => {
  const challenge = pages.challenge('https://bank.test/step-up', 'jwt', 'code');
  await vi.advanceTimersByTimeAsync(2000);
  expect(pages.isShowing()).toBe(false);
  document.querySelector('iframe')?.dispatchEvent(new Event('load'));
  await vi.advanceTimersByTimeAsync(1000);
  post('https://elsewhere.test', 'closeIframe');
  post(settings.threeDSecureOrigin, 'closeIframe');
  post(settings.gatewayCheckoutOrigin, 'other');
  await vi.advanceTimersByTimeAsync(0);
  expect(pages.isShowing()).toBe(true);

  post(settings.gatewayCheckoutOrigin, 'closeIframe');
  await challenge;
  expect([pages.isShowing(), frames()]).toEqual([false, 0]);
});

it('shows a page that still loads after 5 s, and lets nothing behind it be pressed or read', async () => {
  const app = document.body.appendChild(document.createElement('app-root'));
  const { close } = pages.showHtml('<img src="https://bank.test/never.png">', 'T1');
  await vi.advanceTimersByTimeAsync(4999);
  expect([pages.isShowing(), app.hasAttribute('inert')]).toEqual([false, false]);
  await vi.advanceTimersByTimeAsync(1);
  expect([pages.isShowing(), app.hasAttribute('inert')]).toEqual([true, true]);
  expect(document.activeElement).toBe(document.querySelector('iframe'));
  close();
  expect([pages.isShowing(), app.hasAttribute('inert')]).toEqual([false, false]);
  app.remove();
});

it.each([
  ['empty', 60_000, () => pages.challenge('https://bank.test/step-up', 'jwt', 'code')],
  [
    'silent',
    600_000,
    () => {
      const challenge = pages.challenge('https://bank.test/step-up', 'jwt', 'code');
      // The page has come, and its document is out of the app's reach.
      vi.spyOn(HTMLIFrameElement.prototype, 'contentDocument', 'get').mockReturnValue(null);
      return challenge;
    },
  ],
])('gives a page that stays %s up after %i ms, and removes it', async (_, limit, open) => {
  const failed = expect(open()).rejects.toThrow();
  await vi.advanceTimersByTimeAsync(limit - 1);
  expect(frames()).toBe(2);
  await vi.advanceTimersByTimeAsync(1);
  await failed;
  expect(frames()).toBe(0);
});

it.each([
  ['a challenge', () => pages.challenge('https://bank.test/step-up', 'jwt', 'code')],
  [
    "a bank's own HTML",
    async () => {
      const page = pages.showHtml('<p>BAC</p>', 'T1');
      await page.until(new Promise(() => undefined)).finally(page.close);
    },
  ],
])("lets the customer leave %s after a minute: it may be the browser's own error page", async (_, open) => {
  const left = expect(open()).rejects.toThrow('left');
  vi.spyOn(HTMLIFrameElement.prototype, 'contentDocument', 'get').mockReturnValue(null);
  const exit = () => document.querySelector<HTMLElement>('.bank-page button');
  await vi.advanceTimersByTimeAsync(59_999);
  expect(exit()).toBeNull();
  await vi.advanceTimersByTimeAsync(1);
  exit()?.click();
  await left;
  expect([pages.isShowing(), frames()]).toEqual([false, 0]);
});

it("goes on without the provider's word after 10 s: a network may block its page", async () => {
  const collected = pages.collectDeviceData('https://bank.test/collect', 'jwt');
  await vi.advanceTimersByTimeAsync(9999);
  expect(frames()).toBe(2);
  await vi.advanceTimersByTimeAsync(1);
  await collected;
  expect(frames()).toBe(0);
});

it("collects device data until the provider's own word, in a frame that cannot lead the app elsewhere", async () => {
  const ended = vi.fn();
  const collected = pages.collectDeviceData('https://bank.test/collect', 'jwt').then(ended);
  expect(document.querySelector('iframe')?.getAttribute('sandbox')).toMatch(/^(?!.*top-navigation)/);
  post('https://elsewhere.test', 'done');
  post(settings.gatewayCheckoutOrigin, 'done');
  await vi.advanceTimersByTimeAsync(0);
  expect(ended).not.toHaveBeenCalled();
  post(settings.threeDSecureOrigin, 'done');
  await collected;
  expect(frames()).toBe(0);
});

it('posts no form to a script address', async () => {
  await expect(pages.collectDeviceData('javascript:steal()', 'jwt')).rejects.toThrow('web page');
  expect(frames()).toBe(0);
});
