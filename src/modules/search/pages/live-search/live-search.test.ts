/*
 * Types and presses on the live search screen and checks what it shows and which searches reach
 * the shop. Time moves only as the tests advance it, so they can stop just before the pause of 800
 * ms ends or go past it. Each test gets a new app and screen, with the same word list and a search
 * that finds 100 products unless the test sets other answers.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { settings } from '@/config/settings';
import { FILTERS_APPLIED } from '@/modules/search/model/filter-sections';
import { openScreen, settle, setUpApp, TestApp, TestScreen } from '@/testing/app';
import { withoutTimeAndLayout } from '@/testing/layout';
import { lateResponse } from '@/testing/shop';
import { LiveSearchPage } from './live-search';

const PROXY = `${settings.shopWebBase}/api/search/v1/search`;
const FILTER = 'Ordenar y Filtrar. Abrir opciones de filtros de búsqueda';

const facets = [{ title: 'brand', label: 'Marca', items: [{ key: 'Acme', value: 1 }] }];
const hits = Array.from({ length: 100 }, (_, index) => ({ objectID: index + 1, name: 'Mesa' }));
const found = { success: true, results: { hits, nbHits: 100, facets } };
const nothing = { success: true, results: { hits: [] } };

let app: TestApp;
let screen: TestScreen<LiveSearchPage>;

withoutTimeAndLayout();
beforeEach(async () => {
  app = setUpApp();
  app.shop
    .on(`${settings.catalogueWebBase}/util/palabras-buscador-quobi/files/datos.txt`, 'sillón\nsilla\nmesa\n')
    .on('assets/dic/es_CR.aff', 'SET UTF-8')
    .on(PROXY, found);
  screen = await openScreen(LiveSearchPage);
});
afterEach(() => localStorage.clear());

/**
 * By default exactly the pause goes by, so the text is searched for; with a smaller `thenWait` the
 * search is still due when this returns.
 */
async function type(text: string, thenWait = 800): Promise<void> {
  await screen.fill({ '': text });
  await vi.advanceTimersByTimeAsync(thenWait);
  await settle();
}

async function applyFilters(): Promise<void> {
  // Here `openModal` answers at once with the filters it was given, so the note that the modal
  // would leave on applying has to be written by hand.
  localStorage.setItem(FILTERS_APPLIED, 'true');
  app.navigation.openModal.mockImplementationOnce(
    async (_, params) => (params as { filters: unknown }).filters,
  );
  await screen.press(FILTER);
  // The press only starts the work: the screen loads the modal before it opens it.
  await expect.poll(() => app.navigation.openModal).toHaveResolved();
  await settle();
}

const searched = () => app.shop.sent(PROXY).map(({ q }) => q);

it('suggests at once, searches after the pause, and at once for a picked word', async () => {
  await type('mesa', 799);
  // In all 1598 ms go by without a search, since each keystroke starts the pause again.
  await type('mesa sil', 799);
  expect([screen.texts('.suggestions button'), searched()]).toEqual([['silla', 'sillón'], []]);
  await screen.press('silla');
  expect([screen.texts('.suggestions button'), searched()]).toEqual([[], ['mesa silla']]);

  // After the blank the last word is empty, which all entries complete, so the three words come in
  // order of length.
  await type('mesa silla ');
  expect(screen.texts('.suggestions button')).toEqual(['mesa', 'silla', 'sillón']);
  expect(searched()).toEqual(['mesa silla', 'mesa silla']);
});

it('shows nothing for one letter or for blanks, and the invitation once the text is cleared', async () => {
  for (const text of ['m', '   ']) {
    await type(text);
    expect(screen.texts('.suggestions, .summary, ion-content > *')).toEqual([]);
  }
  await screen.press('Limpiar');
  expect(screen.texts('app-list-state')).toEqual([
    'Escriba en el cuadro de texto y espere el resultado de su búsqueda',
  ]);
  // The single letter was searched for although no list is shown for it; the blanks and the
  // cleared text sent nothing.
  expect(searched()).toEqual(['m']);
});

it('offers the filters again when no product passes them, until another text is typed', async () => {
  // The answers are used in turn: products for "mesa", none for the filtered search.
  app.shop.on(PROXY, found, nothing);
  await type('mesa');
  expect(screen.texts('[aria-live]')).toEqual(["100 resultados con 'mesa'"]);
  await applyFilters();
  expect(screen.texts('.summary, app-list-state [role=status]')).toEqual([
    'Ordenar y Filtrar',
    'No encontramos ningún producto que cumpla con los filtros seleccionados.',
  ]);
  // A new text drops the filters, so the message no longer blames them.
  await type('xyz');
  expect(screen.texts('.summary, app-list-state')).toEqual([
    'En este momento no tenemos productos para la busqueda realizada.',
  ]);
});

it('announces the number of filtered results, and leaves the focus in the search field', async () => {
  const late = lateResponse();
  app.shop.on(PROXY, found, late.response);
  await type('mesa');
  await applyFilters();
  // The focus has to be in the field before the answer comes, because the screen looks for a
  // focused input when the search ends, and otherwise moves the focus to the result.
  screen.field('').focus();
  late.give(found);
  await settle();
  expect(screen.texts('[aria-live]')).toEqual(["100 resultados con 'mesa'"]);
  expect(document.activeElement).toBe(screen.field(''));
});

it('searches at once when the filters are pressed before the pause is over, and offers those of the new text', async () => {
  await type('mesa');
  await type('silla', 100);
  // During the pause the filters at hand are still those of "mesa", so this press only brings the
  // search forward. The next one finds no pause and opens the modal.
  await screen.press(FILTER);
  expect({ searched: searched(), opened: app.navigation.openModal.mock.calls.length }).toEqual({
    searched: ['mesa', 'silla'],
    opened: 0,
  });
  await screen.press(FILTER);
  await expect.poll(() => app.navigation.openModal).toHaveBeenCalledOnce();
});

it('does not search for a text whose screen is gone', async () => {
  await type('mesa', 100);
  screen.fixture.destroy();
  // Goes beyond the 800 ms, so a timer that outlived the screen would show up as a request.
  await vi.advanceTimersByTimeAsync(1000);
  expect(searched()).toEqual([]);
});
