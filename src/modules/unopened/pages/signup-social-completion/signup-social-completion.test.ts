/*
 * Takes the sign-up page from a refused registration to an accepted one, with the same form filled
 * in once.
 */
import { expect, it } from 'vitest';
import { openScreen, setUpApp } from '@/testing/app';
import { SignupSocialCompletionPage } from './signup-social-completion';

/** Of " Secreta12". */
const DIGEST = '2f8eede15f5ebf163aade1b28c615fe5';

it("completes a social network's record with a password", async () => {
  const { shop, dialogs, navigation } = setUpApp();
  // The first press is answered without a row and ends in the toast; the second gets a row with an
  // id and succeeds.
  shop.on('Registro', [], [{ id_usuario: 5 }]);
  const user = {
    name: 'Ana',
    firstSurname: 'Mora',
    email: 'Ana@correo.test',
    accessMethod: 'google',
    phone: '1',
  };
  const screen = await openScreen(SignupSocialCompletionPage, { user });
  await screen.fill({ Contraseña: ' Secreta12' });
  await screen.press('Crear mi cuenta');
  await screen.press('Crear mi cuenta');

  expect(dialogs.toasts).toEqual(['No se puede crear la cuenta.']);
  // Index 1 is the second request. The digest covers the password with its leading space, and the
  // user's phone '1' gives way to an empty one.
  expect(shop.sent('Registro')[1]).toMatchObject({
    correo: user.email,
    password: DIGEST,
    metodoacceso: 'google',
    telefono: '',
  });
  expect(navigation.setRoot.mock.calls).toEqual([['SignupResultPage']]);
});
