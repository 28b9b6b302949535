/*
 * Checks how facets and prices become the sections of the filter modal, and how choices made there
 * become fields of a search request. Each request case starts from fresh sections, changes them in
 * place as the modal does, and compares the whole result, so that a superfluous field fails the
 * test just as a missing one does.
 */
import { expect, it } from 'vitest';
import { at } from '@/testing/at';
import {
  ANY_PRICE,
  buildFiltersFromFacets,
  ChosenFilters,
  filterSections,
  resetFilters,
} from './filter-sections';

const facet = (title: string) => ({
  title,
  label: title,
  items: ['a', 'b'].map((key) => ({ key, value: 1 })),
});
const anyOf = (...values: string[]) => ({ values, operator: 'OR' });

function sections(): ChosenFilters {
  // Six titles go in and four sections come out. That leaves brand at index 0, _tags at 1, Color
  // at 2 and Talla at 3, the positions on which the calls of `tick` rely.
  const titles = ['brand', 'categories', 'families_id', '_tags', 'attributes.Color.es', 'attributes.Talla'];
  return { ...filterSections(titles.map(facet), { min: 15000, max: 22000 }), isOrderNew: false };
}

const tick = (filters: ChosenFilters, facet: number, ...items: number[]) =>
  items.forEach((item) => (at(at(filters.facets, facet).items, item).checked = true));

function pickDiscount(filters: ChosenFilters, isOrderNew: boolean) {
  // Index 3 is "Descuento: Alto a Bajo" in the fixed list of orders; inserting an order before it
  // would break these cases.
  at(filters.sort.options, 3).checked = true;
  filters.isOrderNew = isOrderNew;
}

const byDiscount = { sortBy: 'discount', sortOrder: 'desc' };

it('offers neither categories nor families', () => {
  expect(sections().facets.map(({ title }) => title)).toEqual([
    'brand',
    '_tags',
    'attributes.Color.es',
    'attributes.Talla',
  ]);
});

it.each<[string, (filters: ChosenFilters) => unknown, object]>([
  [
    'any price above the lower knob when only that knob has moved',
    (f) => (f.priceRange.selectedLower = 16000),
    { priceRange: { min: 16000, max: 5000000 } },
  ],
  [
    'any price below the upper knob when only that knob has moved',
    (f) => (f.priceRange.selectedUpper = 20000),
    { priceRange: { min: 0, max: 20000 } },
  ],
  [
    'brands and attributes',
    (f) => [tick(f, 0, 0, 1), tick(f, 2, 1), tick(f, 3, 0)],
    { brands: anyOf('a', 'b'), attributes: { Color: anyOf('b'), Talla: anyOf('a') } },
  ],
  [
    'the order by discount with the tag "descuento" when the order has just been picked',
    (f) => pickDiscount(f, true),
    { ...byDiscount, tags: 'descuento' },
  ],
  ['the order by discount alone when it was picked earlier', (f) => pickDiscount(f, false), byDiscount],
  [
    'the chosen tags in place of "descuento" with the order by discount',
    (f) => [pickDiscount(f, true), tick(f, 1, 0)],
    { ...byDiscount, tags: ['a'] },
  ],
  [
    'nothing after a reset',
    (f) => [pickDiscount(f, true), tick(f, 0, 0), (f.priceRange.selectedUpper = 20000), resetFilters(f)],
    {},
  ],
])('requests %s', (_, choose, fields) => {
  const filters = sections();
  choose(filters);
  // A case with a `priceRange` of its own overrides `ANY_PRICE`; the others thereby assert that
  // untouched knobs do not narrow the prices to 15000 and 22000.
  expect(buildFiltersFromFacets(filters)).toEqual({ priceRange: ANY_PRICE, ...fields });
});
