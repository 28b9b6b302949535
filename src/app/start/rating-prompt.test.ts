import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { StoreRating } from '@/platform/store-rating';
import { setUpApp, signIn, TestApp } from '@/testing/app';
import { RatingPrompt } from './rating-prompt';

const WEEK = 604_800_000;
const now = new Date('2026-03-10T12:00:00Z');

let app: TestApp;
const openForRating = vi.fn();

beforeEach(() => {
  vi.clearAllMocks();
  vi.useFakeTimers({ now: now.getTime() - 7000 });
  app = setUpApp({ provide: StoreRating, useValue: { openForRating } });
  app.shop.on(RESTConfig.WS_APPRATE, 'S');
  signIn();
});

afterEach(() => vi.useRealTimers());

it.each([
  ['asks the shop whether to prompt for a rating when no earlier prompt is stored', {}, true],
  [
    'sends no request within a week of the last prompt',
    { lastRateShown: new Date(now.getTime() - WEEK) },
    false,
  ],
  [
    'asks the shop again more than a week after the last prompt',
    { lastRateShown: new Date(now.getTime() - WEEK - 1000) },
    true,
  ],
  [
    'sends no request when the stored date of the last prompt lies in the future',
    { lastRateShown: new Date(now.getTime() + WEEK) },
    false,
  ],
  ['sends no request once the customer has rated the app', { mustRate: 'N' }, false],
])('%s', async (_, before, asks) => {
  for (const [key, value] of Object.entries(before)) await app.store.set(key, value);
  void TestBed.inject(RatingPrompt).checkSoon();
  await vi.advanceTimersByTimeAsync(7000);
  expect(app.shop.sent(RESTConfig.WS_APPRATE)).toHaveLength(asks ? 1 : 0);
});

it.each([
  ['No', 'does not open the store', null, 0],
  ['Calificar ahora', 'opens the store and never prompts again', 'N', 1],
])('after the answer %o, %s', async (button, _, mustRate, opened) => {
  app.dialogs.willPress(button);
  const rating = TestBed.inject(RatingPrompt);
  void rating.checkSoon();
  await vi.advanceTimersByTimeAsync(1000);
  void rating.checkSoon();
  await vi.advanceTimersByTimeAsync(20_000);
  expect(app.dialogs.questions).toHaveLength(1);
  expect(await app.store.get('mustRate')).toBe(mustRate);
  expect(await app.store.get('lastRateShown')).toBe('2026-03-10T12:00:01.000Z');
  expect(openForRating).toHaveBeenCalledTimes(opened);
});
