import { nextFrame } from '@/util/wait';

/** The button that has just been pressed, until the steps that begin with the press have begun. */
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
 * Runs the step that a press has set off, and leaves the button marked until it has ended or called `endMark`: browsers
 * mark it only for a moment. The step begins once the mark shows. On a slow phone it would hold that up, and the customer
 * would press again.
 */
export async function whileMarked<T>(step: (endMark: () => void) => Promise<T>): Promise<T> {
  const button = pressed;
  const endMark = () => button?.classList.remove('pressed');
  try {
    if (button) {
      button.classList.add('pressed');
      await nextFrame();
    }
    return await step(endMark);
  } finally {
    endMark();
  }
}
