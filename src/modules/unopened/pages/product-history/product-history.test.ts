/*
 * Follows the history screen through repeated visits, then through a failure and an empty answer.
 * The answers given to `shop.on` are served in turn, and `shop.sent` tells which pages were asked
 * for.
 */
import { expect, it } from 'vitest';
import { openScreen, setUpApp, signIn } from '@/testing/app';
import { withoutTimeAndLayout } from '@/testing/layout';
import { ProductHistoryPage } from './product-history';

const HISTORY = 'HistoricoBusqueda';
/**
 * Each letter becomes one product: 'ab' gives two rows, with the codes 'a' and 'b'.
 */
const rows = (codes: string) => [...codes].map((articulo) => ({ articulo, descripcion: articulo }));

withoutTimeAndLayout();

it('adds a page at each visit, each product once, and keeps them when a page fails', async () => {
  const { shop } = setUpApp();
  signIn();
  shop.on(HISTORY, rows('a'), rows('ab'), new Error('down'));
  const screen = await openScreen(ProductHistoryPage);
  // Opening the screen was visit 1, so this makes four visits in all.
  for (let visit = 2; visit <= 4; visit++) {
    await screen.leave();
    await screen.enter();
  }
  expect(screen.texts('app-product-tile .name')).toEqual(['a', 'b']);
  // The failed third page does not count as read, so the fourth visit asks for it again.
  expect(shop.sent(HISTORY).map(({ pagina }) => pagina)).toEqual(['1', '2', '3', '3']);
});

it('distinguishes a failure from an empty history', async () => {
  // The row without a code must not count as a product, so the retry ends in the empty state.
  setUpApp().shop.on(HISTORY, new Error('down'), [{ articulo: '' }]);
  signIn();
  const screen = await openScreen(ProductHistoryPage);
  await screen.press('Presiona para reintentar.');
  expect(screen.texts('app-list-state')).toEqual(['No hay datos para mostrar.']);
});
