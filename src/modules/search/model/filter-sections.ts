import { SearchFacet, SearchRequest } from '@/modules/catalogue/model/search-proxy';

/** The key in `localStorage` under which the filter modal notes "true" on applying and "false" on clearing. */
export const FILTERS_APPLIED = 'isAplyFilterAlgolia';

export const ANY_PRICE = { min: 0, max: 5_000_000 } as const;

type Order = Required<Pick<SearchRequest, 'sortBy' | 'sortOrder'>>;

export interface FilterSortOption extends Order {
  label: string;
  checked: boolean;
}

export interface FilterSection {
  label: string;
  expanded: boolean;
}

export interface SortSection extends FilterSection {
  options: FilterSortOption[];
}

export interface PriceSection extends FilterSection {
  /** The prices of the cheapest and the dearest hit. */
  lower: number;
  upper: number;
  selectedLower: number;
  selectedUpper: number;
}

export interface FacetSection extends FilterSection {
  title: string;
  items: { key: string; value: number; checked: boolean }[];
}

/** What the filter modal offers for a search. The modal changes it in place, so that it reopens as it was left. */
export interface FilterSectionSet {
  sort: SortSection;
  priceRange: PriceSection;
  facets: FacetSection[];
}

/** What the modal hands back. */
export interface ChosenFilters extends FilterSectionSet {
  /** Whether the order was picked in this very opening. */
  isOrderNew: boolean;
}

const orders: readonly Omit<FilterSortOption, 'checked'>[] = [
  { label: 'Precio: Bajo a Alto', sortBy: 'price', sortOrder: 'asc' },
  { label: 'Precio: Alto a Bajo', sortBy: 'price', sortOrder: 'desc' },
  { label: 'Descuento: Bajo a Alto', sortBy: 'discount', sortOrder: 'asc' },
  { label: 'Descuento: Alto a Bajo', sortBy: 'discount', sortOrder: 'desc' },
  { label: 'Nombre: A-Z', sortBy: 'name', sortOrder: 'asc' },
  { label: 'Nombre: Z-A', sortBy: 'name', sortOrder: 'desc' },
];

const NOT_OFFERED = ['sort', 'priceRange', 'categories', 'families_id'];

export function filterSections(
  facets: SearchFacet[],
  prices: { min: number; max: number },
): FilterSectionSet {
  return {
    sort: {
      label: 'Ordenar por',
      expanded: false,
      options: orders.map((order) => ({ ...order, checked: false })),
    },
    priceRange: {
      label: 'Rango de precios',
      expanded: false,
      lower: prices.min,
      upper: prices.max,
      selectedLower: prices.min,
      selectedUpper: prices.max,
    },
    facets: facets
      .filter(({ title, items }) => title && !NOT_OFFERED.includes(title) && items.length > 0)
      .map(({ title, label, items }) => ({
        title,
        label: label || title,
        expanded: false,
        items: items.map((item) => ({ ...item, checked: false })),
      })),
  };
}

export function resetFilters({ sort, priceRange, facets }: FilterSectionSet): void {
  for (const section of [sort, priceRange, ...facets]) section.expanded = false;
  for (const choice of [...sort.options, ...facets.flatMap(({ items }) => items)]) choice.checked = false;
  priceRange.selectedLower = priceRange.lower;
  priceRange.selectedUpper = priceRange.upper;
}

export type FilterFields = Omit<SearchRequest, 'q' | 'hitsPerPage'>;

/** The choices as fields of a search request. They share nothing with the sections, which may change again. */
export function buildFiltersFromFacets({
  sort,
  priceRange,
  facets,
  isOrderNew,
}: ChosenFilters): FilterFields {
  const { lower, upper, selectedLower, selectedUpper } = priceRange;
  // The bounds are those of the hits that came; the shop may have cheaper and dearer matches.
  const fields: FilterFields = {
    priceRange: {
      min: selectedLower === lower ? ANY_PRICE.min : selectedLower,
      max: selectedUpper === upper ? ANY_PRICE.max : selectedUpper,
    },
  };

  const order = sort.options.find(({ checked }) => checked);
  if (order) {
    fields.sortBy = order.sortBy;
    fields.sortOrder = order.sortOrder;
    // When the customer chooses to sort by discount, this tag leaves out the products without one. They come back when
    // the customer next applies filters and keeps this order.
    if (isOrderNew && order.sortBy === 'discount') fields.tags = 'descuento';
  }

  for (const { title, items } of facets) {
    const values = items.filter(({ checked }) => checked).map(({ key }) => key);
    if (values.length === 0) continue;
    const [kind, attribute] = title.split('.');
    if (title === '_tags') fields.tags = values;
    else if (title === 'brand') fields.brands = { values, operator: 'OR' };
    else if (kind === 'attributes' && attribute)
      fields.attributes = { ...fields.attributes, [attribute]: { values, operator: 'OR' } };
  }
  return fields;
}
