import { nextFrame, wait } from '@/util/wait';

/** The second tap of a double tap comes sooner. */
export const DOUBLE_TAP_MS = 500;
/**
 * How far around a press `controlsBelow` searches, in pixels. A second tap never hits exactly the same point, and the
 * web view gives it to the nearest control.
 */
const REACH = [-20, 0, 20];
const CONTROLS = 'a, button, input, label, select, textarea';

/** How many pauses run for a part: the last one to end gives it back. */
const running = new WeakMap<HTMLElement, number>();

/**
 * Ignores taps on `parts` for half a second, so that a double tap does not hit what has just replaced the pressed
 * control. For parts that are about to be replaced, pass an `end` that never rejects: taps are ignored until it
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

/**
 * Returns the controls below a press that closes a dialog. They can be tapped as soon as the dialog starts to close, so
 * the second tap of a double tap would hit them.
 */
export function controlsBelow({ clientX, clientY }: MouseEvent): HTMLElement[] {
  const isControl = (part: Element): part is HTMLElement => part.matches(CONTROLS);
  const below = (x: number, y: number) =>
    document.elementsFromPoint?.(clientX + x, clientY + y).filter(isControl) ?? [];
  return REACH.flatMap((x) => REACH.flatMap((y) => below(x, y)));
}
