import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { AppRateService } from '@/modules/core/providers/app-rate-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Dialogs } from '@/platform/dialogs';
import { StoreRating } from '@/platform/store-rating';
import { RatingPrompt } from './rating-prompt';

const WEEK = 604_800_000;
const now = new Date('2026-03-10T12:00:00Z');

let stored: Record<string, unknown>;
const checkAppRate = vi.fn(() => of(true));
const alert = vi.fn();
const openForRating = vi.fn();

beforeEach(() => {
  vi.clearAllMocks();
  vi.useFakeTimers({ now: now.getTime() - 7000 });
  stored = {};
  const session = {
    getItem: (key: string) => of(stored[key] ?? null),
    storeItem: (key: string, value: unknown) => Promise.resolve((stored[key] = value)),
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: AppRateService, useValue: { checkAppRate } },
      { provide: Dialogs, useValue: { alert } },
      {
        provide: SessionManagerService,
        useValue: { getSession: () => session, getPrincipal: () => ({ userId: 5 }) },
      },
      { provide: StoreRating, useValue: { openForRating } },
    ],
  });
});

afterEach(() => vi.useRealTimers());

it.each([
  ['nothing', {}, true],
  ['a prompt a week ago', { lastRateShown: new Date(now.getTime() - WEEK) }, false],
  ['a prompt longer ago', { lastRateShown: new Date(now.getTime() - WEEK - 1000) }, true],
  ['a date to come', { lastRateShown: new Date(now.getTime() + WEEK) }, false],
  ['a rating', { mustRate: 'N' }, false],
])('with %s stored, asks the shop or leaves it', async (_, before, asks) => {
  stored = JSON.parse(JSON.stringify(before));
  alert.mockResolvedValue({ onDidDismiss: async () => ({ role: 'cancel' }) });
  void TestBed.inject(RatingPrompt).checkSoon();
  await vi.advanceTimersByTimeAsync(7000);
  expect(checkAppRate).toHaveBeenCalledTimes(asks ? 1 : 0);
});

it.each([
  ['cancel', undefined, 0],
  ['rate', 'N', 1],
])('after the answer %o, remembers and opens the store as asked', async (role, mustRate, opened) => {
  alert.mockResolvedValue({ onDidDismiss: async () => ({ role }) });
  const rating = TestBed.inject(RatingPrompt);
  void rating.checkSoon();
  await vi.advanceTimersByTimeAsync(1000);
  void rating.checkSoon();
  await vi.advanceTimersByTimeAsync(20_000);
  expect(alert).toHaveBeenCalledTimes(1);
  expect(stored['mustRate']).toBe(mustRate);
  expect(stored['lastRateShown']).toBe('2026-03-10T12:00:01.000Z');
  expect(openForRating).toHaveBeenCalledTimes(opened);
});
