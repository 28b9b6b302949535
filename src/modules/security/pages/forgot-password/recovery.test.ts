import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ChangePasswordPage } from '@/modules/security/pages/change-password/change-password';
import { ForgotPasswordQuestionPage } from '@/modules/security/pages/forgot-password-question/forgot-password-question';
import { openScreen, setUpApp } from '@/testing/app';
import { ForgotPasswordPage } from './forgot-password';

const account = { correo: 'ana@correo.test', id_usuario: 5, token: 99, login_RS: 'N' };
const user = { email: 'ana@correo.test', userId: 5, token: 99, accessMethod: 'email' };
const question = { questionId: 2, answer: 'Poás', question: { id: 2, description: '¿Dónde?' } };
const NO_QUESTION = 'No cuentas con una pregunta de seguridad definida';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

async function begin() {
  const app = setUpApp();
  app.shop
    .on('ExisteCorreo', [account])
    .on('TraePreguntasSeguridadUsuario', [{ id_pregunta: '2', respuesta: 'Poás' }])
    .on('TraePreguntasSeguridad', [{ id_pregunta: 1 }, { id_pregunta: 2, descripcion: '¿Dónde?' }]);
  return {
    ...app,
    screen: await openScreen(ForgotPasswordPage, { defaultEmail: ' An a@Correo.test ', inApp: true }),
  };
}

it("asks the account's question, with the token of the e-mail's check", async () => {
  const { shop, navigation, screen } = await begin();
  await screen.press('Aceptar');
  expect(shop.sent('TraePreguntasSeguridadUsuario')).toMatchObject([{ id_usuario: '5', token: '99' }]);
  expect(navigation.push.mock.calls).toEqual([
    ['ForgotPasswordQuestionPage', { user, question, inApp: true }],
  ]);
});

it.each<[string, object, string]>([
  ['ExisteCorreo', [], 'No existe una cuenta con el correo especificado'],
  ['ExisteCorreo', [{ ...account, login_RS: 'S' }], 'Su registro fue creado a través de una red social'],
  ['ExisteCorreo', new Error('failed'), '¿Tienes conexión de internet?'],
  ['TraePreguntasSeguridadUsuario', [], NO_QUESTION],
  ['TraePreguntasSeguridadUsuario', new Error('failed'), '¿Tienes conexión de internet?'],
  ['TraePreguntasSeguridad', [{ id_pregunta: 1 }], NO_QUESTION],
])('stops when %s answers %j', async (resource, reply, toast) => {
  const { shop, dialogs, navigation, screen } = await begin();
  shop.on(resource, reply);
  await screen.press('Aceptar');
  expect(dialogs).toMatchObject({ toasts: [expect.stringContaining(toast)], indicators: 0 });
  expect(navigation.push).not.toHaveBeenCalled();
});

it('closes once the e-mail is on its way, and not before', async () => {
  const { shop, dialogs, navigation, screen } = await begin();
  shop.on('EnviaCorreoRC', new Error('failed'), [{}]);
  screen.field('Enviar al correo electrónico').click();
  await screen.press('Aceptar');
  await screen.press('Aceptar');
  expect(dialogs.toasts).toEqual([
    '¿Tienes conexión de internet?',
    expect.stringContaining('En unos momentos'),
  ]);
  expect(navigation.pop).toHaveBeenCalledOnce();
});

it.each([
  ['POÁS', 'Poás', true],
  ['poas', 'Poás', false],
  ['Poás ', ' Poás', true],
  ['Po ás', 'Poás', false],
  ['null', null, false],
])('the answer "%s" to %j passes: %s', async (typed, answer, passes) => {
  const { dialogs, navigation } = setUpApp();
  const screen = await openScreen(ForgotPasswordQuestionPage, { user, question: { ...question, answer } });
  await screen.fill({ Respuesta: typed });
  await screen.press('Validar');
  expect(dialogs).toMatchObject({ toasts: [], indicators: 1 });
  await vi.advanceTimersByTimeAsync(1000);
  expect(navigation.push.mock.calls).toEqual(passes ? [['ChangePasswordPage', { user, inApp: false }]] : []);
  expect(dialogs.toasts).toEqual(passes ? [] : ['La respuesta ingresada no es correcta']);
});

it('changes the password only when both fields agree, the customer confirms and the shop answers', async () => {
  const { shop, dialogs, navigation } = setUpApp();
  shop.on('CambiarPassword', null, [{ estado: 0 }]);
  const screen = await openScreen(ChangePasswordPage, { user });
  await screen.fill({ Contraseña: ' Secreta12', 'Confirmar contraseña': 'Secreta12' });
  await screen.press('Guardar');
  await screen.fill({ 'Confirmar contraseña': ' Secreta12' });
  for (const answer of ['Cancelar', 'Aceptar', 'Aceptar']) {
    dialogs.willPress(answer);
    await screen.press('Guardar');
    await vi.advanceTimersByTimeAsync(500);
  }

  const change = { correo: 'ana@correo.test', password: '2f8eede15f5ebf163aade1b28c615fe5' };
  expect(shop.sent('CambiarPassword')).toEqual([change, change]);
  expect(dialogs.toasts).toEqual([
    'Las contraseñas no coinciden',
    'No pudimos guardar la informacion',
    'Datos guardados',
  ]);
  expect(navigation.popToRoot).toHaveBeenCalledOnce();
});
