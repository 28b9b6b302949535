import { openDialogs } from '@/platform/dialogs';
import { OPENED_BY_FOCUS } from '@/platform/display/web-view';

/** For each screen or modal, the element to focus when the customer returns: mostly the one that had the focus last. */
const places = new WeakMap<Element, HTMLElement>();

const LAYERS = 'ion-nav > *, ion-modal';

/**
 * Moves the focus for screen readers, which start again at the top of the page when no element has it:
 *
 * - On a new screen, the heading gets the focus.
 * - When a screen or modal shows again, the element that had the focus last gets it back.
 * - When that element is removed, a neighbouring entry of its list gets the focus, or else the heading.
 *
 * Ionic would also scroll to the element, and open the keyboard for a text field.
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

/** Focuses any element, even one that is no control, without scrolling to it. */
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
      // Done once an element in front has the focus, which may be the modal itself while a screen reader reads its
      // text. A screen's own element does not count, as it only has the focus when nothing inside could take it. Nor do
      // inert parts.
      if (front.contains(holder) && !holder?.matches('ion-nav > *, [inert], [inert] *')) break;
      // A text field would open the keyboard, so the component around it gets the focus.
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
  // Another entry of the same list has the same tag and class. Any other neighbour is no entry, such as a list that has
  // replaced its placeholder.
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
