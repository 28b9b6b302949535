/*
 * Fills in and submits the invitation form with four sets of input, and compares the request, the
 * message and whether the page closes.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { openScreen, setUpApp, signIn } from '@/testing/app';
import { InviteFriendPage } from './invite-friend';

const SENT = [{ id_usuario: '5', token: '77', nombre: 'Ana', correo: 'ana@b.cr' }];

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

// The first two rows fail the form's checks, so no request is expected. In the third the shop
// answers with no rows, which counts as a failure. The last one expects the address in lower case.
it.each([
  [' ', 'ana@b.cr', [{}], [], 'Por favor ingrese los datos solicitados'],
  ['Ana', 'ana@b', [{}], [], 'Por favor ingresa tu correo de manera correcta'],
  ['Ana', 'ana@b.cr', [], SENT, 'No pudimos guardar la informacion'],
  ['Ana', 'ANA@b.cr', [{}], SENT, 'Datos enviados'],
])('invites "%s" at "%s" with the response %j', async (name, email, response, requests, toast) => {
  const { shop, dialogs, navigation } = setUpApp();
  shop.on('InvitarAmigo', response);
  signIn();
  const screen = await openScreen(InviteFriendPage);
  await screen.fill({ Nombre: name, 'Correo Electrónico': email });
  await screen.press('Invitar');
  // The page closes after a delay, so the clock has to move before `pop` is counted.
  await vi.advanceTimersByTimeAsync(500);
  expect(shop.sent('InvitarAmigo')).toEqual(requests);
  expect([dialogs.toasts, dialogs.indicators]).toEqual([[toast], 0]);
  expect(navigation.pop).toHaveBeenCalledTimes(toast === 'Datos enviados' ? 1 : 0);
});
