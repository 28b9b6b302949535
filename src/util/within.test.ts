import { TimeoutError } from 'rxjs';
import { afterEach, expect, it, vi } from 'vitest';
import { within } from './within';

afterEach(() => void vi.restoreAllMocks());

it('leaves an answer its time after a sleep, which makes timers ring once', async () => {
  let ring = () => undefined as unknown;
  vi.spyOn(globalThis, 'setInterval').mockImplementation((handler) => {
    ring = handler as typeof ring;
    return 0 as never;
  });
  let answer: (value: string) => void = () => undefined;
  const answered = within(90_000, new Promise((resolve) => (answer = resolve)));
  ring();
  answer('paid');
  expect(await answered).toBe('paid');

  const unanswered = within(90_000, new Promise(() => undefined));
  for (let count = 0; count < 10; count++) ring();
  await expect(unanswered).rejects.toBeInstanceOf(TimeoutError);
});
