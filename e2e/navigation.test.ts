import type { Page } from '@playwright/test';
import { installPhone } from '../src/testing/phone';
import { button, front, press, pressBack, stack, swipe, tap, tapProductInView, tapTwice } from './app';
import { expect, test } from './shop';

const home = 'page-home-flex';

/** Opens the app, and returns a function that gives the lifecycle hooks that have run since its last call. */
async function listen(page: Page) {
  await page.goto('/');
  await expect(page.locator(home)).toBeVisible();
  await page.evaluate(() => {
    const hooks: string[] = [];
    Object.assign(window, { hooks });
    const stack = document.querySelector('ion-nav');
    for (const name of ['WillEnter', 'DidEnter', 'WillLeave', 'DidLeave']) {
      stack?.addEventListener(
        `ionView${name}`,
        ({ target }) => {
          const screen = target as Element;
          if (screen.parentElement === stack) hooks.push(`${screen.localName} ${name}`);
        },
        { capture: true },
      );
    }
  });
  return () => page.evaluate(() => (window as unknown as { hooks: string[] }).hooks.splice(0));
}

test('a covered screen leaves before the next one has entered', async ({ page }) => {
  const hooks = await listen(page);
  await page.evaluate(() => (location.hash = '#/onboarding'));
  await expect(page.locator('page-onboarding')).toBeVisible();
  await expect(page.locator(home)).toBeHidden();
  expect(await hooks()).toEqual([
    `${home} WillLeave`,
    'page-onboarding WillEnter',
    `${home} DidLeave`,
    'page-onboarding DidEnter',
  ]);

  await pressBack(page);
  await expect(page.locator(home)).toBeVisible();
  await expect(page.locator('page-onboarding')).toHaveCount(0);
  expect(await hooks()).toEqual([
    'page-onboarding WillLeave',
    `${home} WillEnter`,
    'page-onboarding DidLeave',
    `${home} DidEnter`,
  ]);
});

test('a new root is a new instance of its screen, and takes the place of all others', async ({ page }) => {
  const hooks = await listen(page);
  const earlier = await page.locator(home).elementHandle();
  await page.evaluate(() => (location.hash = '#/onboarding'));
  await tap(page.getByRole('button', { name: 'Continuar' }));
  await hooks();

  await tap(page.getByRole('button', { name: 'ENTRAR' }));
  await expect(page.locator(home)).toBeVisible();
  await expect(page.locator('ion-nav > .ion-page')).toHaveCount(1);
  expect(await earlier?.evaluate((element) => element.isConnected)).toBe(false);
  expect(await hooks()).toEqual([
    `${home} WillLeave`,
    `${home} DidLeave`,
    'page-onboarding WillLeave',
    `${home} WillEnter`,
    'page-onboarding DidLeave',
    `${home} DidEnter`,
  ]);
});

test('the back button closes the side menu, and does nothing on the first screen', async ({ page }) => {
  await page.goto('/');
  await tap(front(page).getByRole('button', { name: 'Menú' }));
  const menu = page.locator('ion-menu');
  await expect.poll(() => menu.evaluate((element) => (element as HTMLIonMenuElement).isOpen())).toBe(true);
  await pressBack(page);
  await expect(page.getByText('Contáctenos')).toBeHidden();
  await pressBack(page);
  await expect(page.locator(home)).toBeVisible();
});

test('the first frame after a press shows the press, and nothing that would hold it up', async ({ page }) => {
  await page.addInitScript(() => {
    const place = () =>
      ['ion-nav > .ion-page:not(.ion-page-hidden)', '[aria-selected=true]', 'ion-menu.show-menu']
        .map((part) => document.querySelector(part)?.outerHTML.slice(0, 20))
        .join();
    const look = () => {
      const mark = document.querySelector('.pressed') ?? document.querySelector('[role=tab].marked');
      const name = mark?.getAttribute('aria-label') ?? mark?.textContent.trim();
      document.title = `${name}${place() === before ? '' : ' and more'}`;
    };
    let before = '';
    addEventListener('click', () => (before = place()), { capture: true });
    addEventListener('click', () => requestAnimationFrame(look));
  });
  await page.goto('/');
  for (const name of ['Promociones', 'Buscar', 'Atrás', 'Menú']) {
    await tap(front(page).getByRole(name === 'Promociones' ? 'tab' : 'button', { name, exact: true }));
    await expect(page).toHaveTitle(name);
    await expect(page.locator('.pressed')).toHaveCount(0);
  }
});

test('a tap beside the open side menu closes it, and opens nothing that lies there', async ({ page }) => {
  await page.goto('/');
  const tile = front(page).locator('app-product-tile').first();
  await expect(tile).toBeVisible();
  await tap(front(page).getByRole('button', { name: 'Menú' }));
  const menu = page.locator('ion-menu');
  const isOpen = () => menu.evaluate((element) => (element as HTMLIonMenuElement).isOpen());
  await expect.poll(isOpen).toBe(true);
  const { x = 0, y = 0 } = (await tile.boundingBox()) ?? {};
  await page.touchscreen.tap(x + 30, y + 60);
  await expect.poll(isOpen).toBe(false);
  await expect(stack(page)).toHaveCount(1);
});

test('a double tap does no more than a single one', async ({ page, shop }) => {
  await shop.signIn();
  await page.goto('/');
  const menu = page.locator('ion-menu.show-menu');
  // The customer's name, which opens their profile, comes to lie under the finger.
  const profile = menu.getByText('VER PERFIL');
  await tapTwice(page, button(front(page), 'Menú'), () => expect(profile).toBeInViewport({ ratio: 1 }));
  await expect(stack(page)).toHaveCount(1);
  await pressBack(page);
  await expect(menu).toHaveCount(0);

  await tap(front(page).getByRole('button', { name: 'Carrito' }));
  const question = page.locator('ion-alert:not(.sliding)');
  await tapTwice(page, button(front(page), 'Borrar producto del carrito').first(), () =>
    expect(question).toBeVisible(),
  );
  await expect(question).toBeVisible();
  await press(question, 'Cancelar');

  await tapTwice(page, button(front(page), 'Atrás'), () => expect(stack(page)).toHaveCount(1));
  await expect(menu).toHaveCount(0);
});

test('a finger pushes the open side menu shut, and then changes the tab again', async ({ page }) => {
  await page.goto('/');
  const menu = page.locator('ion-menu');
  const isOpen = () => menu.evaluate((element) => (element as HTMLIonMenuElement).isOpen());
  for (const from of [
    { x: 280, y: 500 },
    { x: 370, y: 300 },
  ]) {
    await tap(front(page).getByRole('button', { name: 'Menú' }));
    await expect.poll(isOpen).toBe(true);
    await swipe(page, from, { x: 40, y: from.y });
    await expect(menu).not.toContainClass('show-menu');
    await tap(page.getByRole('tab').nth(1));
    await expect(page.getByRole('tabpanel').nth(1)).toBeInViewport({ ratio: 0.99 });
    await swipe(page, { x: 5, y: 500 }, { x: 300, y: 500 });
    await expect(page.getByRole('tab').first()).toHaveAttribute('aria-selected', 'true');
    await expect(menu).not.toContainClass('show-menu');
  }
});

test('an entry of the side menu takes a press while the menu slides back after half a push', async ({
  page,
}) => {
  await page.goto('/');
  const menu = page.locator('ion-menu');
  await tap(front(page).getByRole('button', { name: 'Menú' }));
  await expect.poll(() => menu.evaluate((element) => (element as HTMLIonMenuElement).isOpen())).toBe(true);
  await menu.locator('button', { hasText: 'Contáctenos' }).evaluate((entry: HTMLElement) => {
    entry.closest('ion-menu')?.addEventListener('ionWillClose', () => setTimeout(() => entry.click()));
  });
  await swipe(page, { x: 280, y: 700 }, { x: 240, y: 700 }, 800);
  await expect(page.locator('page-contact')).toBeVisible();
});

test('the screen of an entry opens while the side menu still moves, and a second press opens none', async ({
  page,
}) => {
  await page.goto('/');
  const browser = await page.context().newCDPSession(page);
  await browser.send('Animation.enable');
  await browser.send('Animation.setPlaybackRate', { playbackRate: 0.1 });
  await tap(front(page).getByRole('button', { name: 'Menú' }));
  const menu = page.locator('ion-menu.show-menu');
  for (const entry of ['Contáctenos', 'Categorías'])
    await menu.locator('button', { hasText: entry }).dispatchEvent('click');
  await expect(page.locator('page-contact')).toBeAttached();
  await expect(menu).toHaveCount(1);
  await browser.send('Animation.setPlaybackRate', { playbackRate: 1 });
  await expect(menu).toHaveCount(0);
  await expect(page.locator('page-contact')).toBeVisible();
  await expect(stack(page)).toHaveCount(2);
});

test('the app listens to the back button, which Android otherwise handles by itself', async ({ page }) => {
  await page.addInitScript(installPhone, { App: {} });
  await page.goto('/');
  await expect.poll(() => page.evaluate(() => window.phone?.isListening('App', 'backButton'))).toBe(true);
});

test('the back button works on a phone that has had no idle moment yet', async ({ page }) => {
  await page.addInitScript(() => (window.requestIdleCallback = () => 0));
  await page.goto('/#/onboarding');
  await expect(page.locator('page-onboarding')).toBeVisible();
  await expect(page.locator(home)).toBeHidden();
  await pressBack(page);
  await expect(page.locator('page-onboarding')).toHaveCount(0);
});

test("the browser's Back button closes what is open, and leaves the home at the second press", async ({
  page,
}) => {
  const browser = await page.context().newCDPSession(page);
  const readHistory = async () => {
    const { entries, currentIndex } = await browser.send('Page.getNavigationHistory');
    return { ids: entries.map(({ id }) => id), currentIndex };
  };
  await page.goto('/');
  // Another app has been open in this tab.
  await page.evaluate(() => history.replaceState({ navigationId: 3 }, ''));
  await page.reload();
  await tapProductInView(page);
  await expect(page.locator('page-product-detail')).toBeVisible();
  const { ids, currentIndex } = await readHistory();
  await page.goBack();
  await expect(stack(page)).toHaveCount(1);
  // The app has added no entry: without a click, the browser's button would skip the whole app from then on.
  expect(await readHistory()).toEqual({ ids, currentIndex });

  await tapProductInView(page);
  await expect(page.locator('page-product-detail')).toBeVisible();
  // Two presses, of which the second comes before the app has answered the first.
  await Promise.all(
    [1, 2].map((steps) =>
      browser.send('Page.navigateToHistoryEntry', { entryId: ids[currentIndex - steps] ?? NaN }),
    ),
  );
  await expect(stack(page)).toHaveCount(1);

  await page.goBack();
  await expect.poll(async () => (await readHistory()).currentIndex).toBe(1);
  await expect(page.locator(home)).toBeVisible();
  await page.goBack();
  expect(page.url()).toBe('about:blank');
});

test('an address opens its screen above the home, at the start and when it is given again', async ({
  page,
}) => {
  await page.goto('/#/onboarding');
  await expect(page.locator('page-onboarding')).toBeVisible();
  await expect(page.locator(home)).toBeHidden();
  await pressBack(page);
  await expect(page.locator('page-onboarding')).toHaveCount(0);
  await expect(page.locator(`${home} app-product-tile`).first()).toBeVisible();
  await page.evaluate(() => (location.hash = '#/onboarding'));
  await expect(page.locator('page-onboarding')).toBeVisible();
  await page.goBack();
  await expect(page.locator('page-onboarding')).toHaveCount(0);
  await expect(page.locator(home)).toBeVisible();
});

test('an address does not lead past a failed start', async ({ page, shop }) => {
  await shop.steer({ resource: 'ConsultaSecciones', fail: 500 });
  await page.goto('/');
  await expect(page.getByText('Cod. C02')).toBeVisible();
  await page.evaluate(() => (location.hash = '#/onboarding'));
  await tap(page.getByRole('button', { name: 'Reintentar' }));
  await expect(page.locator('page-onboarding')).toBeVisible();
  await expect(page.locator(home)).toHaveCount(1);
});

test('the addresses of the start screens lead to the home', async ({ page }) => {
  await page.goto('/');
  await expect(page.locator(home)).toBeVisible();
  for (const segment of ['startup', 'offline', 'version-check', 'home-flex']) {
    await page.evaluate(() => (location.hash = '#/onboarding'));
    await expect(page.locator(home)).toBeHidden();
    await page.evaluate((segment) => (location.hash = `#/${segment}`), segment);
    await expect(page.locator('ion-nav > .ion-page')).toHaveCount(1);
    await expect(page.locator(home)).toBeVisible();
  }
});
