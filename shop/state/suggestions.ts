import { type Product, productByCode } from '../catalogue';
import { assortment } from '../catalogue/assortment';
import { byTurns } from '../catalogue/by-turns';
import type { Account } from './accounts';

/** What a customer is offered: first what suits them, then the rest of the shop. */
export interface Suggestions {
  own: Product[];
  general: Product[];
}

const OWN = 100;

/** More of what lies in the wish lists, by turns with products of the preferred categories. */
export function suggestionsFor({ interests, wishLists }: Account): Suggestions {
  const wished = wishLists.flatMap(({ products }) => products).map(productByCode);
  const liked = new Set(wished.map((product) => product?.subfamily));
  const known = new Set(wished.map((product) => product?.model));
  const others = assortment.filter(({ model }) => !known.has(model));

  const alike = others.filter(({ subfamily }) => liked.has(subfamily));
  const interesting = others.filter(({ category }) => interests.has(category.code));
  const own = [...new Set(byTurns([alike, interesting]))].slice(0, OWN);
  return { own, general: assortment.filter((product) => !own.includes(product)) };
}
