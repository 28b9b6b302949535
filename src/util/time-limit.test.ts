import { TimeoutError } from 'rxjs';
import { afterEach, expect, it, vi } from 'vitest';
import { inTime } from './time-limit';

afterEach(() => void vi.restoreAllMocks());

it('leaves an answer its time after a sleep, which makes timers ring once', async () => {
  let ring = () => undefined as unknown;
  vi.spyOn(globalThis, 'setInterval').mockImplementation((handler) => {
    ring = handler as typeof ring;
    return 0 as never;
  });
  let answer: (value: string) => void = () => undefined;
  const answered = inTime(new Promise((resolve) => (answer = resolve)), 90_000);
  ring();
  answer('paid');
  expect(await answered).toBe('paid');

  const unanswered = inTime(new Promise(() => undefined), 90_000);
  for (let count = 0; count < 10; count++) ring();
  await expect(unanswered).rejects.toBeInstanceOf(TimeoutError);
});
