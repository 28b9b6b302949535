import { TimeoutError } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { within } from './within';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it('still takes an answer after a sleep, which makes the timer ring', async () => {
  let answer: (value: string) => void = () => undefined;
  const answered = within(90_000, new Promise((resolve) => (answer = resolve)));
  vi.advanceTimersToNextTimer();
  answer('paid');
  expect(await answered).toBe('paid');
});

it('fails when the time is over', async () => {
  const failure = expect(within(90_000, new Promise(() => undefined))).rejects.toBeInstanceOf(TimeoutError);
  vi.advanceTimersByTime(90_000);
  await failure;
});
