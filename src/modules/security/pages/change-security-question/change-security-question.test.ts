import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { SecurityQuestionsPage } from '@/modules/security/pages/security-questions/security-questions';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { openScreen, setUpApp, signIn } from '@/testing/app';
import { ChangeSecurityQuestionPage } from './change-security-question';

const stored = [{ id_pregunta: '1', respuesta: 'Canela' }];
const failed = new Error('failed');

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

async function open(...reads: object[]) {
  const app = setUpApp();
  signIn();
  app.shop
    .on('TraePreguntasSeguridad', [{ id_pregunta: 1, descripcion: '¿Mascota?' }, { id_pregunta: 2 }])
    .on('TraePreguntasSeguridadUsuario', ...reads);
  for (const write of ['Agregar', 'Actualizar', 'Eliminar']) app.shop.on(`${write}PregSeguridad`, [{}]);
  const screen = await openScreen(ChangeSecurityQuestionPage, { inApp: true });
  return {
    ...app,
    screen,
    async choose(id: number, answer?: string) {
      await screen.leave();
      TestBed.inject(SessionManagerService).set('selectedQuestion', { id, description: '' });
      await screen.enter();
      if (answer !== undefined) await screen.fill({ 'Respuesta secreta': answer });
    },
    async save() {
      await screen.press('Guardar');
      await vi.advanceTimersByTimeAsync(1000);
    },
    writes: () =>
      app.shop.requests
        .filter(({ resource }) => resource.endsWith('PregSeguridad'))
        .map(({ resource, fields }) =>
          [resource.replace('PregSeguridad', ''), fields['id_pregunta'], fields['respuesta']].join(),
        ),
  };
}

it.each([
  [[], 2, ['Agregar,2, Poás & más']],
  [stored, 1, ['Actualizar,1, Poás & más']],
  [stored, 2, ['Eliminar,1,Canela', 'Agregar,2, Poás & más']],
])('with %j stored, question %i is saved by %j', async (read, id, expected) => {
  const { choose, save, writes, navigation } = await open(read);
  await choose(id, ' Poás & más');
  await save();
  expect(writes()).toEqual(expected);
  expect(navigation.popToRoot.mock.calls).toEqual([[{ keepHomeTab: false }]]);
});

it('shows the stored question, and saves neither a blank answer nor a question that the catalogue lacks', async () => {
  const { screen, save, writes, dialogs } = await open(stored, [{ id_pregunta: 9, respuesta: 'x' }]);
  expect(screen.texts('.list-row')).toEqual(['¿Mascota?']);
  expect(screen.field('Respuesta secreta')).toMatchObject({ value: 'Canela', type: 'password' });
  await screen.fill({ 'Respuesta secreta': ' ' });
  await save();
  await screen.leave();
  await screen.enter();
  await save();
  expect(dialogs.toasts).toEqual(Array(2).fill('Por favor ingrese los datos solicitados'));
  expect(writes()).toEqual([]);
});

it('does not give the stored answer to another question, and keeps a typed one', async () => {
  const { screen, choose, save, writes } = await open(stored);
  await choose(1);
  expect(screen.field('Respuesta secreta').value).toBe('Canela');
  await choose(2);
  await save();
  expect(writes()).toEqual([]);
  await screen.fill({ 'Respuesta secreta': 'Poás' });
  await choose(1);
  await save();
  expect(writes()).toEqual(['Actualizar,1,Poás']);
});

it('only adds, once the old question is gone', async () => {
  const { shop, dialogs, choose, save, writes } = await open(stored);
  shop.on('AgregarPregSeguridad', [], [{}]);
  await choose(2, 'a');
  await save();
  await save();
  expect(writes()).toEqual(['Eliminar,1,Canela', 'Agregar,2,a', 'Agregar,2,a']);
  expect(dialogs.toasts).toEqual(['No pudimos guardar la informacion', 'Datos guardados']);
});

it('looks again after a change whose response was lost', async () => {
  const { shop, choose, save, writes } = await open([], [{ id_pregunta: 2, respuesta: 'a' }]);
  shop.on('AgregarPregSeguridad', failed);
  await choose(2, 'a');
  await save();
  await save();
  expect(writes()).toEqual(['Agregar,2,a', 'Actualizar,2,a']);
});

it('writes nothing before it knows what the shop holds', async () => {
  const { choose, save, writes } = await open(failed, failed, stored);
  await choose(2, 'a');
  await save();
  expect(writes()).toEqual([]);
  await save();
  expect(writes()).toEqual(['Eliminar,1,Canela', 'Agregar,2,a']);
});

it('offers to read an empty catalogue again', async () => {
  const { shop } = await open();
  TestBed.inject(SessionManagerService).set('securityQuestions', []);
  const screen = await openScreen(SecurityQuestionsPage);
  expect(screen.texts('.list-row')).toEqual([]);
  expect(shop.sent('TraePreguntasSeguridad')).toHaveLength(1);
  await screen.press('Presiona para reintentar.');
  expect(screen.texts('.list-row')).toEqual(['¿Mascota?', '']);
});
