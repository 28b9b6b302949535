/*
 * Opens the modal on sections made by `filterSections` and looks at both of its effects: the
 * result given to the overlay, and the changes made in place in the sections. As `close` is
 * replaced on the prototype of `Overlay`, the modal stays on the screen after a closing, and one
 * test can go through several closings in a row. Each closing adds its result to `results`, from
 * which the test takes it again.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { FILTERS_APPLIED, filterSections } from '@/modules/search/model/filter-sections';
import { Overlay } from '@/platform/navigation/overlay';
import { openScreen, settle, setUpApp } from '@/testing/app';
import { FilterModalPage } from './filter-modal';

const CLOSE = 'Cerrar la ventana de filtros';
const brands = {
  title: 'brand',
  label: 'Marca',
  items: [
    { key: 'Acme', value: 3 },
    { key: 'Rara', value: 0 },
  ],
};

let results: unknown[];

beforeEach(() => {
  setUpApp();
  results = [];
  vi.spyOn(Overlay.prototype, 'close').mockImplementation(async (result) => void results.push(result));
});
afterEach(() => {
  // The spy sits on a prototype that all overlays share, and the note in `localStorage` outlives a
  // screen, so both must go before the next test.
  vi.restoreAllMocks();
  localStorage.clear();
});

it('keeps a tick for the next opening, and hands back only what is applied or cleared', async () => {
  const filters = filterSections([brands], { min: 1000, max: 9000 });
  const screen = await openScreen(FilterModalPage, { filters });
  await screen.press('Marca');
  expect(screen.texts('label small')).toEqual(['3']);
  screen.element.querySelector('label input')?.dispatchEvent(new Event('change'));
  await screen.press(CLOSE);
  // Closing hands back nothing, yet the tick remains in the section.
  expect([results.pop(), filters.facets[0]?.items[0]?.checked]).toEqual([undefined, true]);

  await screen.press('Aplicar filtros');
  expect([results.pop(), localStorage.getItem(FILTERS_APPLIED)]).toMatchObject([filters, 'true']);

  await screen.press('Limpiar filtros');
  await screen.press(CLOSE);
  expect([results.pop(), localStorage.getItem(FILTERS_APPLIED)]).toMatchObject([filters, 'false']);
  expect(filters.facets[0]?.items[0]?.checked).toBe(false);

  // The clearing still counts for this instance, so Escape hands back the sections too.
  document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
  expect(results.pop()).toMatchObject(filters);
});

it('leaves the dearest price in the range while only the lower knob moves', async () => {
  const filters = filterSections([], { min: 1250.5, max: 9400 });
  const screen = await openScreen(FilterModalPage, { filters });
  await screen.press('Rango de precios');
  const range = screen.element.querySelector('ion-range');
  // From 1250 it takes nine steps of 1000 to pass 9400, so the slider ends at 10250. An upper knob
  // resting there must be stored as 9400, or it would count as moved.
  range?.dispatchEvent(new CustomEvent('ionInput', { detail: { value: { lower: 2250, upper: range.max } } }));
  await settle();
  expect(filters.priceRange).toMatchObject({ selectedLower: 2250, selectedUpper: 9400 });
  expect(screen.texts('search-price-range span')).toEqual(['MIN: ₡2,250', 'MAX: ₡9,400']);
});

it('says so when the search has no filters', async () => {
  const screen = await openScreen(FilterModalPage);
  expect(screen.texts('.nothing p, .actions')).toEqual(['No existen filtros para la búsqueda.']);
});
