import { Capacitor } from '@capacitor/core';

/**
 * One entry is enough for a single press, because the app returns to it at once. A quick second press can come before
 * that. Without another entry, it would leave the app.
 */
const ENTRIES = 2;

/**
 * Makes the browser's Back button do what a phone's does: a press fires `backbutton` while `isAnythingOpen`. Otherwise
 * the first press does nothing, and the second one leaves the app.
 *
 * A page learns of a press only when it leads from one of the page's entries in the browser's history to another. So the
 * app adds entries, whose `history.state` is their number. The entry in which the app has started counts as 0.
 */
export function followBrowserBack(isAnythingOpen: () => boolean): void {
  if (Capacitor.isNativePlatform()) return;
  // Another app may have left a state of its own here.
  let place = Number(history.state) || 0;
  history.replaceState(place, '');
  let length = history.length;

  // Only at a click: browsers skip entries that a page has added without one.
  const addEntries = () => {
    // The app reads an address such as "#/login" once the home shows. Until then, the address would stay in the entry
    // below, and a press would open its screen again.
    if (location.hash) return;
    // A bank's page in a frame can add entries, too. The app would not learn of a press there.
    while (place < ENTRIES || history.length > length) {
      history.pushState(++place, '');
      length = history.length;
    }
  };

  const followPress = () => {
    const last = place;
    place = location.hash ? last + 1 : Number(history.state);
    // This is no press: the customer has typed an address, and the browser has added an entry for it.
    if (location.hash) history.replaceState(place, '');
    // The app has returned after a press.
    else if (place >= last) document.dispatchEvent(new Event('backbutton'));
    else if (isAnythingOpen()) history.go(last - place);
    // The next press leaves the app.
    else if (place > 0) history.go(-place);
  };

  addEventListener('click', addEntries, { capture: true });
  addEventListener('popstate', followPress);
}
