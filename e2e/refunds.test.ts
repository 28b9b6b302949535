/*
 * Walks through returning a product: describing the problem, adding photos, sending, and following
 * the refund in its list. `describeProblem` must come first, as it leaves the wizard at its last
 * step, where `addPhoto` and `send` work. The tests check that a partly failed sending is
 * completed without a second refund.
 */
import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import sharp from 'sharp';
import { installPhone } from '../src/testing/phone';
import { button, front, press, pressBack, stack, tapTwice } from './app';
import { expect, test } from './shop';

// Its bytes, as Chromium may not find a path with an accent.
const PHOTO = {
  name: 'profile.png',
  mimeType: 'image/png',
  buffer: readFileSync('src/assets/images/profile/profile.png'),
};

async function describeProblem(page: Page): Promise<string> {
  await page.goto('/#/refund');
  await press(page, 'DEVOLUCIÓN DE UN PRODUCTO');
  const line = page.locator('page-refund-wizard li').first();
  // The first line of the row is the product's name, which the caller later looks for in the
  // result and the list.
  const [product = ''] = (await line.locator('.list-row').innerText()).split('\n');
  await press(line, 'Devolver');
  await page.getByRole('radio', { name: 'El producto no funciona' }).check();
  await press(page, 'Siguiente');
  await page.getByPlaceholder('Escribe aquí tus comentarios').fill('No enciende');
  return product.trim();
}

async function addPhoto(page: Page, source: string): Promise<void> {
  // Waiting begins before the press, or a chooser that opens at once would be missed.
  const chooser = page.waitForEvent('filechooser');
  await press(page, source);
  await (await chooser).setFiles(PHOTO);
}

async function send(page: Page): Promise<void> {
  await press(page, 'Enviar');
  await press(page.locator('ion-alert'), 'Aceptar');
}

// Returning the promise makes each test wait until the sign-in is done.
test.beforeEach(({ shop }) => shop.signIn());

test('a refund whose photo fails is made once, and then stands in the list', async ({ page, shop }) => {
  await shop.steer({ resource: 'AgregaImagenOrdenDev', fail: 500 });
  const product = await describeProblem(page);
  await addPhoto(page, 'Galería de Fotos');
  await expect(page.getByAltText('Foto 1')).toBeVisible();
  await addPhoto(page, 'Cámara');
  await expect(page.getByAltText('Foto 2')).toBeVisible();
  await addPhoto(page, 'Cámara');
  await expect(page.getByAltText('Foto 3')).toBeVisible();
  // A double tap does not also remove the next photo, which comes to lie under the finger.
  await tapTwice(page, button(page, 'Quitar foto 1'), () =>
    expect(page.getByAltText('Foto 3')).toHaveCount(0),
  );
  await expect(page.getByRole('status').filter({ hasText: 'Fotos: 2' })).toHaveCount(1);
  await send(page);
  await expect(page.getByText('pero no todas las fotos')).toBeVisible();
  // The photo that got through has left the form, so only the failed one remains to be sent again.
  await expect(page.getByRole('button', { name: 'Quitar foto' })).toHaveCount(1);
  // The refund already exists in the shop by now, so its text can no longer change.
  await expect(page.getByLabel('Comentarios')).not.toBeEditable();
  await send(page);

  const result = page.locator('ion-modal');
  for (const text of ['cliente@quobi.test', '1 producto(s).', product, 'El producto no funciona'])
    await expect(result).toContainText(text);
  const number = /número de devolución (\d+)/.exec(await result.innerText())?.[1];
  expect(await shop.sent('AgregarOrdenDev')).toHaveLength(1);
  // Two photos in the first attempt and the failed one again in the second make three, while the
  // refund itself was created once.
  expect(await shop.sent('AgregaImagenOrdenDev')).toHaveLength(3);
  await press(result, 'Finalizar');
  await expect(stack(page)).toHaveCount(1);

  await page.goto('/#/refund');
  await press(page, 'SEGUIMIENTO DE DEVOLUCIONES');
  await press(page, `Devolución # ${number}`);
  await expect(front(page)).toContainText(`Producto: ${product}`);
  await expect(front(page)).toContainText('Estado: Solicitada');
});

test("the app uses the JPEG preview of an iPhone's HEIC photo, which the page cannot read", async ({
  page,
}) => {
  const size = { width: 900, height: 1200 };
  const jpeg = await sharp({ create: { ...size, channels: 3, background: 'teal' } })
    .jpeg()
    .toBuffer();
  const photo = { webPath: '/photo.heic', thumbnail: jpeg.toString('base64') };
  await page.addInitScript(installPhone, { App: {}, Camera: { chooseFromGallery: { results: [photo] } } });
  await describeProblem(page);
  await press(page, 'Galería de Fotos');
  // The preview is 1200 pixels high and shows at 600, which proves that it was used and scaled
  // down like any other photo.
  await expect(page.getByAltText('Foto 1')).toHaveJSProperty('naturalHeight', 600);
});

test('the back button closes the result and the wizard with it', async ({ page }) => {
  await describeProblem(page);
  await send(page);
  await expect(page.getByRole('dialog')).toHaveAccessibleName('Devolución');
  await pressBack(page);
  await expect(page.locator('ion-modal')).toHaveCount(0);
  // A single page left in the stack means that the wizard went with the result, and cannot send
  // the same refund again.
  await expect(stack(page)).toHaveCount(1);
});

test('a policy opens under its subject', async ({ page }) => {
  await page.goto('/#/refund');
  await press(page, 'POLÍTICAS DE DEVOLUCIONES');
  await press(page, 'Reembolsos');
  await expect(page.getByRole('heading', { name: 'Reembolsos' })).toBeVisible();
  await expect(front(page)).toContainText('El dinero vuelve por el mismo medio');
});
