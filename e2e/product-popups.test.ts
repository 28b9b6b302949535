/*
 * Drives the picture viewer as a guest: a product's gallery opens it, one picture is zoomed in and
 * out, and a `backbutton` event closes the viewer while the product stays open beneath.
 */
import { expect, front, test } from './shop';

test('a guest looks closely at the pictures of a product', async ({ page }) => {
  await page.goto('/');
  await page.locator('page-home-flex app-product-tile img').first().click();
  const product = front(page).locator('product-gallery');
  await product.locator('img.loaded').first().click();

  const viewer = page.locator('page-product-viewer');
  const picture = viewer.locator('.pictures img').nth(1);
  const width = async () => (await picture.boundingBox())?.width;
  await viewer.getByRole('button', { name: 'Imagen 2' }).click();
  await expect(picture).toBeInViewport({ ratio: 1 });
  await viewer.getByRole('button', { name: 'Acercar' }).click();
  // At rest the picture is 390 pixels wide, so the magnified one must reach 1170.
  await expect.poll(width).toBe(3 * 390);
  await viewer.getByRole('button', { name: 'Alejar' }).click();
  await expect.poll(width).toBe(390);

  await page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
  await expect(viewer).toHaveCount(0);
  await expect(product).toBeVisible();
});
