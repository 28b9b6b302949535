/*
 * Checks how many products the seasonal page shows for a season and when it requests the list of
 * seasons. Each test scripts the shop's answers, opens the page and then counts tiles, buttons or
 * requests.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { openScreen, setUpApp, TestApp } from '@/testing/app';
import { productRows, section } from '@/testing/home';
import { withoutTimeAndLayout } from '@/testing/layout';
import { HomeSeasonalPage } from './home-seasonal';

const SEASONS = 'ConsultaTemporadas';

let app: TestApp;

withoutTimeAndLayout();
beforeEach(() => {
  app = setUpApp();
});

// The counts 3, 4, 6 and 7 lie on both sides of the two limits: at least four products to show
// any, and at most six before the button appears.
it.each([
  ['no products of a season that has fewer than four', 3, 0, []],
  ['all four products of a season', 4, 4, []],
  ['all six products of a season', 6, 6, []],
  ['six of the seven products of a season, and the button "VER MÁS"', 7, 6, ['VER MÁS']],
])('shows %s', async (_, count, shown, more) => {
  // The second season has no id and must not appear, which the single heading below confirms.
  app.shop
    .on(SEASONS, [{ id_temporada: 'V-07', nombre: 'Verano' }, { id_temporada: null }])
    .on('ConsultaArtsXTemporada', productRows(count));
  const screen = await openScreen(HomeSeasonalPage, { section });
  await vi.advanceTimersByTimeAsync(500);
  expect(screen.texts('h2')).toEqual(['Verano']);
  expect(screen.texts('app-product-tile')).toHaveLength(shown);
  expect(screen.texts('.text-button')).toEqual(more);
  expect(app.shop.sent('ConsultaArtsXTemporada')).toMatchObject([{ temporada: 'V-07' }]);
});

it('loads an empty list of seasons again at the next visit, and any other when the customer leaves the tab', async () => {
  app.shop.on(SEASONS, [], [{ id_temporada: 1 }]).on('ConsultaArtsXTemporada', productRows(4));
  const screen = await openScreen(HomeSeasonalPage, { section });
  const requests = [app.shop.sent(SEASONS).length];
  for (const step of ['leave', 'enter', 'leave', 'enter'] as const) {
    await screen[step]();
    requests.push(app.shop.sent(SEASONS).length);
  }
  // The empty list is not requested on leaving but on entering (2). The filled one is requested
  // again on leaving (3), and the next visit uses that answer.
  expect(requests).toEqual([1, 1, 2, 3, 3]);
});
