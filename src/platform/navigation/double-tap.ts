/** The second tap of a double tap comes sooner. */
export const DOUBLE_TAP_MS = 500;
/** How far from the first tap the second one may be, in pixels: it never hits exactly the same point. */
const REACH = 25;
/**
 * Whatever does something when it is tapped. This includes a notice, the picture above "Presiona para reintentar.", and
 * the area beside an open side menu or dialog.
 */
const CONTROLS = `a, button, input, label, select, textarea, article, app-list-state,
  ion-menu, ion-backdrop:not(.backdrop-no-tappable)`;

let last: { control: Element; x: number; y: number; time: number; runsOnce: boolean } | undefined;

/**
 * Many people tap everything twice. Their second tap would hit what has just taken the place of the first one's control.
 * So for half a second after a tap, another one near it reaches only the same control, or one inside it.
 */
function stopSecondTap(event: MouseEvent): void {
  // A key, a screen reader or a script has pressed the control.
  if (event.detail === 0) return;
  const { clientX: x, clientY: y, timeStamp: time } = event;
  const control = controlOf(event);
  const isSecondTap = last && time - last.time < DOUBLE_TAP_MS && Math.hypot(x - last.x, y - last.y) < REACH;
  if (isSecondTap && (last?.runsOnce || !last?.control.contains(control))) {
    event.preventDefault();
    event.stopPropagation();
  } else if (control && event.type === 'click') {
    // A link opens another app, which comes later than the second tap.
    last = { control, x, y, time, runsOnce: control.matches('a') };
  }
}
document.addEventListener('click', stopSecondTap, { capture: true });
// Otherwise the second tap would still take the focus from a text field, and close its keyboard.
document.addEventListener('mousedown', stopSecondTap, { capture: true });

function controlOf(event: MouseEvent): Element | null {
  const isControl = (part: EventTarget): part is Element => part instanceof Element && part.matches(CONTROLS);
  const control = event.composedPath().find(isControl);
  // A tap on a label clicks its field, too.
  return (control instanceof HTMLLabelElement && control.control) || control || null;
}

/**
 * The control of the last tap then ignores the second one, too. Call it where a press starts what must not run twice, or
 * where the control means something else from then on.
 */
export function ignoreSecondTap(): void {
  if (last) last.runsOnce = true;
}
