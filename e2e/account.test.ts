/*
 * Takes guests and customers through registration, sign-in and password recovery, and checks on
 * which screen they end up. The tests that return to a product share one path: beAskedOnAProduct
 * opens it and gives its name, a form or an account choice follows, and expectBackOn looks for
 * that name and then goes back to the home. expectCustomer comes after that, as it needs the home
 * alone on the stack and leaves the side menu open.
 */
import type { Page } from '@playwright/test';
import { chooseQuestion, fill, signIn, signUp } from './account';
import { button, front, home, openAddress, pressBack, stack, tap } from './app';
import { expect, test } from './shop';

/**
 * Starts at the home and only then changes the address, so that the home lies under the screen and
 * there is something to go back to.
 */
async function open(page: Page, segment: string) {
  await page.goto('/');
  await openAddress(page, segment);
}

/**
 * The text match is case-sensitive, so the name is given in the capitals that the menu holds:
 * signUp types Inés, and INÉS is looked for.
 */
async function expectCustomer(page: Page, name: string) {
  await expect(home(page)).toBeVisible();
  await expect(stack(page)).toHaveCount(1);
  await tap(button(front(page), 'Menú'));
  await expect(page.locator('ion-menu')).toContainText(name);
}

/** Opens a product as a guest and accepts the invitation to sign in. Resolves to the product's name. */
async function beAskedOnAProduct(page: Page) {
  await page.goto('/');
  // The home ignores the taps of its first moments.
  await page.locator('app-product-tile').first().waitFor();
  await expect(page.locator('.settling')).toHaveCount(0);
  await tap(page.locator('app-product-tile button').first());
  await tap(button(front(page), 'Guardar para luego'));
  const name = await page.locator('page-product-detail h1').first().innerText();
  await tap(page.getByRole('button', { name: 'Ingresa aquí' }));
  await expect(button(front(page), 'Registrarme')).toBeVisible();
  return name;
}

async function expectBackOn(page: Page, product: string) {
  await expect(page.locator('page-signup')).toHaveCount(0);
  await expect(front(page).getByRole('heading', { name: product })).toBeVisible();
  // A hidden home means that the product covers it. The back button then leaves the product, as
  // expectCustomer needs.
  await expect(home(page)).toBeHidden();
  await pressBack(page);
}

test('a guest who is asked to sign in on a product registers, and is back on it', async ({ page }) => {
  const product = await beAskedOnAProduct(page);
  await signUp(page, 'Confirmar *');
  await expectBackOn(page, product);
  await expectCustomer(page, 'INÉS');
});

test('a guest with an account who registers from a product is led to the sign-in, and back to the product', async ({
  page,
}) => {
  const product = await beAskedOnAProduct(page);
  // The first name is left out, so the first Enter brings the message and the empty field in full
  // view. The second one sends an address that already has an account.
  await fill(page, {
    '1er. Apellido *': 'Solís',
    'Correo electrónico *': 'cliente@quobi.test',
    'Contraseña *': 'Otra1234',
    'Confirmar *': 'Otra1234',
  });
  await page.keyboard.press('Enter');
  await expect(page.getByText('Por favor ingrese los datos solicitados')).toBeVisible();
  await expect(front(page).getByLabel('Nombre *')).toBeInViewport({ ratio: 1 });
  await fill(page, { 'Nombre *': 'Mariana' });
  await page.keyboard.press('Enter');
  const link = button(front(page), '¿Ya tienes una cuenta? INGRESA AQUÍ');
  await expect(link).toBeInViewport({ ratio: 1 });
  await tap(link);
  await expect(page.locator('page-login')).toBeVisible();
  await signIn(page, 'cliente@quobi.test', 'Cliente1');
  await expectBackOn(page, product);
  await expectCustomer(page, 'MARIANA');
});

test('a guest whose Google account is new to the shop signs in from a product, and is back on it', async ({
  page,
}) => {
  const product = await beAskedOnAProduct(page);
  await tap(button(front(page), 'Google'));
  await tap(page.getByRole('button', { name: 'Valeria Quesada' }));
  await expectBackOn(page, product);
  await expectCustomer(page, 'VALERIA');
});

test('a customer signs in from the side menu, after a wrong password', async ({ page }) => {
  await page.goto('/');
  await tap(button(front(page), 'Menú'));
  await tap(page.getByRole('button', { name: 'Entrar con mi cuenta' }));
  await expect(home(page)).toBeHidden();
  await signIn(page, 'Cliente@quobi.test', 'Otra1234');
  await expect(page.getByText('Tu usuario o contraseña no son válidos.')).toBeVisible();
  await signIn(page, 'cliente@quobi.test', 'Cliente1');
  await expectCustomer(page, 'MARIANA');
});

test('a guest who gives up signing in on a product is not taken back there by a later sign-in', async ({
  page,
}) => {
  await beAskedOnAProduct(page);
  await pressBack(page);
  // The form must have gone before the second press, which is meant for the product beneath.
  await expect(page.locator('page-signup')).toHaveCount(0);
  await pressBack(page);
  await expect(stack(page)).toHaveCount(1);
  await tap(button(front(page), 'Menú'));
  await tap(page.getByRole('button', { name: 'Entrar con mi cuenta' }));
  await expect(home(page)).toBeHidden();
  await signIn(page, 'cliente@quobi.test', 'Cliente1');
  await expectCustomer(page, 'MARIANA');
});

test('a new customer reads the terms, registers, and has to choose a security question', async ({ page }) => {
  await open(page, 'login');
  await tap(button(front(page), /REGÍSTRATE AQUÍ/));
  await tap(page.locator('page-signup').getByRole('button', { name: 'Términos & Condiciones' }));
  await expect(page.getByRole('heading', { name: 'Términos y condiciones de uso' })).toBeVisible();
  await tap(button(front(page), 'Atrás'));
  // front takes the last screen that is not hidden, so signUp could look for its fields in the
  // terms if they had not left yet.
  await expect(page.locator('page-information')).toHaveCount(0);

  await signUp(page, 'Confirmar Contraseña *');
  await expect(button(front(page), 'Seleccione una pregunta de seguridad')).toBeVisible();
  await expect(button(front(page), 'Cerrar')).toHaveCount(0);
  await chooseQuestion(page);
  await expectCustomer(page, 'INÉS');
});

test('a password is recovered by its question, and no secret stays on the phone', async ({ page }) => {
  const printed: string[] = [];
  // Attached before the first page opens, so that messages from the start of the app are collected
  // too.
  page.on('console', (message) => printed.push(message.text()));
  await open(page, 'login-inapp');
  await fill(page, { 'Correo electrónico': 'cliente@quobi.test' });
  await tap(button(front(page), '¿Olvidaste tu contraseña?'));
  await tap(button(front(page), 'Aceptar'));
  await expect(page.getByText('¿Cómo se llamaba su primera mascota?')).toBeVisible();
  await fill(page, { Respuesta: 'CANELA' });
  await tap(button(front(page), 'Validar'));
  await expect(button(front(page), 'Guardar')).toBeVisible();
  await fill(page, { Contraseña: 'Nueva2027', 'Confirmar contraseña': 'Nueva2027' });
  await tap(button(front(page), 'Guardar'));
  await tap(page.locator('ion-alert').getByRole('button', { name: 'Aceptar' }));
  await expect(stack(page)).toHaveCount(1);

  await page.evaluate(() => (location.hash = '#/login-front'));
  await expect(home(page)).toBeHidden();
  await signIn(page, 'cliente@quobi.test', 'Nueva2027');
  await expectCustomer(page, 'MARIANA');

  // Covers cookies, local storage and IndexedDB.
  const stored = JSON.stringify(await page.context().storageState({ indexedDB: true }));
  // Proves that the snapshot has content; an empty one would pass the next check for no reason.
  expect(stored).toContain('$principal');
  // Storage and console are searched as one text, for two spellings of the answer, the new
  // password and, among others, a run of exactly 32 lowercase hex digits that stands alone as a
  // word.
  expect(stored + printed.join()).not.toMatch(/Canela|CANELA|Nueva2027|900001001|\b[0-9a-f]{32}\b/);
});

test("after a sign-out the phone's back button does nothing, until another screen is in front", async ({
  page,
}) => {
  await open(page, 'login-front');
  await tap(button(front(page), '¿Olvidaste tu contraseña?'));
  await expect(page.locator('page-login')).toBeHidden();
  await pressBack(page);
  await expect(page.locator('page-forgot-password')).toHaveCount(0);

  await pressBack(page);
  await tap(button(front(page), '¿Olvidaste tu contraseña?'));
  // Home, sign-in and recovery. Had the second back press closed the sign-in screen, its button
  // could not have been tapped and there would not be three screens.
  await expect(stack(page)).toHaveCount(3);
  await expect(page.locator('page-login')).toBeHidden();
  await pressBack(page);
  await expect(page.locator('page-forgot-password')).toHaveCount(0);
  // The button on the screen still works where the phone's own did nothing.
  await tap(button(front(page), 'Atrás'));
  await expect(home(page)).toBeVisible();
});
