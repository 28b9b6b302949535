import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { openScreen, setUpApp, signIn, TestApp } from '@/testing/app';
import { ReviewOrderNotesPage } from './review-order-notes';

const open = () => openScreen(ReviewOrderNotesPage, { item: { productCode: 'A1' } });

let app: TestApp;

beforeEach(() => {
  vi.useFakeTimers();
  app = setUpApp();
  signIn();
  app.shop.on('AgregaRecomendacion', null);
});
afterEach(() => vi.useRealTimers());

it('sends one review for two presses, and closes half a second later', async () => {
  const screen = await open();
  await screen.fill({ Revisión: ' Bueno &\nbarato' });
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
  await screen.leave();
  await vi.advanceTimersByTimeAsync(500);

  expect(app.shop.sent('AgregaRecomendacion')).toMatchObject([{ estrellas: '', detalle: '' }]);
  expect(app.navigation.pop).not.toHaveBeenCalled();
});

it('stays open after a failure, and closes once the shop has answered, with or without a body', async () => {
  app.shop.on('AgregaRecomendacion', new Error('failed'), null);
  const screen = await open();
  await screen.press('Guardar');
  await vi.advanceTimersByTimeAsync(500);
  expect(app.dialogs).toMatchObject({ toasts: ['No pudimos guardar la informacion'], indicators: 0 });
  expect(app.navigation.pop).not.toHaveBeenCalled();

  await screen.press('Guardar');
  await vi.advanceTimersByTimeAsync(500);
  expect(app.dialogs.toasts).toHaveLength(1);
  expect(app.navigation.pop).toHaveBeenCalledOnce();
});
