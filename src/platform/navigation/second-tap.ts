import { wait } from '@/util/wait';

/** The second tap of a double tap comes sooner. */
const PAUSE_MS = 500;
const CONTROLS = 'a, button, input, label, select, textarea';

/** For what has come in the place of something pressed: whoever taps twice has not aimed at it. A finger still scrolls. */
export async function ignoreSecondTap(parts: Iterable<HTMLElement>): Promise<void> {
  const paused = [...parts];
  for (const { style } of paused) style.pointerEvents = 'none';
  await wait(PAUSE_MS);
  for (const { style } of paused) style.pointerEvents = '';
}

/** What lies below the press that closes a dialog, which lets taps through as soon as it leaves. */
export function controlsBelow({ clientX, clientY }: MouseEvent): HTMLElement[] {
  const isControl = (part: Element): part is HTMLElement => part.matches(CONTROLS);
  return document.elementsFromPoint?.(clientX, clientY).filter(isControl) ?? [];
}
