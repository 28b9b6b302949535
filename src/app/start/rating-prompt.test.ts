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
  ['nothing', {}, true],
  ['a prompt a week ago', { lastRateShown: new Date(now.getTime() - WEEK) }, false],
  ['a prompt longer ago', { lastRateShown: new Date(now.getTime() - WEEK - 1000) }, true],
  ['a date to come', { lastRateShown: new Date(now.getTime() + WEEK) }, false],
  ['a rating', { mustRate: 'N' }, false],
])('with %s stored, asks the shop or leaves it', async (_, before, asks) => {
  for (const [key, value] of Object.entries(before)) await app.store.set(key, value);
  void TestBed.inject(RatingPrompt).checkSoon();
  await vi.advanceTimersByTimeAsync(7000);
  expect(app.shop.sent(RESTConfig.WS_APPRATE)).toHaveLength(asks ? 1 : 0);
});

it.each([
  ['No', null, 0],
  ['Calificar ahora', 'N', 1],
])('after the answer %o, remembers and opens the store as asked', async (button, mustRate, opened) => {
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
