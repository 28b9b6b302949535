import { nextFrame, wait } from '@/util/wait';

/** The second tap of a double tap comes sooner. */
export const DOUBLE_TAP_MS = 500;
/** In pixels: no finger hits the same point again, and the web view gives a tap to the nearest control. */
const REACH = [-20, 0, 20];
const CONTROLS = 'a, button, input, label, select, textarea';

/** How many pauses run for a part: the last one to end gives it back. */
const running = new WeakMap<HTMLElement, number>();

/**
 * For what has come in the place of something pressed: whoever taps twice has not aimed at it. Also for what is about to
 * go, until the `end`: all that a tap on it opens would go with it.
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

/** What lies below the press that closes a dialog, which lets taps through as soon as it leaves. */
export function controlsBelow({ clientX, clientY }: MouseEvent): HTMLElement[] {
  const isControl = (part: Element): part is HTMLElement => part.matches(CONTROLS);
  const below = (x: number, y: number) =>
    document.elementsFromPoint?.(clientX + x, clientY + y).filter(isControl) ?? [];
  return REACH.flatMap((x) => REACH.flatMap((y) => below(x, y)));
}
