import type { Page } from '@playwright/test';
import { expect, front, test } from './shop';

const home = 'page-home-flex';
const backButton = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));

test('a covered screen is told before the next one is told that it shows', async ({ page }) => {
  await page.goto('/');
  await expect(page.locator(home)).toBeVisible();
  await page.evaluate(() => {
    const moments: string[] = [];
    Object.assign(window, { moments });
    const stack = document.querySelector('ion-nav');
    for (const name of ['WillEnter', 'DidEnter', 'WillLeave', 'DidLeave']) {
      stack?.addEventListener(
        `ionView${name}`,
        ({ target }) => moments.push(`${(target as Element).localName} ${name}`),
        { capture: true },
      );
    }
  });
  const moments = () => page.evaluate(() => (window as unknown as { moments: string[] }).moments.splice(0));

  await page.evaluate(() => (location.hash = '#/onboarding'));
  await expect(page.locator('app-onboarding')).toBeVisible();
  await expect(page.locator(home)).toBeHidden();
  expect(await moments()).toEqual([
    `${home} WillLeave`,
    'app-onboarding WillEnter',
    `${home} DidLeave`,
    'app-onboarding DidEnter',
  ]);

  await backButton(page);
  await expect(page.locator(home)).toBeVisible();
  await expect(page.locator('app-onboarding')).toHaveCount(0);
  expect(await moments()).toEqual([
    'app-onboarding WillLeave',
    `${home} WillEnter`,
    'app-onboarding DidLeave',
    `${home} DidEnter`,
  ]);
});

test('the back button reaches the topmost alone: the side menu, then nothing on the first screen', async ({
  page,
}) => {
  await page.goto('/');
  await front(page).getByRole('button', { name: 'Menú' }).click();
  await expect(page.getByText('Contáctenos')).toBeVisible();
  await backButton(page);
  await expect(page.getByText('Contáctenos')).toBeHidden();
  await backButton(page);
  await expect(page.locator(home)).toBeVisible();
});

test('a screen that does not exist yet is told to the customer, who stays where they are', async ({
  page,
}) => {
  await page.goto('/');
  await front(page).getByRole('button', { name: 'Menú' }).click();
  await page.getByRole('button', { name: 'Contáctenos' }).click();
  await expect(page.getByText('Esta sección aún no está disponible.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Contáctenos' })).toBeHidden();
  await expect(page.locator(home)).toBeVisible();
});
