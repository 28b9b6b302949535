import { nextFrame } from '@/util/wait';

/** The pressed button. It is known only while the listeners of its click run. */
let pressed: Element | null = null;

document.addEventListener(
  'click',
  ({ target }) => {
    pressed = (target as Element).closest('button');
    setTimeout(() => (pressed = null));
  },
  { capture: true },
);

/**
 * Runs `step`. If a button has just been pressed, it has the class `pressed` until the step ends or calls `endMark`, as
 * browsers show a press only for a moment.
 */
export async function whileMarked<T>(step: (endMark: () => void) => Promise<T>): Promise<T> {
  const button = pressed;
  const endMark = () => button?.classList.remove('pressed');
  try {
    if (button) {
      button.classList.add('pressed');
      // On a slow phone, the step would otherwise delay the button's new look, and the customer would press again.
      await nextFrame();
    }
    return await step(endMark);
  } finally {
    endMark();
  }
}
