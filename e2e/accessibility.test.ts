/*
 * Checks where the focus lands and which names a screen reader gets as screens, messages, menus
 * and dialogs come and go. Tests that need a customer call shop.signIn before they open a page,
 * and shop.steer comes before the request whose answer it sets. Locators are looked up anew at
 * each use, so one made from front(page) follows whatever screen is in front. withKeyboard makes
 * sure that a control holds the focus when it is pressed, while tap touches it.
 */
import type { Locator } from '@playwright/test';
import { arriveAt, button, front, home, press, pressBack, tab, tap } from './app';
import { chooseOption, openCart, openPaymentStep } from './checkout';
import { expect, test } from './shop';

test('a screen reader hears the name of a new screen, and goes back to where it was', async ({ page }) => {
  await page.goto('/');
  const product = page.locator('page-home-flex app-product-tile .face').nth(1);
  await tap(product);
  const heading = front(page).getByRole('heading', { level: 1 });
  await expect(heading).toBeFocused();
  await expect(front(page).getByRole('button').first()).toHaveAccessibleName('Cerrar');
  const name = await heading.textContent();
  const related = front(page).locator('product-carousel-card .face').first();
  await tap(related);
  // The name of the first product must have gone before the focus is checked, or the next line
  // could pass on the old screen.
  await expect(heading).not.toHaveText(name ?? '');
  await expect(heading).toBeFocused();
  await pressBack(page);
  await expect(heading).toHaveText(name ?? '');
  await expect(related).toBeFocused();
  await pressBack(page);
  await expect(product).toBeFocused();
});

test('the Tab key leads from the tabs of the home to what they show', async ({ page }) => {
  await page.goto('/');
  await expect(page.locator('page-home-suggested ion-content')).toBeFocused();
  await expect(page.locator('app-product-tile').first()).toBeVisible();
  await page.getByRole('tabpanel', { name: 'De todo un poco' }).focus();
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  await expect(page.locator('page-home-suggested button:focus')).toHaveCount(1);
});

test('the Tab key and a screen reader do not change the tab of the home, and the focus stays in view', async ({
  page,
}) => {
  await page.goto('/');
  await expect(page.locator('app-product-tile').first()).toBeVisible();
  const parts = page.getByRole('tabpanel', { name: 'De todo un poco' }).getByRole('button');
  const expectInTab = () => expect(tab(page, 'De todo un poco')).toHaveAttribute('aria-selected', 'true');
  for (const key of ['Tab', 'Shift+Tab']) {
    for (let step = 0; step < 25; step++) {
      await page.keyboard.press(key);
      await expect(page.locator(':focus')).toBeInViewport();
    }
    // The view is checked after each of the 25 presses, the tab only once per direction.
    await expectInTab();
  }
  // A screen reader on Android moves no focus.
  for (const part of (await parts.all()).slice(0, 12)) {
    await part.evaluate((element) => element.scrollIntoView({ block: 'nearest', inline: 'nearest' }));
    await expectInTab();
  }
});

test('a banner that has the focus comes into view once the code of its carousel has loaded', async ({
  page,
}) => {
  // Does nothing until the promise below replaces it. A promise's executor runs at once, so
  // deliver is the real resolver before any script is requested.
  let deliver = () => {};
  const delivery = new Promise<void>((resolve) => (deliver = resolve));
  await page.route('**/*.js', async (route) => {
    const response = await route.fetch();
    // Only a script with this word in its text is held back; the others pass. Once deliver has
    // run, the await no longer waits.
    if ((await response.text()).includes('slidesPerViewDynamic')) await delivery;
    await route.fulfill({ response });
  });
  await page.goto('/');
  await expect(page.locator('app-product-tile').first()).toBeVisible();
  await page.keyboard.press('Tab');
  const second = page.getByRole('button', { name: 'Algo para cada quien' });
  await second.focus();
  // Shows that the focus alone does not bring the banner into view yet; without this, the last
  // check could have held from the start.
  await expect(second).not.toBeInViewport();
  deliver();
  await expect(second).toBeInViewport();
});

test('a cart that is read again leaves the focus to its heading', async ({ page, shop }) => {
  await shop.signIn();
  await openCart(page);
  await withKeyboard(button(front(page), 'Comprar'));
  await expect(front(page).getByRole('heading', { name: 'Paso 1' })).toBeFocused();
  await expect(front(page).getByText('Predeterminada')).toBeVisible();
  await pressBack(page);
  await arriveAt(page, 'cart');
  await expect(front(page).getByRole('heading', { level: 1 })).toBeFocused();
});

test('a removed line leaves the focus to the next one, and the new total is said', async ({ page, shop }) => {
  await shop.signIn();
  await openCart(page);
  const lines = front(page).getByRole('list', { name: 'Productos del carrito' }).getByRole('listitem');
  // Stands for the button of whichever line is first, so it serves for both removals.
  const remove = lines.first().getByRole('button', { name: 'Borrar producto del carrito' });
  await withKeyboard(remove);
  await withKeyboard(button(page, 'Aceptar'));
  // From two lines to one: toBeFocused needs a locator that matches a single element.
  await expect(lines).toHaveCount(1);
  await expect(lines).toBeFocused();
  const total = await front(page).locator('.total dd').innerText();
  await expect(front(page).getByRole('status').filter({ hasText: total })).toHaveText(`Total ${total}`);
  await withKeyboard(remove);
  await withKeyboard(button(page, 'Aceptar'));
  await expect(front(page).getByRole('heading', { level: 1 })).toBeFocused();
});

test('after a message, a select field does not get the focus back, as an iPhone would open the field again', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await shop.steer({ resource: 'ModificarUsuario', fail: 500 });
  await page.goto('/#/edit-region');
  await arriveAt(page, 'edit-region');
  const list = page.getByLabel('Pais/Región');
  await list.selectOption({ label: 'Panama' });
  // The click below is made by script and moves no focus, so the field still has it when the
  // message opens.
  await list.focus();
  // A tap gives a button no focus there.
  await button(front(page), 'Guardar').evaluate((save: HTMLElement) => save.click());
  await expect(page.getByText('No pudimos guardar la informacion')).toBeVisible();
  await expect(front(page).locator('app-select')).toBeFocused();
});

test('a message that goes away leaves the focus in the side menu', async ({ page, shop }) => {
  await shop.signIn();
  await page.goto('/');
  await tap(page.locator('page-home-flex app-product-tile .menu').first());
  await press(page, 'Guardar para luego');
  const message = page.locator('ion-toast');
  await expect(message).toBeVisible();
  await withKeyboard(button(home(page), 'Menú'));
  const entry = button(page.locator('ion-menu'), 'Buscar');
  // The menu takes the focus as it opens. Moving on to the entry sooner could let the menu take it
  // back.
  await expect(page.locator('ion-menu')).toBeFocused();
  await entry.focus();
  // The entry got the focus while the message still showed, so the message's removal is what could
  // steal it.
  await expect(message).toHaveCount(0);
  await expect(entry).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(button(home(page), 'Menú')).toBeFocused();
});

test('while a payment runs, a keyboard reaches nothing but its dialogs', async ({ page, shop }) => {
  await shop.signIn();
  await openPaymentStep(page);
  await chooseOption(page, '1111');
  // Set once the payment step is open. The delay leaves three seconds in which the keys below are
  // pressed while the payment runs; then it is refused.
  await shop.steer({
    resource: '/web/api/gp/3ds/tokenPayment',
    delayMs: 3000,
    answer: { status: 400, error: { message: 'Fondos insuficientes', code: '51' }, authorization: '' },
  });
  const process = button(front(page), 'Procesar');
  await withKeyboard(process);
  await withKeyboard(button(page.getByRole('alertdialog'), 'Aceptar'));
  await expect(front(page).locator('app-payment-progress.paying')).toBeVisible();
  await expect(front(page)).toBeFocused();
  for (const key of ['Tab', 'Tab', 'Shift+Tab']) {
    await page.keyboard.press(key);
    // Looks only at what lies inside the screen: the screen itself may keep the focus, as expected
    // just before the loop.
    await expect(front(page).locator(':focus')).toHaveCount(0);
  }
  await expect(page.getByRole('dialog')).toHaveAccessibleName(/^Error\. El pago no se pudo efectuar/);
  await withKeyboard(button(page, 'Cerrar'));
  await expect(front(page)).toContainText('Fondos insuficientes');
  await pressBack(page);
  await expect(process).toBeFocused();
});

test('sheets, modals and alerts have a name, and hide what lies below them from a screen reader', async ({
  page,
}) => {
  await page.goto('/');
  await tap(page.locator('page-home-flex app-product-tile .menu').first());
  await expect(page.getByRole('dialog')).toHaveAccessibleName('Opciones');
  await tap(button(page, 'Cancelar'));
  // Each layer must be gone before the next one opens, since getByRole('dialog') has to match a
  // single element.
  await expect(page.locator('ion-action-sheet')).toHaveCount(0);

  await tap(page.locator('page-home-flex app-product-tile img').first());
  await tap(front(page).locator('product-gallery img.loaded').first());
  await expect(page.getByRole('dialog')).toHaveAccessibleName('Imágenes del producto');
  await tap(page.locator('page-product-viewer').getByRole('button', { name: 'Cerrar' }));
  await expect(page.locator('ion-modal')).toHaveCount(0);

  await tap(front(page).getByRole('button', { name: 'Más información' }).first());
  // The expected name is read from the sheet's own heading, so the check does not depend on which
  // product came first.
  await expect(page.getByRole('dialog')).toHaveAccessibleName(await page.locator('app-sheet h1').innerText());
  await pressBack(page);
  await expect(page.locator('ion-modal')).toHaveCount(0);

  const add = front(page).getByRole('button', { name: 'Agregar al carrito' });
  await tap(add);
  await expect(page.getByRole('alertdialog')).toHaveAccessibleName(/\S/);
  // getByRole skips what is hidden from assistive technology, so the button counts 0 under the
  // alert, and 1 again once the alert has closed.
  await expect(add).toHaveCount(0);
  await press(page.getByRole('alertdialog'), 'Cerrar');
  await expect(add).toHaveCount(1);
});

/**
 * Unlike tap, this does not wait until nothing covers the control, so it proves nothing about
 * whether a finger could reach it.
 */
async function withKeyboard(control: Locator): Promise<void> {
  await control.focus();
  await control.press('Enter');
}
