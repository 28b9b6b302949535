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
  await control.tap({ force: true });
}

/** Runs in the page. */
function whatLiesOver(control: Element): string | undefined {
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

/**
 * Taps the first product in view, without scrolling to it. After a scroll or a press, products ignore taps for a
 * moment: waits until that is over.
 */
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
  await page.touchscreen.tap(x, y);
}

export const press = (within: Locator | Page, name: string | RegExp) => tap(button(within, name));

/**
 * Taps the control twice. The second tap comes 400 ms after the app has begun to ignore taps, or as soon as `effect`
 * passes. The test has to call `page.clock.install()` first, so that a busy machine does not delay the second tap.
 */
export async function tapTwice(page: Page, control: Locator, effect?: () => Promise<void>) {
  await control.tap({ trial: true });
  // Controls that an earlier press has brought ignore taps for half a second. The clock runs until that is over.
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 1000));
  await page.clock.runFor(1000);
  const { x = 0, y = 0, width = 0, height = 0 } = (await control.boundingBox()) ?? {};
  const touch = () => page.touchscreen.tap(x + width / 2, y + height / 2);
  const ignoresTaps = async () =>
    expect(await page.locator('[style*="pointer-events: none"]').count()).toBeGreaterThan(0);
  await touch();
  await expect(async () => {
    await page.clock.runFor(10);
    await (effect ?? ignoresTaps)();
  }).toPass({ intervals: [effect ? 100 : 0] });
  if (!effect) await page.clock.runFor(400);
  await touch();
  await page.clock.resume();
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
