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

export const press = (within: Locator | Page, name: string | RegExp) => button(within, name).click();

/** The phone's own back button. */
export const pressBack = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));

/** With a finger, sideways across the lower part of the screen. */
export async function swipe(page: Page, from: number, to: number): Promise<void> {
  const touch = await page.context().newCDPSession(page);
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    touch.send('Input.dispatchTouchEvent', { type, touchPoints });
  await send('touchStart', { x: from, y: 700 });
  for (let step = 1; step <= 10; step++) {
    await send('touchMove', { x: from + ((to - from) * step) / 10, y: 700 });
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
