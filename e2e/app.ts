import { expect, type Locator, type Page, type Request } from '@playwright/test';

// What a customer sees and does on any screen.

/** Every screen on the stack; those that are covered stay in the page. */
export const stack = (page: Page) => page.locator('ion-nav > .ion-page');

export const front = (page: Page) => page.locator('ion-nav > .ion-page:not(.ion-page-hidden)').last();

export const home = (page: Page) => page.locator('page-home-flex');

export const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });

export const button = (within: Locator | Page, name: string | RegExp) =>
  within.getByRole('button', { name, exact: true });

export const retry = (within: Locator | Page) => button(within, 'Presiona para reintentar.');

/**
 * Taps the middle of the control, and scrolls it into view first if necessary. Waits up to 15 seconds while something
 * covers the control, such as a dialog or a loading indicator.
 */
export async function tap(control: Locator): Promise<void> {
  await control.evaluate(() => dispatchEvent(new Event('touchmove')));
  await control.scrollIntoViewIfNeeded();
  const message = `What lies over ${control}`;
  const look = async () => {
    const lying = await control.evaluate(whatLiesOver);
    // A toast over a control is a fault at once: customers do not wait until the toast has gone.
    if (lying?.startsWith('<ion-toast')) throw new Error(`${message}: ${lying}`);
    return lying;
  };
  await expect.poll(look, { message, timeout: 15_000 }).toBeUndefined();
  await tapAlone(control.page(), await centre(control), () => control.tap({ force: true }));
}

const lastTaps = new WeakMap<Page, Point & { time: number }>();

/**
 * Waits before it taps where the last tap was: the app ignores most second taps near the first one for half a second.
 */
async function tapAlone(page: Page, place: Point, tap: () => Promise<void>): Promise<void> {
  const last = lastTaps.get(page);
  if (last && Math.hypot(place.x - last.x, place.y - last.y) < 25)
    await page.waitForTimeout(Math.max(0, last.time + 500 - Date.now()));
  await tap();
  lastTaps.set(page, { ...place, time: Date.now() });
}

export async function centre(control: Locator): Promise<Point> {
  const { x = 0, y = 0, width = 0, height = 0 } = (await control.boundingBox()) ?? {};
  return { x: x + width / 2, y: y + height / 2 };
}

/** Runs in the page. */
function whatLiesOver(control: Element): string | undefined {
  if (window.isKeyboardMoving?.()) return 'a keyboard that opens or closes';
  // A loading indicator that closes lets taps through. Until it has gone, the screen may ignore them.
  const closing = document.querySelector<HTMLElement>('ion-loading');
  if (closing?.style.pointerEvents === 'none') return 'a loading indicator that closes';
  const bar = (edge: 'top' | 'bottom') =>
    parseFloat(getComputedStyle(document.documentElement).getPropertyValue(`--safe-area-inset-${edge}`));
  const look = () => {
    const box = control.getBoundingClientRect();
    const [x, y] = [box.x + box.width / 2, box.y + box.height / 2];
    if (window === top && (y < bar('top') || y > innerHeight - bar('bottom'))) return null;
    return (control.getRootNode() as Document | ShadowRoot).elementFromPoint(x, y);
  };
  const pressed = control.closest('button, a, label') ?? control;
  const isFree = (above: Element | null): boolean => {
    let part: Node | null = above;
    while (part && part !== pressed) part = (part as Element).assignedSlot ?? part.parentNode;
    return part !== null;
  };
  if (isFree(look())) return undefined;
  dispatchEvent(new Event('touchmove'));
  control.scrollIntoView({ block: 'center' });
  const above = look();
  return isFree(above) ? undefined : (above?.outerHTML.slice(0, 200) ?? 'a bar of the phone');
}

/** Taps the first product in view, without scrolling to it. Waits until the products take taps again after a scroll. */
export async function tapProductInView(page: Page): Promise<void> {
  const found = await page.waitForFunction(() => {
    for (const face of document.querySelectorAll('app-product-tile .face')) {
      const box = face.getBoundingClientRect();
      const [x, y] = [box.x + box.width / 2, box.y + box.height / 2];
      if (face.contains(document.elementFromPoint(x, y))) return { x, y };
    }
    return undefined;
  });
  const { x = 0, y = 0 } = (await found.jsonValue()) ?? {};
  await tapAlone(page, { x, y }, () => page.touchscreen.tap(x, y));
}

export const press = (within: Locator | Page, name: string | RegExp) => tap(button(within, name));

/**
 * Taps the control, and the same place again once `effect` has passed. To the app, the second tap always comes 400 ms after
 * the first one, even if a busy machine sends it late. A test that calls `page.clock.install()` cannot use this.
 */
export async function tapTwice(page: Page, control: Locator, effect: () => Promise<unknown>) {
  await control.tap({ trial: true });
  const place = await centre(control);
  const finger = await page.context().newCDPSession(page);
  const touch = async (timestamp: number) => {
    await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [place], timestamp });
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp });
  };
  await tapAlone(page, place, async () => {
    const start = Date.now() / 1000;
    await touch(start);
    await effect();
    await touch(start + 0.4);
  });
  // Whatever the second tap has done shows by then.
  await page.waitForTimeout(1000);
}

/** The phone's own back button. */
export const pressBack = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));

/** The app was in the background since the evening. */
export const comeBackInTheMorning = (page: Page) =>
  page.evaluate(() => {
    const show = (isShown: boolean) => {
      Object.defineProperty(document, 'hidden', { value: !isShown, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    };
    show(false);
    const { now } = Date;
    Date.now = () => now() + 8 * 3_600_000;
    show(true);
  });

type Point = { x: number; y: number };

/**
 * Swipes with one finger. `ms` is the duration of the swipe: a short one makes a flick. The events carry their intended
 * times, even if a busy machine sends them late.
 */
export async function swipe(page: Page, from: Point, to: Point, ms?: number): Promise<void> {
  const touch = await page.context().newCDPSession(page);
  const start = Date.now();
  const send = async (
    type: 'touchStart' | 'touchMove' | 'touchEnd',
    part: number,
    ...touchPoints: Point[]
  ) => {
    const time = ms ? start + ms * part : Date.now();
    await page.waitForTimeout(Math.max(0, time - Date.now()));
    await touch.send('Input.dispatchTouchEvent', { type, touchPoints, timestamp: time / 1000 });
  };
  await send('touchStart', 0, from);
  for (let part = 0.1; part < 1.05; part += 0.1) {
    const along = (start: number, end: number) => start + (end - start) * part;
    await send('touchMove', part, { x: along(from.x, to.x), y: along(from.y, to.y) });
  }
  await send('touchEnd', 1);
}

/** Resolves once no loading indicator shows. */
export const idle = (page: Page) => expect(page.locator('ion-loading')).toHaveCount(0);

/** Resolves once the screen is in front and no indicator covers it. */
export async function arriveAt(page: Page, screen: string): Promise<void> {
  await expect(page.locator('ion-nav > .ion-page:not(.ion-page-hidden)')).toHaveCount(1);
  await expect(front(page).and(page.locator(`page-${screen}`))).toBeVisible();
  await idle(page);
}

/** From the home of the running app. */
export async function openAddress(page: Page, segment: string): Promise<void> {
  await expect(home(page)).toBeVisible();
  await expect(stack(page)).toHaveCount(1);
  await page.evaluate((hash) => (location.hash = hash), `#/${segment}`);
  await expect(home(page)).toBeHidden();
}

/** The whole colones in an element's text. */
export const amountIn = async (text: Locator) => Number((await text.innerText()).replace(/\D/g, ''));

/** The requests without an answer so far, pictures aside. */
export function awaitedRequests(page: Page): ReadonlySet<Request> {
  const requests = new Set<Request>();
  page.on('request', (request) => request.resourceType() !== 'image' && requests.add(request));
  page.on('requestfinished', (request) => requests.delete(request));
  page.on('requestfailed', (request) => requests.delete(request));
  return requests;
}
