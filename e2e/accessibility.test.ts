import { expect, front, pressBack, test } from './shop';

test('sheets, modals and alerts have a name', async ({ page }) => {
  await page.goto('/');
  await page.locator('page-home-flex app-product-tile .menu').first().click();
  await expect(page.getByRole('dialog')).toHaveAccessibleName('Opciones');
  await page.locator('ion-action-sheet ion-backdrop').click({ position: { x: 5, y: 5 } });
  await expect(page.locator('ion-action-sheet')).toHaveCount(0);

  await page.locator('page-home-flex app-product-tile img').first().click();
  await front(page).locator('product-gallery img.loaded').first().click();
  await expect(page.getByRole('dialog')).toHaveAccessibleName('Imágenes del producto');
  await page.locator('page-product-viewer').getByRole('button', { name: 'Cerrar' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);

  await front(page).getByRole('button', { name: 'Más información' }).first().click();
  await expect(page.getByRole('dialog')).toHaveAccessibleName(await page.locator('app-sheet h1').innerText());
  await pressBack(page);
  await expect(page.locator('ion-modal')).toHaveCount(0);

  await front(page).getByRole('button', { name: 'Agregar al carrito' }).click();
  await expect(page.getByRole('alertdialog')).toHaveAccessibleName(/\S/);
});

test('every colour of a price has a contrast of 4.5 on white', async ({ page }) => {
  await page.goto('/');
  await expect(page.locator('app-price.reduced').first()).toBeAttached();
  const colours = await page
    .locator('app-price')
    .evaluateAll((prices) => prices.map((price) => getComputedStyle(price).color));
  for (const colour of new Set(colours)) expect(contrastOnWhite(colour), colour).toBeGreaterThanOrEqual(4.5);
});

/** WCAG's ratio, for "rgb(r, g, b)". */
function contrastOnWhite(colour: string): number {
  const [red = 0, green = 0, blue = 0] = (colour.match(/\d+/g) ?? [])
    .map((channel) => Number(channel) / 255)
    .map((value) => (value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4));
  return 1.05 / (0.2126 * red + 0.7152 * green + 0.0722 * blue + 0.05);
}
