import { nextFrame, wait } from '@/util/wait';
import { DOUBLE_TAP_MS } from './double-tap';

/** How many pauses run for a part: the last one to end gives it back. */
const running = new WeakMap<HTMLElement, number>();

/**
 * Ignores taps on `parts` for half a second, where they move without a press: a tap would hit another one than the
 * customer aims at. For parts that are about to be replaced, pass an `end` that never rejects: taps are ignored until it
 * resolves. Otherwise a tap could open a screen that disappears together with the parts.
 */
export async function pauseTaps(
  parts: Iterable<HTMLElement>,
  end: Promise<unknown> = wait(DOUBLE_TAP_MS),
): Promise<void> {
  const paused = [...parts];
  for (const part of paused) {
    running.set(part, (running.get(part) ?? 0) + 1);
    part.style.pointerEvents = 'none';
  }
  await end;
  // A slow phone hands over only now what was tapped meanwhile.
  await nextFrame();
  for (const part of paused) {
    const left = (running.get(part) ?? 1) - 1;
    running.set(part, left);
    if (left === 0) part.style.pointerEvents = '';
  }
}
