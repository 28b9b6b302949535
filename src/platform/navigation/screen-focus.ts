import { openDialogs } from '@/platform/dialogs';
import { OPENED_BY_FOCUS } from '@/platform/display/web-view';

/** By screen or modal: what had the focus in it last, or what has come in the place of that. */
const places = new WeakMap<Element, HTMLElement>();

const LAYERS = 'ion-nav > *, ion-modal';

/**
 * Screen readers follow the focus, and begin at the top of the page where nothing has it. A new screen takes it to its
 * heading. A screen or modal that shows again, and one that has lost what had it, take it back to where it was, to the
 * next entry of the list, or to the heading. Ionic's own way would scroll there, and open the keyboard for a field.
 */
export function followWithFocus(stack: HTMLElement): void {
  const losses = new MutationObserver((records) => {
    if (records.filter(moveOn).length) restoreFocus();
  });
  document.addEventListener('focusin', ({ target }) => {
    const part = target as HTMLElement;
    const layer = part.closest(LAYERS);
    if (!layer || part === layer) return;
    places.set(layer, part);
    for (let around = part.parentElement; around?.closest(LAYERS); around = around.parentElement)
      losses.observe(around, { childList: true });
  });
  stack.addEventListener('ionNavDidChange', restoreFocus);
  // Of every kind of dialog, and of the side menu.
  document.addEventListener('didDismiss', restoreFocus);
  document.addEventListener('ionDidClose', restoreFocus);
}

/** Also for a part that is no control. Nothing scrolls. */
export function takeFocus(part?: HTMLElement | null): void {
  // With -1, the Tab key would pass over all that stands in an `ion-content`.
  if (part && part.tabIndex < 0) part.tabIndex = part.shadowRoot ? 0 : -1;
  part?.focus({ preventScroll: true });
}

/** Does nothing while something in front has the focus. */
export function restoreFocus(): void {
  // After Ionic, which gives it back to a control that is still there.
  setTimeout(() => {
    const screens = document.querySelectorAll('ion-nav > :not(.ion-page-hidden)');
    const front = [...screens, ...openDialogs()].at(-1) as HTMLElement | undefined;
    // A dialog takes the focus itself, once it has come to rest. So does the side menu, which is no layer.
    if (!front?.matches(LAYERS) || document.querySelector('.sliding, .leaving, .show-menu')) return;
    const all = (parts: string) => front.querySelectorAll<HTMLElement>(parts);
    // What is hidden or belongs to another tab refuses the focus, as does all that a payment covers.
    for (const part of [places.get(front), ...all('h1'), ...all('main, [role=main]'), front]) {
      const holder = document.activeElement;
      // A modal itself has it while its text is heard, a screen only where nothing in it could take it.
      if (front.contains(holder) && !holder?.matches('ion-nav > *, [inert], [inert] *')) break;
      // The component around a field opens nothing, and does not make the field look in use.
      takeFocus(part?.matches(OPENED_BY_FOCUS) ? part.parentElement?.parentElement : part);
    }
  });
}

/** Whether what had the focus last is gone or has moved. Where it stood in an entry of a list, the next one follows it. */
function moveOn({ target, removedNodes, nextSibling, previousSibling }: MutationRecord): boolean {
  const layer = (target as Element).closest(LAYERS);
  const place = layer && places.get(layer);
  const removed = place && ([...removedNodes].find((node) => node.contains(place)) as Element | undefined);
  if (!removed) return false;
  // A slider that turns moves its slides.
  if (removed.isConnected) return true;
  // Only what stood beside it: what comes in its place, as a list for its placeholder, is no entry.
  const entry = [nextSibling, previousSibling].find(
    (part) =>
      part instanceof HTMLElement &&
      part.localName === removed.localName &&
      part.classList[0] === removed.classList[0],
  );
  if (entry) places.set(layer, entry as HTMLElement);
  else places.delete(layer);
  return true;
}
