import { openDialogs } from '@/platform/dialogs';

/** The control that has led away from a screen. */
const controls = new WeakMap<Element, HTMLElement>();

/**
 * Screen readers follow the focus. A new screen takes it to its heading, and one that shows again to the control that
 * has led away from it. Ionic's own way would scroll to that, and open the keyboard for a field.
 */
export function followWithFocus(stack: HTMLElement): void {
  stack.addEventListener('ionNavWillChange', () => {
    const control = stack.querySelector<HTMLElement>('button:focus');
    const screen = control?.closest('ion-nav > *');
    if (control && screen) controls.set(screen, control);
  });
  stack.addEventListener('ionNavDidChange', () => void focusFront(stack));
}

/** Also for a part that is no control. Nothing scrolls. */
export function takeFocus(part?: HTMLElement | null): void {
  // With -1, the Tab key would pass over all that stands in an `ion-content`.
  if (part && part.tabIndex < 0) part.tabIndex = part.shadowRoot ? 0 : -1;
  part?.focus({ preventScroll: true });
}

async function focusFront(stack: HTMLElement): Promise<void> {
  let dialog;
  while ((dialog = openDialogs().at(-1))) await dialog.onDidDismiss();
  const screen = stack.querySelector<HTMLElement>(':scope > :not(.ion-page-hidden)');
  if (!screen) return;
  const all = (parts: string) => screen.querySelectorAll<HTMLElement>(parts);
  // What is hidden or belongs to another tab refuses the focus.
  for (const part of [controls.get(screen), ...all('h1'), ...all('main, [role=main]')]) {
    if (screen.contains(document.activeElement)) break;
    takeFocus(part);
  }
  controls.delete(screen);
}
