import type { Page } from '@playwright/test';
import { expect, front, pressBack, test } from './shop';

const home = 'page-home-flex';

/** Opens the app. The function returned gives the lifecycle events since its last call. */
async function listen(page: Page) {
  await page.goto('/');
  await expect(page.locator(home)).toBeVisible();
  await page.evaluate(() => {
    const events: string[] = [];
    Object.assign(window, { events });
    const stack = document.querySelector('ion-nav');
    for (const name of ['WillEnter', 'DidEnter', 'WillLeave', 'DidLeave']) {
      stack?.addEventListener(
        `ionView${name}`,
        ({ target }) => events.push(`${(target as Element).localName} ${name}`),
        { capture: true },
      );
    }
  });
  return () => page.evaluate(() => (window as unknown as { events: string[] }).events.splice(0));
}

test('a covered screen leaves before the next one has entered', async ({ page }) => {
  const events = await listen(page);
  await page.evaluate(() => (location.hash = '#/onboarding'));
  await expect(page.locator('page-onboarding')).toBeVisible();
  await expect(page.locator(home)).toBeHidden();
  expect(await events()).toEqual([
    `${home} WillLeave`,
    'page-onboarding WillEnter',
    `${home} DidLeave`,
    'page-onboarding DidEnter',
  ]);

  await pressBack(page);
  await expect(page.locator(home)).toBeVisible();
  await expect(page.locator('page-onboarding')).toHaveCount(0);
  expect(await events()).toEqual([
    'page-onboarding WillLeave',
    `${home} WillEnter`,
    'page-onboarding DidLeave',
    `${home} DidEnter`,
  ]);
});

test('a new root is a new instance of its screen, and takes the place of all others', async ({ page }) => {
  const events = await listen(page);
  const earlier = await page.locator(home).elementHandle();
  await page.evaluate(() => (location.hash = '#/onboarding'));
  await page.getByRole('button', { name: 'Continuar' }).click();
  await events();

  await page.getByRole('button', { name: 'ENTRAR' }).click();
  await expect(page.locator(home)).toBeVisible();
  await expect(page.locator('ion-nav > .ion-page')).toHaveCount(1);
  expect(await earlier?.evaluate((element) => element.isConnected)).toBe(false);
  expect(await events()).toEqual([
    `${home} WillLeave`,
    `${home} DidLeave`,
    'page-onboarding WillLeave',
    `${home} WillEnter`,
    'page-onboarding DidLeave',
    `${home} DidEnter`,
  ]);
});

test('the back button reaches the topmost alone: the side menu, then nothing on the first screen', async ({
  page,
}) => {
  await page.goto('/');
  await front(page).getByRole('button', { name: 'Menú' }).click();
  const menu = page.locator('ion-menu');
  await expect.poll(() => menu.evaluate((element) => (element as HTMLIonMenuElement).isOpen())).toBe(true);
  await pressBack(page);
  await expect(page.getByText('Contáctenos')).toBeHidden();
  await pressBack(page);
  await expect(page.locator(home)).toBeVisible();
});

test('a screen that is not built yet shows a toast, and the customer stays', async ({ page }) => {
  await page.goto('/');
  await front(page).getByRole('button', { name: 'Menú' }).click();
  await page.getByRole('button', { name: 'Contáctenos' }).click();
  await expect(page.getByText('Esta sección aún no está disponible.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Contáctenos' })).toBeHidden();
  await expect(page.locator(home)).toBeVisible();
});
