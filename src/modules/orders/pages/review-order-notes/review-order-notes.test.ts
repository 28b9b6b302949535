/*
 * Checks how a review is saved: one request for repeated presses, a delayed close, and no
 * duplicate when a response was lost. Fake timers hold the clock still, so the sent time can be
 * compared exactly and the half second before closing passes only when a test advances it.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { openScreen, setUpApp, signIn, TestApp } from '@/testing/app';
import { ReviewOrderNotesPage } from './review-order-notes';

const open = () => openScreen(ReviewOrderNotesPage, { item: { productCode: 'A1' } });

let app: TestApp;

beforeEach(() => {
  vi.useFakeTimers();
  app = setUpApp();
  signIn({ name: 'Ana' });
  app.shop.on('AgregaRecomendacion', null);
});
// Without this the fake clock would stay on for whatever runs next in the same worker.
afterEach(() => vi.useRealTimers());

it('sends one review for two presses, and closes half a second later', async () => {
  const screen = await open();
  await screen.fill({ Revisión: ' Bueno &\nbarato' });
  // The second choice of stars replaces the first, also downwards: 4 and then 2 leaves 2. The
  // second press on Guardar must not send anything.
  for (const label of ['4 de 5', '2 de 5', 'Guardar', 'Guardar']) await screen.press(label);

  expect(screen.texts('.full')).toHaveLength(2);
  expect(app.shop.sent('AgregaRecomendacion')).toMatchObject([
    {
      id_usuario: '5',
      articulo: 'A1',
      fecha: String(Date.now()),
      estrellas: '2',
      detalle: ' Bueno &\nbarato',
    },
  ]);
  expect(app.navigation.pop).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(500);
  expect(app.navigation.pop).toHaveBeenCalledOnce();
});

it('sends an empty review as it is, and closes no other screen once it has been left', async () => {
  const screen = await open();
  await screen.press('Guardar');
  // Leaving comes before the half second is over. A pop after that would close the screen that has
  // taken its place.
  await screen.leave();
  await vi.advanceTimersByTimeAsync(500);

  // No stars are held as 0 but sent as an empty value, so the shop does not get a rating of 0.
  expect(app.shop.sent('AgregaRecomendacion')).toMatchObject([{ estrellas: '', detalle: '' }]);
  expect(app.navigation.pop).not.toHaveBeenCalled();
});

it('stays open after a failure, and closes once the shop has answered, with or without a body', async () => {
  // The second press first asks for the stored reviews. The list is empty, so the review is sent
  // again, and a null body counts as success.
  app.shop.on('AgregaRecomendacion', new Error('failed'), null).on('ConsultaRecomendacion', []);
  const screen = await open();
  await screen.press('Guardar');
  await vi.advanceTimersByTimeAsync(500);
  expect(app.dialogs).toMatchObject({ toasts: ['No pudimos guardar la informacion'], indicators: 0 });
  expect(app.navigation.pop).not.toHaveBeenCalled();

  await screen.press('Guardar');
  await vi.advanceTimersByTimeAsync(500);
  // Still the toast of the first failure; the successful save adds none.
  expect(app.dialogs.toasts).toHaveLength(1);
  expect(app.navigation.pop).toHaveBeenCalledOnce();
});

it.each([
  ['is not sent again when the shop has it', {}, '', 1],
  ['is sent again when the shop has only an old one', { fecha: 0 }, '', 2],
  ['is sent again when the shop has only that of somebody else', { nombre: 'Luis' }, '', 2],
  ['is sent again when the customer has changed it since', {}, ' y bonito', 2],
])('after a lost response, a review %s', async (_, stored, addition, sent) => {
  app.shop.on('AgregaRecomendacion', new Error('lost'), null);
  const screen = await open();
  await screen.press('5 de 5');
  await screen.fill({ Revisión: 'Bueno ' });
  await screen.press('Guardar');
  // Differs from what was sent in ways that must not matter: 'Bueno' for 'Bueno ' and 'ANA' for
  // 'Ana'. Each case then overrides one field; a time of 0 lies far more than a day back.
  const review = { fecha: Date.now(), estrellas: '5', detalle: 'Bueno', nombre: 'ANA', ...stored };
  // The second row is blank, and must neither match nor break the comparison.
  app.shop.on('ConsultaRecomendacion', [review, { articulo: null }]);
  await screen.fill({ Revisión: `Bueno${addition}` });
  await screen.press('Guardar');
  await vi.advanceTimersByTimeAsync(500);
  // One request means that the stored review was recognised; two mean that it was sent again. The
  // screen closes in both cases.
  expect(app.shop.sent('AgregaRecomendacion')).toHaveLength(sent);
  expect(app.navigation.pop).toHaveBeenCalledOnce();
});
