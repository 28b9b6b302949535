/*
 * Signs in as a customer and edits what belongs to the account: personal data, phone number,
 * photo, addresses and interests. Most tests enter through `openProfile`, change something and
 * leave through `save`, then compare what the page shows with what the shop received. `save` waits
 * for the profile page to return, so the sent data is read only after that. Some tests replace the
 * time zone, the phone's plugins or an answer of the shop, and this has to happen before the step
 * that depends on it.
 */
import type { Page } from '@playwright/test';
import { installPhone } from '../src/testing/phone';
import { enterAddress } from './account';
import { button, front, press, pressBack, tap } from './app';
import { expect, test } from './shop';

/**
 * Modals can lie on top of each other, and the last in the document is the one opened last. The
 * lookup is repeated at each use, so it follows as modals open and close.
 */
const modal = (page: Page) => page.locator('ion-modal').last();

async function openProfile(page: Page, entry: string) {
  await page.goto('/');
  await press(front(page), 'Menú');
  await press(page, /VER PERFIL/);
  await press(page, entry);
}

async function save(page: Page) {
  await press(front(page), 'Guardar');
  await expect(page.locator('page-profile')).toBeVisible();
}

test('name, birthday and country are edited', async ({ page, shop }) => {
  await shop.signIn();
  await openProfile(page, 'Editar mi perfil');
  await expect(page.getByLabel('Identificación')).toHaveValue('1-1234-0567');
  await page.getByLabel('Nombre').fill('inés');
  await press(page, 'CUMPLEAÑOS 17 ABR 1991');
  await modal(page).getByLabel('Día').selectOption({ label: '30' });
  await modal(page).getByLabel('Mes').selectOption({ label: 'FEB' });
  await press(modal(page), 'OK');
  // February 1991 had 28 days, so the chosen 30 is drawn back to the 28th when the month changes,
  // and does not run over into March.
  await expect(front(page)).toContainText('28 FEB 1991');
  await save(page);
  await expect(front(page)).toContainText('INÉS SOLÍS');

  await press(page, 'Pais/Región');
  await page.getByLabel('Pais/Región').selectOption({ label: 'Panama' });
  await save(page);
  // Calculated inside the page, so that midnight is that of the browser's time zone and not of the
  // test runner's. Months count from zero, so 1 is February.
  const fechanac = await page.evaluate(() => new Date(1991, 1, 28).getTime());
  // Two saves were sent, and the last must still hold the name and birthday from the first. The
  // identification goes out without the dashes that its field shows.
  expect((await shop.sent('ModificarUsuario')).at(-1)).toMatchObject({
    nombre: 'INÉS',
    primerapellido: 'SOLÍS',
    identificacion: '112340567',
    fechanac,
    pais: 'PA',
  });
});

test('in a field with capitals, an emoji is erased or cut off as a whole, and undo takes back one key', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await openProfile(page, 'Editar mi perfil');
  const name = page.getByLabel('Nombre');
  await expect(name).toHaveValue('MARIANA');
  await name.press('End');
  await page.keyboard.type('x');
  await page.keyboard.press('ControlOrMeta+Z');
  await expect(name).toHaveValue('MARIANA');
  for (const emoji of ['😀', '👍🏽', '🇨🇷', '👩‍👩‍👧']) {
    await name.fill('ana');
    // The caret now stands between N and A. The emoji goes in there, one Backspace must remove all
    // of its code points, and the "i" then gives ANIA. A leftover part would stay visible in the
    // value.
    await page.keyboard.press('ArrowLeft');
    await page.keyboard.insertText(emoji);
    await page.keyboard.press('Backspace');
    await page.keyboard.type('i');
    await expect(name).toHaveValue('ANIA');
  }
  await name.fill('ñ'.repeat(47));
  // An emoji takes two UTF-16 units, so the first brings the length from 47 to 49 and the second
  // would make it 51. The saved name ends after the first, without half of the second.
  await page.keyboard.insertText('😀😀');
  await save(page);
  expect((await shop.sent('ModificarUsuario')).at(-1)).toMatchObject({ nombre: `${'Ñ'.repeat(47)}😀` });
});

test.describe('in Madrid', () => {
  test.use({ timezoneId: 'Europe/Madrid' });

  test('a chosen birthday is the same day in Costa Rica', async ({ page, shop }) => {
    await shop.signIn();
    await openProfile(page, 'Editar mi perfil');
    await press(page, 'CUMPLEAÑOS 17 ABR 1991');
    await modal(page).getByLabel('Día').selectOption({ label: '18' });
    await press(modal(page), 'OK');
    await save(page);
    // Midnight in Madrid on 18 April 1991 was 22:00 UTC on the 17th, so sending the local midnight
    // would give the wrong day in both zones below.
    const birthday = new Date(Number((await shop.sent('ModificarUsuario')).at(-1)?.['fechanac']));
    for (const timeZone of ['America/Costa_Rica', 'UTC'])
      expect(birthday.toLocaleDateString('es', { timeZone })).toBe('18/4/1991');

    await press(page, 'Editar mi perfil');
    await expect(button(front(page), 'CUMPLEAÑOS 18 ABR 1991')).toBeVisible();
  });
});

test('a phone number may be entered with its country code, and a foreign one is refused, not cut to a local one', async ({
  page,
  context,
  shop,
}) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await shop.signIn();
  await openProfile(page, 'Editar mi perfil');
  const phone = page.getByLabel('Teléfono');
  // Waits for the stored number, which could otherwise arrive later and overwrite what the test
  // enters.
  await expect(phone).not.toHaveValue('');

  // The ways differ in what the field sees: one character after another, the whole text at once,
  // or a paste from the clipboard, for which the permissions above are granted.
  const ways = {
    typed: (text: string) => phone.pressSequentially(text),
    filled: (text: string) => phone.fill(text),
    pasted: async (text: string) => {
      await page.evaluate((text) => navigator.clipboard.writeText(text), text);
      await phone.press('ControlOrMeta+V');
    },
  };
  for (const [way, enter] of Object.entries(ways)) {
    for (const text of ['+506 8888 7777', '00506 8888-7777', '50688887777', '88887777']) {
      await phone.clear();
      await enter(text);
      // The prefixes +506, 00506 and 506 are dropped and the eight digits grouped in fours. The
      // message names the way and the text, as twelve combinations share this line.
      await expect(phone, `${way}: ${text}`).toHaveValue('8888-7777');
    }
  }
  // A ninth digit is ignored once the number is complete.
  await phone.pressSequentially('9');
  await expect(phone).toHaveValue('8888-7777');

  await phone.clear();
  await ways.pasted('+1 305 555 1234');
  await press(front(page), 'Guardar');
  await expect(page.getByText('Ingrese un número de teléfono correcto')).toBeVisible();
  // Cut to eight digits, the foreign number would look like a local one, so the proof is that
  // nothing at all was sent.
  expect(await shop.sent('ModificarUsuario')).toEqual([]);
});

test('a photo is scaled down, saved, and shows in the profile and the menu', async ({ page, shop }) => {
  await shop.signIn();
  await openProfile(page, 'Cambiar mi foto de perfil');
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Galería de Fotos');
  const photo =
    '<svg xmlns="http://www.w3.org/2000/svg" width="2400" height="1200"><circle cx="1200" cy="600" r="500"/></svg>';
  await (
    await chooser
  ).setFiles({ name: 'photo.svg', mimeType: 'image/svg+xml', buffer: Buffer.from(photo) });
  // The drawing of 2400 by 1200 shrinks to a quarter, 600 by 300, so its proportions are kept.
  await expect(page.getByAltText('Foto de perfil')).toHaveJSProperty('naturalWidth', 600);
  await expect(page.getByAltText('Foto de perfil')).toHaveJSProperty('naturalHeight', 300);
  await save(page);

  const picture = String((await shop.sent('ModificaImagen'))[0]?.['imagen']);
  expect(picture).toMatch(/^data:image\/jpeg;base64,/);
  for (const place of ['page-profile', 'ion-menu'])
    await expect(page.locator(`${place} .customer img`)).toHaveAttribute('src', picture);
});

test("a photo from an Android's album is cropped", async ({ page, shop }) => {
  await page.addInitScript(installPhone, {
    App: {},
    Camera: {
      getPhoto: { path: 'file:///cache/image%3A7.jpeg', webPath: '/whole.jpeg' },
      editURIPhoto: { webPath: '/assets/images/profile/profile.png' },
    },
  });
  await shop.signIn();
  await openProfile(page, 'Cambiar mi foto de perfil');
  // Capacitor recognises Android by this global. It has to exist before the press that opens the
  // album.
  await page.evaluate('androidBridge = {}');
  await press(page, 'Galería de Fotos');
  await expect(page.getByAltText('Foto de perfil')).toHaveAttribute('src', /^data:image\/jpeg;base64,/);
  expect(await page.evaluate(() => window.phone?.calls.at(-1)?.options)).toEqual({
    uri: '/cache/image:7.jpeg',
  });
});

test('an address is added as the default and another removed; the wards load for their picker', async ({
  page,
  shop,
}) => {
  const files: string[] = [];
  // Collects addresses from before the first page on, so that an early download of the wards could
  // not go unnoticed.
  page.on('request', (request) => files.push(request.url()));
  await shop.signIn();
  await openProfile(page, 'Direcciones de envío');
  const cards = page.locator('page-address-book').getByRole('article');
  await expect(cards.first()).toContainText('CARMEN, SAN JOSE, SAN JOSE');
  expect(files.filter((file) => file.includes('wards'))).toEqual([]);
  // The buttons are drawn above the text, but a screen reader reads the text first.
  await expect(cards.first()).toMatchAriaSnapshot(`
    - article:
      - strong: /Aranjuez/
      - paragraph: Predeterminada
      - button "Editar"
      - button "Eliminar"
  `);

  await press(page, 'Agregar');
  await enterAddress(page);
  // A list of one pattern demands exactly one matching card, so the old default must have lost its
  // mark to the new address.
  await expect(cards.filter({ hasText: 'Predeterminada' })).toHaveText([
    /AMON CASA AZUL.*TELEFONO: 7000-1111/,
  ]);
  await press(cards.filter({ hasText: 'Oficina' }), 'Eliminar');
  await press(page, 'Aceptar');
  await expect(cards).toHaveText([/Aranjuez/, /AMON/]);

  await press(cards.first(), 'Editar');
  await expect(front(page).getByRole('button', { name: 'Barrio ARANJUEZ' })).toBeVisible();
});

test('the cart asks for a first address, which is added above its modal', async ({ page, shop }) => {
  await shop.signIn('rapida@quobi.test', 'Rapida12');
  const addresses = '**/ConsultaDireccionEnvio?*';
  await page.route(addresses, (route) => route.fulfill({ json: [{ id_direccion: '' }] }));
  await page.goto('/');
  await tap(page.locator('app-product-tile img').first());
  await tap(front(page).getByRole('button', { name: 'Agregar al carrito' }));
  // Leaving the page sooner could cut off the request, and the cart would be empty.
  await expect.poll(() => shop.requests('AgregaDetOC')).toHaveLength(1);
  await page.goto('/');
  await press(front(page), 'Carrito');
  await press(front(page), /Comprar/i);
  await expect(modal(page)).toContainText('No tienes direcciones de envío.');
  // From here on the shop answers for itself, so the list can show the address about to be added.
  await page.unroute(addresses);
  await press(modal(page), 'Agregar');
  await enterAddress(page);
  await press(modal(page), /AMON CASA AZUL/);
  await press(modal(page), 'Aceptar');
  await expect(page.locator('page-address-book-selection')).toHaveCount(0);
});

test('interests are saved and marked on the next visit', async ({ page, shop }) => {
  await shop.signIn();
  await page.goto('/');
  const marked = front(page).getByRole('button', { pressed: true });
  const open = async () => {
    await press(front(page), 'Menú');
    await press(page, 'Mis Intereses');
  };
  await open();
  await expect(marked).toHaveCount(3);
  // Interests are told from other unpressed buttons by their picture.
  await tap(
    front(page)
      .getByRole('button', { pressed: false })
      .filter({ has: page.locator('img') })
      .first(),
  );
  await press(page, 'Guardar');
  await expect(page.getByText('Preferencias actualizadas')).toBeVisible();
  await pressBack(page);
  await open();
  await expect(marked).toHaveCount(4);
});
