/*
 * Fills in the forms for sign-in, registration, the security question and an address by their
 * visible labels. signIn and signUp write through fill, which works in the screen in front, so
 * that screen must have arrived first. Only enterAddress waits until its form has closed; after
 * the others, the test has to check the outcome.
 */
import type { Page } from '@playwright/test';
import { front, press, tap } from './app';
import { expect } from './shop';

// The forms that a customer fills in about themselves.

export async function fill(page: Page, entries: Record<string, string>) {
  // Exact labels matter: 'Contraseña' would otherwise match 'Confirmar contraseña' too.
  for (const [label, text] of Object.entries(entries))
    await front(page).getByLabel(label, { exact: true }).fill(text);
}

export async function signIn(page: Page, email: string, password: string) {
  await fill(page, { 'Correo electrónico': email, Contraseña: password });
  // The password is filled last and has the focus, so Enter sends the form from there.
  await page.keyboard.press('Enter');
}

export async function signUp(page: Page, confirmation: string) {
  await fill(page, { 'Nombre *': 'Inés', '1er. Apellido *': 'Ureña' });
  // Typed key by key, as the field adds dashes: 112340567 becomes 1-1234-0567.
  await front(page).getByLabel('Identificación').pressSequentially('112340567');
  await expect(front(page).getByLabel('Identificación')).toHaveValue('1-1234-0567');
  await fill(page, {
    'Correo electrónico *': 'Ines@correo.test',
    'Contraseña *': 'Secreta12',
    [confirmation]: 'Secreta12',
  });
  await press(front(page), 'Registrarme');
}

export async function chooseQuestion(page: Page) {
  await press(front(page), 'Seleccione una pregunta de seguridad');
  await press(front(page), '¿En qué cantón nació su madre?');
  await front(page)
    .getByLabel(/^Respuesta/)
    .fill('Poás');
  await press(front(page), 'Guardar');
}

export async function enterAddress(page: Page) {
  const editor = page.locator('page-edit-address');
  const finder = page.locator('page-address-finder');
  for (const [level, name] of Object.entries({
    Provincia: 'SAN JOSE',
    Cantón: 'SAN JOSE',
    Distrito: 'CARMEN',
    Barrio: 'AMON',
  })) {
    await press(editor, new RegExp(`^${level}`));
    // Searches by three small letters, 'car' for 'CARMEN'; the full name is then tapped.
    await finder.getByRole('searchbox').fill(name.slice(0, 3).toLowerCase());
    await press(finder, name);
    // The finder must have closed before the next level is pressed in the editor.
    await expect(finder).toHaveCount(0);
  }
  await editor.getByLabel('Dirección', { exact: true }).fill('casa azul');
  await editor.getByLabel('Teléfono').pressSequentially('70001111');
  await tap(editor.getByRole('switch'));
  await press(editor, 'Guardar');
  await expect(editor).toHaveCount(0);
}
