import { buildCatalogue } from './build';
import { tables } from './data';
import type { Product } from './types';

export { banners } from './data/banners';
export { carousels } from './data/carousels';
export { sections } from './data/sections';
export { seasons } from './data/seasons';
export { pricesOf, toCents } from './prices';
export type * from './types';

export const { categories, products, attributes } = buildCatalogue(tables);

const byNumber = new Map(products.map((product) => [Number(product.code), product]));

/** A code may come back without the zeros in front, as one of the lists has written it. */
export const productByCode = (code: string): Product | undefined => byNumber.get(Number(code));

/** What lists show: of a group of variants only the first. */
export const listed = products.filter(
  (product) => !product.variants || product.variants.members[0]?.product === product,
);

/** Lists that the shop puts together by hand, for its banners. */
export const productLists: Record<string, Product[]> = {
  descuentos: listed.filter(({ discount }) => discount >= 30),
  menos5000: listed.filter((product) => product.listPrice < 5000 && product.taxPercent === 13),
  tasaCero: listed.filter(({ zeroInterest }) => zeroInterest),
};
