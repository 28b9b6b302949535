/*
 * Checks the frame of the home: which tabs appear, how taps, swipes and the menu move between
 * them, and which one shows after a visit to another screen. The tests of the tabs share a steered
 * list of sections and start with the first tab settled. They use expectTab after a move and count
 * the screens to see which tabs have been built. The remaining tests run on the shop's own answers
 * or on a desktop's viewport.
 */
import type { Locator, Page } from '@playwright/test';
import { button, front, home, pressBack, retry, stack, swipe, tab, tap } from './app';
import { expect, test } from './shop';

/**
 * The place sets both the id and the order, so place 3 gets id 33. Fields in more come last and
 * replace the defaults.
 */
const section = (place: number, name: string, color: string, more = {}) => ({
  id_seccion: place * 11,
  seccion: name,
  orden_mostrar: place,
  color,
  visible: 'S',
  tipo: 'DE_TODO_UN_POCO',
  plantilla: 'N',
  tipo_plantilla: null,
  ...more,
});

/** Out of order, with two that get no tab. */
const sections = [
  section(3, 'Hogar', '6b4a9e'),
  section(1, 'Inicio', '1f6f78'),
  section(4, 'Pronto', '000000', { visible: 'N' }),
  section(5, 'Otro tipo', '000000', { tipo: 'DESCONOCIDO' }),
  section(2, 'Ofertas', 'red;background:url(/steer)'),
];

/**
 * A tab's screen is built when the tab is first shown and then stays, so this count grows with the
 * tabs visited.
 */
const screens = (page: Page) => page.locator('page-home-suggested');

/**
 * Selection alone is not enough, as a title can be marked while the panels still move. Title,
 * panel and background colour must all agree.
 */
async function expectTab(page: Page, name: string, colour: string): Promise<void> {
  await expect(tab(page, name)).toHaveAttribute('aria-selected', 'true');
  await expect(tab(page, name)).toBeInViewport();
  await expect(page.getByRole('tabpanel', { name })).toBeInViewport({ ratio: 0.99 });
  await expect(home(page)).toHaveCSS('background-color', colour);
}

test.describe('the tabs of the home', () => {
  test.beforeEach(async ({ page, shop }) => {
    await shop.steer({ resource: 'ConsultaSecciones', answer: sections });
    await page.goto('/');
    // The colour 1f6f78 from the list, in decimal: 1f is 31, 6f is 111 and 78 is 120.
    await expectTab(page, 'Inicio', 'rgb(31, 111, 120)');
  });

  test('stand in the order and colours of the shop and change by tap and swipe', async ({ page }) => {
    // The full list in order: places 1, 2 and 3 get a tab, the invisible section and the one of
    // unknown type get none.
    await expect(page.getByRole('tab')).toHaveText(['Inicio', 'Ofertas', 'Hogar']);
    await expect(screens(page)).toHaveCount(1);
    await swipe(page, { x: 300, y: 700 }, { x: 60, y: 700 });
    // The colour given for this section is not a plain hex value, so the home shows its own dark
    // blue instead.
    await expectTab(page, 'Ofertas', 'rgb(0, 40, 86)');
    await tap(tab(page, 'Hogar'));
    await expectTab(page, 'Hogar', 'rgb(107, 74, 158)');
    await swipe(page, { x: 60, y: 700 }, { x: 300, y: 700 });
    await expectTab(page, 'Ofertas', 'rgb(0, 40, 86)');
    await expect(screens(page)).toHaveCount(3);
  });

  test('pass one by one, however strong the flick', async ({ page }) => {
    await swipe(page, { x: 370, y: 700 }, { x: 20, y: 700 }, 100);
    // Lets the movement end first. A flick that ran on to the third tab would pass the second on
    // its way, and an early check could accept that.
    await page.waitForTimeout(1500);
    await expectTab(page, 'Ofertas', 'rgb(0, 40, 86)');
  });

  test('let a tap on a title end the swipe that still moves them', async ({ page }) => {
    await swipe(page, { x: 300, y: 700 }, { x: 60, y: 700 });
    // While the browser itself still moves the tabs, it may take a real tap as a stop and send no click.
    await tab(page, 'Inicio').evaluate((title: HTMLElement) => title.click());
    // Time for the rest of the swipe to carry the tabs away again, if the tap had not ended it.
    await page.waitForTimeout(1000);
    await expectTab(page, 'Inicio', 'rgb(31, 111, 120)');
  });

  test('stay with the last choice of a customer in a hurry', async ({ page }) => {
    await page.evaluate(() => {
      const titles = document.querySelectorAll<HTMLElement>('[role=tab]');
      // The clicks follow one another within a single task, with no frame drawn between them.
      for (const index of [1, 2, 1, 2]) titles[index]?.click();
    });
    await expectTab(page, 'Hogar', 'rgb(107, 74, 158)');
    // The first tab and the last choice. The tab in between was only passed over and built no
    // screen.
    await expect(screens(page)).toHaveCount(2);
  });

  test('"Inicio" in the menu reloads the first tab, also beside another tab of the same type', async ({
    page,
    shop,
  }) => {
    // Visiting this tab first puts a second screen of the same type beside the one that the menu
    // has to reload.
    await tap(tab(page, 'Hogar'));
    await expect(screens(page)).toHaveCount(2);
    await tap(tab(page, 'Inicio'));
    const products = page.getByRole('tabpanel', { name: 'Inicio' }).locator('app-product-tile');
    await expect(products.first()).toBeVisible();
    // Holds the new products back for three seconds, so that the emptied list can be seen before
    // they arrive.
    await shop.steer({ resource: 'ConsultaDeTodoUnPoco', delayMs: 3000 });
    await tap(page.getByRole('button', { name: 'Menú' }));
    await tap(page.locator('app-side-menu').getByText('Inicio'));
    await expect(products).toHaveCount(0);
    await expect(products.first()).toBeVisible();
  });

  test('keep their place behind a product, and return to the first after other screens', async ({ page }) => {
    await tap(tab(page, 'Hogar'));
    await expectTab(page, 'Hogar', 'rgb(107, 74, 158)');
    // At first a tab opens no product: the tap may be meant for the one before it.
    await page.waitForTimeout(1700);
    await tap(page.getByRole('tabpanel', { name: 'Hogar' }).locator('app-product-tile button').first());
    await expect(home(page)).toBeHidden();
    await pressBack(page);
    await expectTab(page, 'Hogar', 'rgb(107, 74, 158)');

    // Opens a screen outside the usual way from a tab; coming back from it leads to the first tab,
    // whereas a product led back to the tab it was opened from.
    await page.evaluate(() => (location.hash = '#/onboarding'));
    await expect(home(page)).toBeHidden();
    await pressBack(page);
    await expectTab(page, 'Inicio', 'rgb(31, 111, 120)');
  });

  test('keep their place when the customer goes back while a screen still opens', async ({ page }) => {
    await tap(tab(page, 'Hogar'));
    const heart = page
      .getByRole('tabpanel', { name: 'Hogar' })
      .getByRole('button', { name: 'Agregar a lista' });
    const invitation = page.locator('ion-alert').getByRole('button', { name: 'Ingresa aquí' });
    // Each way is a series of controls to tap in turn. The heart needs two, because a visitor who
    // has not signed in is first invited to do so.
    const ways = [
      [button(front(page), 'Buscar')],
      [button(front(page), 'Carrito')],
      [heart.first(), invitation],
    ];
    for (const way of ways) {
      for (const control of way) await tap(control);
      // The new screen is in the stack but may still be sliding in, and going back at this moment
      // is the case under test.
      await expect(stack(page)).toHaveCount(2);
      await pressBack(page);
      await expect(stack(page)).toHaveCount(1);
      await expectTab(page, 'Hogar', 'rgb(107, 74, 158)');
    }
  });
});

test('a home without tabs says so and can be tried again', async ({ page, shop }) => {
  // The only section is invisible, which leaves no tab. The retry gets the shop's regular
  // sections.
  await shop.steer({ resource: 'ConsultaSecciones', answer: [section(1, 'Inicio', '', { visible: 'N' })] });
  await page.goto('/');
  await tap(retry(page));
  await expect(tab(page, 'De todo un poco')).toBeVisible();
});

test('a customer sees the count of unread notices', async ({ page, shop }) => {
  await shop.signIn();
  await page.goto('/');
  // The first digit cannot be 0, so neither an empty badge nor a count of zero passes.
  await expect(page.getByRole('button', { name: 'Notificaciones' })).toHaveText(/^\s*[1-9]\d*$/, {
    timeout: 15_000,
  });
});

test.describe('on a desktop', () => {
  test.use({ viewport: { width: 1280, height: 720 }, isMobile: false, hasTouch: false });

  test('the app is as wide as a phone, with its products in view and its dialogs inside', async ({
    page,
  }) => {
    await page.goto('/');
    const product = page.locator('app-product-tile').first();
    await expect(product).toBeInViewport({ ratio: 0.5 });
    // Left and right edge in pixels. A column of 390 in the middle of 1280 starts at (1280 - 390)
    // / 2 = 445 and ends at 835.
    const edges = (part: Locator) =>
      part.evaluate((part) => {
        const { left, right } = part.getBoundingClientRect();
        return [left, right];
      });
    await product.locator('.menu').click();
    await expect.poll(() => edges(page.locator('.action-sheet-wrapper'))).toEqual([445, 835]);
    // Ionic's sheet takes no click while it slides in.
    await expect(async () => {
      // A point within the app's column but near the top, above the sheet. The short timeout below
      // ends a vain attempt early, so that the click is repeated.
      await page.mouse.click(640, 20);
      await expect(page.locator('ion-action-sheet')).toHaveCount(0, { timeout: 1000 });
    }).toPass();
    await product.locator('.face').click();
    await page.locator('product-gallery img.loaded').first().click();
    await expect.poll(() => edges(page.locator('page-product-viewer'))).toEqual([445, 835]);
  });

  test('the mouse wheel reaches the last tab', async ({ page }) => {
    await page.goto('/');
    await page.getByRole('tab').first().hover();
    // The wheel turns vertically while the pointer rests on the titles, and the row has to move
    // sideways for the last one to appear.
    await page.mouse.wheel(0, 2000);
    await expect(page.getByRole('tab').last()).toBeInViewport({ ratio: 1 });
  });
});
