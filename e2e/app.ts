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
 * As a finger does: at the place of the control, which has come to rest and may first be brought to the middle of the
 * screen. A dialog or an indicator above it is waited for; anything else that lies there takes the press, and fails the
 * test.
 */
export async function tap(control: Locator): Promise<void> {
  await control.evaluate(() => dispatchEvent(new Event('touchmove')));
  await control.scrollIntoViewIfNeeded();
  const message = `What lies over ${control}`;
  const look = async () => {
    const lying = await control.evaluate(whatLiesOver);
    // It would go away, but nobody waits for a message.
    if (lying?.startsWith('<ion-toast')) throw new Error(`${message}: ${lying}`);
    return lying;
  };
  await expect.poll(look, { message, timeout: 15_000 }).toBeUndefined();
  await control.tap({ force: true });
}

/** Runs in the page. */
function whatLiesOver(control: Element): string | undefined {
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

export const press = (within: Locator | Page, name: string | RegExp) => tap(button(within, name));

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

/** With a finger. */
export async function swipe(page: Page, from: Point, to: Point): Promise<void> {
  const touch = await page.context().newCDPSession(page);
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Point[]) =>
    touch.send('Input.dispatchTouchEvent', { type, touchPoints });
  await send('touchStart', from);
  for (let step = 1; step <= 10; step++) {
    const along = (start: number, end: number) => start + ((end - start) * step) / 10;
    await send('touchMove', { x: along(from.x, to.x), y: along(from.y, to.y) });
  }
  await send('touchEnd');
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
