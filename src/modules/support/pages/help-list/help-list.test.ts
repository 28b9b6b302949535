import { expect, it } from 'vitest';
import { openScreen, setUpApp, signIn } from '@/testing/app';
import { HelpListPage } from './help-list';

it('requests an answer until it has one, and none that came with the list', async () => {
  const { shop, dialogs, navigation } = setUpApp();
  shop
    .on('ConsultaPregFrec', [{ id_pregunta: 1, pregunta: 'Uno' }, { pregunta: 'Dos', informacion: 'B' }, {}])
    .on('ConsultaInfPregFrec', new Error('down'), [{ informacion: '' }], [{ informacion: 'A' }]);
  signIn();
  const screen = await openScreen(HelpListPage, { kind: 'faqs' });
  expect(screen.texts('.list-row')).toEqual(['Uno', 'Dos', '']);

  for (const question of ['Uno', 'Uno', 'Uno', 'Uno', 'Dos']) await screen.press(question);
  expect(shop.addresses.slice(1)).toEqual(
    Array(3).fill('ConsultaInfPregFrec?id_usuario=5&token=77&id_pregunta=1&pagina=&registros='),
  );
  expect(navigation.push.mock.calls).toEqual(
    ['', 'A', 'A', 'B'].map((information) => ['InformationPage', { information }]),
  );
  expect([dialogs.toasts.length, dialogs.indicators]).toEqual([1, 0]);
});
