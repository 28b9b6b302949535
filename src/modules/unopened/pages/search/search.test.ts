/*
 * Types terms into the search screen and follows them into the listing. The second screen is
 * opened with the very parameters that the first gave to `navigation.push`, so the data sets
 * handed over are tested as well. The shop's answers are set before a screen opens, because the
 * search fetches before it navigates.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { ProductListingPage } from '@/modules/listings/pages/product-listing/product-listing';
import { FacebookAnalytics } from '@/platform/analytics/facebook-analytics';
import { openScreen, settle, setUpApp, signIn, TestApp, TestScreen } from '@/testing/app';
import { withoutTimeAndLayout } from '@/testing/layout';
import { lateResponse } from '@/testing/shop';
import { SearchPage } from './search';

// The player of the empty state needs a canvas.
vi.mock('lottie-web/build/player/lottie_light', () => ({
  default: { loadAnimation: () => ({ destroy: vi.fn() }) },
}));

const SEARCH = 'BusquedaArts';
const SIMILAR = 'BusquedaArtsSimilares';

withoutTimeAndLayout();

async function search(screen: TestScreen<SearchPage>, text: string) {
  await screen.fill({ '': text });
  // Filling the field does not search; the Enter key does.
  screen.field('').dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  await settle();
}

/** The listing to which a search for "mesa" leads. */
async function openResults({ navigation }: TestApp) {
  await search(await openScreen(SearchPage), 'mesa');
  // The second argument of the last push holds the listing's parameters.
  return openScreen(ProductListingPage, navigation.push.mock.lastCall?.[1] as object);
}

it('opens a listing for every search, and remembers each term that found something once', async () => {
  const { shop, store, navigation } = setUpApp();
  signIn();
  shop.on(SEARCH, ({ criterio }) => (criterio === 'xyz' ? [] : [{ articulo: 'a' }]));
  const log = vi.spyOn(TestBed.inject(FacebookAnalytics), 'log');
  const screen = await openScreen(SearchPage);
  // ' tv ' is trimmed to 'tv', 'xyz' finds nothing, and 'TV' counts as a term of its own.
  for (const text of ['tv', ' tv ', 'xyz', 'TV']) await search(screen, text);

  // A search without results opens a listing too, hence four.
  expect(navigation.push).toHaveBeenCalledTimes(4);
  expect(await store.get('$searchTermLog')).toEqual(['tv', 'TV']);
  // The shop is told of 'tv' twice, although the term is stored once. 'xyz' is in neither list.
  expect(shop.sent('NavDescUsuario').map(({ descripcion }) => descripcion)).toEqual(['tv', 'tv', 'TV']);
  expect(log.mock.calls.map(([, params]) => params?.['fb_success'])).toEqual(['1', '1', '0', '1']);

  // Terms are read on entering, so the new ones appear after a return.
  await screen.leave();
  await screen.enter();
  await screen.press('TV');
  expect(shop.sent(SEARCH).at(-1)).toMatchObject({ criterio: 'tv', ordenar: 'MARCA', pagina: '1' });
});

it('leads to the count and the filters, also of a search that has failed and was retried', async () => {
  const app = setUpApp();
  const second = lateResponse();
  // The first search fails, and the second is held back until `give`, so the screen can be
  // examined in between.
  app.shop.on(SEARCH, new Error('down'), second.response).on(SIMILAR, []);
  const results = await openResults(app);
  expect(results.texts('.list-tools button')).toEqual([]);
  await results.press('Presiona para reintentar.');
  // While the retry is still running, neither the count nor the filters may show.
  expect(results.texts('.list-tools button')).toEqual([]);
  // One product, in an answer that permits filtering, leads to the count of 1 and the filter
  // button.
  second.give([{ articulo: 'a', permitefiltrado: 'S' }]);
  await settle();
  expect(results.texts('.list-tools button, h2')).toEqual(['Filtros', "1 resultados con 'mesa'"]);
});

it('leads to the related products when nothing was found, without searching again', async () => {
  const app = setUpApp();
  const related = ['a', 'b'].map((articulo) => ({ articulo, precio: 1000 }));
  app.shop.on(SEARCH, []).on(SIMILAR, related);
  const results = await openResults(app);
  expect(results.texts('app-list-state')).toEqual(['No encontramos información de productos.']);
  expect(results.texts('h2')).toEqual(["Resultados con 'mesa'", "BÚSQUEDAS RELACIONADAS CON 'mesa'"]);
  // Two related tiles, but one search request: the listing uses the answer that the search screen
  // has already fetched.
  expect([results.texts('app-product-tile').length, app.shop.sent(SEARCH).length]).toEqual([2, 1]);
});
