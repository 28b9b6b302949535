import { front, press, pressBack, tap } from './app';
import { expect, test } from './shop';

test('a screen reader hears the name of a new screen, and goes back to where it was', async ({ page }) => {
  await page.goto('/');
  const product = page.locator('page-home-flex app-product-tile .face').nth(1);
  await tap(product);
  const heading = front(page).getByRole('heading', { level: 1 });
  await expect(heading).toBeFocused();
  const name = await heading.textContent();
  await tap(front(page).locator('product-carousel-card .face').first());
  await expect(heading).not.toHaveText(name ?? '');
  await expect(heading).toBeFocused();
  await pressBack(page);
  await expect(heading).toHaveText(name ?? '');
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

test('sheets, modals and alerts have a name, and hide what lies below them from a screen reader', async ({
  page,
}) => {
  await page.goto('/');
  await tap(page.locator('page-home-flex app-product-tile .menu').first());
  await expect(page.getByRole('dialog')).toHaveAccessibleName('Opciones');
  await page.locator('ion-action-sheet ion-backdrop').click({ position: { x: 5, y: 5 } });
  await expect(page.locator('ion-action-sheet')).toHaveCount(0);

  await tap(page.locator('page-home-flex app-product-tile img').first());
  await tap(front(page).locator('product-gallery img.loaded').first());
  await expect(page.getByRole('dialog')).toHaveAccessibleName('Imágenes del producto');
  await tap(page.locator('page-product-viewer').getByRole('button', { name: 'Cerrar' }));
  await expect(page.locator('ion-modal')).toHaveCount(0);

  await tap(front(page).getByRole('button', { name: 'Más información' }).first());
  await expect(page.getByRole('dialog')).toHaveAccessibleName(await page.locator('app-sheet h1').innerText());
  await pressBack(page);
  await expect(page.locator('ion-modal')).toHaveCount(0);

  const add = front(page).getByRole('button', { name: 'Agregar al carrito' });
  await tap(add);
  await expect(page.getByRole('alertdialog')).toHaveAccessibleName(/\S/);
  await expect(add).toHaveCount(0);
  await press(page.getByRole('alertdialog'), 'Cerrar');
  await expect(add).toHaveCount(1);
});
