/*
 * Sorts a list of products under the ordering that a request names. Small builders make
 * comparisons from a text or a number of the product, and a map ties each accepted name to one of
 * them; an unknown name is refused.
 */
import { type Product, pricesOf } from '../catalogue';
import { Refusal } from '../resource';

type Compare = (a: Product, b: Product) => number;

const byText =
  (textOf: (product: Product) => string | undefined): Compare =>
  (a, b) =>
    (textOf(a) ?? '~').localeCompare(textOf(b) ?? '~', 'es');

const byNumber =
  (numberOf: (product: Product) => number): Compare =>
  (a, b) =>
    numberOf(a) - numberOf(b);

/**
 * Swapping the arguments, rather than reversing the sorted list, leaves products that compare
 * equal in their given order.
 */
const reversed =
  (compare: Compare): Compare =>
  (a, b) =>
    compare(b, a);

/**
 * Without reviews the result is 0 instead of 0 / 0, which could not be compared.
 */
const stars = ({ reviews }: Product): number =>
  reviews.length > 0 ? reviews.reduce((sum, { stars }) => sum + stars, 0) / reviews.length : 0;

const byPrice = byNumber((product) => pricesOf(product).price);
const byStars = byNumber(stars);
const byColour = byText(({ attributes }) => attributes.find(({ name }) => name === 'Color')?.value);

/** Under the names that the screens send; those of the attribute filters are spelt in a way of their own. */
const orderings = new Map<string, Compare>([
  ['MARCA', byText(({ brand }) => brand)],
  ['COLOR', byColour],
  ['PRECIO', byPrice],
  ['precioasc', byPrice],
  ['preciodesc', reversed(byPrice)],
  ['CALIFICACION ASC', byStars],
  ['CALIFICACION_ASC', byStars],
  ['CALIFICACION DESC', reversed(byStars)],
  ['CALIFICACION_DESC', reversed(byStars)],
]);

/** Without an ordering, the best match stays first. */
export function ordered(products: readonly Product[], ordering: string): readonly Product[] {
  if (ordering === '') return products;
  const compare = orderings.get(ordering);
  if (!compare) throw new Refusal(400, `there is no ordering "${ordering}"`);
  // Sorting works in place, so a copy protects the caller's list.
  return [...products].sort(compare);
}
