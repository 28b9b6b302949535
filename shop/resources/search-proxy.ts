/*
 * Searches the catalogue for the website, counts the facets of what it finds, recommends similar
 * products and acknowledges events. A search narrows the products by price and filters, sorts
 * them, reduces them to one per group and cuts them to the page size; `hit` then gives search and
 * recommendations the same shape. The event resources share `noted`, which checks the product
 * codes and records nothing. The lookup table for sorting and the list of facets are the places to
 * extend.
 */
import { type Product, pricesOf, products } from '../catalogue';
import { countsOf, filtersFor, onePerGroup, search } from '../catalogue/search';
import { productPictures } from '../pictures';
import { type Resources, Refusal, post } from '../resource';
import type { World } from '../world';
import { productNamed } from './rows';

const SERVICE = '/web/api/search/v1';

/** The ways in which hits are counted and narrowed, by the names of their facets. */
const facets: { title: string; label: string; valuesOf: (product: Product) => string[] }[] = [
  { title: 'brand', label: 'Marca', valuesOf: ({ brand }) => [brand] },
  { title: 'categories', label: 'Categorías', valuesOf: ({ category }) => [category.name] },
  { title: 'families_id', label: 'Familias', valuesOf: ({ family }) => [family.code] },
  { title: '_tags', label: 'Etiquetas', valuesOf: tagsOf },
];

/**
 * Each comparison is ascending, and `inOrder` turns it round for "desc". The keys are typed as
 * unknown because they are looked up with whatever the body holds.
 */
const orderings = new Map<unknown, (a: Product, b: Product) => number>([
  ['price', (a, b) => pricesOf(a).price - pricesOf(b).price],
  ['discount', (a, b) => a.discount - b.discount],
  ['name', (a, b) => a.name.localeCompare(b.name, 'es')],
]);

/** The search engine behind the shop's website. */
export const searchProxy: Resources = {
  [`${SERVICE}/search`]: post(
    [
      'q',
      'priceRange',
      'hitsPerPage',
      'brands?',
      'categories?',
      'families_id?',
      'tags?',
      'attributes?',
      'sortBy?',
      'sortOrder?',
    ],
    ({ body, world }) => {
      const { min, max } = body.priceRange as { min: unknown; max: unknown };
      if (typeof min !== 'number' || typeof max !== 'number')
        throw new Refusal(400, '"priceRange" has no "min" or no "max"');

      // A filter that is absent becomes undefined, which `holds` takes as no restriction.
      const [brands, categories, families] = [body.brands, body.categories, body.families_id].map(anyOf);
      // Takes one tag or a list of them: "descuento" becomes a list of one, and no tags become an
      // empty list, which restricts nothing.
      const tags = [body.tags ?? []].flat() as string[];
      const attributes = Object.entries(body.attributes ?? {}).map(([name, chosen]) => ({
        name,
        values: anyOf(chosen),
      }));
      // A blank text starts from the whole catalogue. Values within one filter are alternatives,
      // while different filters must all hold: brands A and B with one category keep the products
      // of either brand in that category. The bounds of the price are included.
      const found = (String(body.q).trim() === '' ? products : search(String(body.q))).filter((product) => {
        const { price } = pricesOf(product);
        return (
          min <= price &&
          price <= max &&
          holds(brands, product.brand) &&
          holds(categories, product.category.name) &&
          holds(families, product.family.code) &&
          (tags.length === 0 || tagsOf(product).some((tag) => tags.includes(tag))) &&
          attributes.every(({ name, values }) =>
            product.attributes.some((attribute) => attribute.name === name && holds(values, attribute.value)),
          )
        );
      });
      // Sorted before grouping, so that `onePerGroup` receives the products in the order asked
      // for.
      const hits = onePerGroup(inOrder(found, body.sortBy, body.sortOrder));
      // `nbHits` counts the groups before the cut to `hitsPerPage`, whereas the facets count the
      // products found before grouping. The `queryID` is a new number in hexadecimal, filled up to
      // 32 digits: 255 becomes thirty zeros and "ff".
      return {
        success: true,
        results: {
          hits: hits.slice(0, Number(body.hitsPerPage)).map((product) => hit(product, world)),
          nbHits: hits.length,
          facets: facetsOf(found),
          queryID: world.nextId().toString(16).padStart(32, '0'),
        },
      };
    },
  ),

  [`${SERVICE}/recommendations`]: post(
    ['objectID', 'numberOfResults', 'brands', 'families_id'],
    ({ body, world }) => {
      const product = productNamed(body.objectID);
      // These are plain lists, not the records that `anyOf` reads. Anything else than a list means
      // no restriction, but an empty list lets no product through.
      const [brands, families] = [body.brands, body.families_id].map((list) =>
        Array.isArray(list) ? (list as string[]) : undefined,
      );
      // Similar means the same subfamily, or the same family and brand. Leaving out the whole
      // model drops the product itself along with everything else that shares its model.
      const alike = products.filter(
        (other) =>
          other.model !== product.model &&
          (other.subfamily === product.subfamily ||
            (other.family === product.family && other.brand === product.brand)) &&
          holds(brands, other.brand) &&
          holds(families, other.family.code),
      );
      return {
        hits: onePerGroup(alike)
          .slice(0, Number(body.numberOfResults))
          .map((other) => hit(other, world)),
      };
    },
  ),

  [`${SERVICE}/view`]: post(['userToken', 'objectID', 'queryID'], ({ body }) => noted([body.objectID])),
  [`${SERVICE}/click`]: post(['userToken', 'objectID', 'queryID'], ({ body }) => noted([body.objectID])),
  [`${SERVICE}/conversion`]: post(['userToken', 'objectIDs', 'queryID'], ({ body }) => noted(body.objectIDs)),

  // The search reads the shop's own stock, so there is nothing to lower or to give back.
  [`${SERVICE}/decrease-stock`]: post(['objectID'], ({ body }) => noted([body.objectID])),
  '/corporate/pirel/order/v1/updateStockAlgProductsByIdOrder': post(['id_ordencompra'], ({ body, world }) => {
    // Compared without conversion, so the number must come in the type of the order's id. The
    // resource only confirms that the order exists; it changes no stock.
    if (!world.orders.some(({ id }) => id === body.id_ordencompra))
      throw new Refusal(404, `there is no order "${String(body.id_ordencompra)}"`);
    return { success: true };
  }),
};

/**
 * The shape of a product in the answers of the search engine, with the stock read from the world
 * at the time of the request.
 */
function hit(product: Product, world: World) {
  // The names cross over here: the hit's `price` is the list price, and its `discountPrice` is
  // what the customer pays. With a list price of 10000, a price of 8000 and a discount of 20 they
  // are 10000 and 8000; without a discount, `discountPrice` is 0.
  const { price, listPrice } = pricesOf(product);
  const { code, name, brand, discount, variants, family } = product;
  return {
    objectID: code,
    name,
    brand,
    gallery: productPictures(product),
    price: listPrice,
    discountPrice: discount > 0 ? price : 0,
    discountPercentage: discount,
    stock: world.unitsLeft(product),
    isGrouped: variants ? 'S' : 'N',
    groupAttribute: variants?.label ?? '',
    families_id: family.code,
  };
}

/**
 * The fixed facets come first, then one for each attribute filter of the products found. 'Marca'
 * is dropped from the latter because the `brand` facet already has that label.
 */
const facetsOf = (found: readonly Product[]) => [
  ...facets.map(({ title, label, valuesOf }) => ({ title, label, items: countsOf(found, valuesOf) })),
  ...filtersFor(found)
    .filter(({ name }) => name !== 'Marca')
    .map(({ name, items }) => ({ title: `attributes.${name}`, label: name, items })),
];

/**
 * Feeds both the `_tags` facet and the filter by tags, so a tag that is counted can also be used
 * to narrow the search. A product may have none.
 */
function tagsOf({ discount, zeroInterest, season }: Product): string[] {
  return [
    ...(discount > 0 ? ['descuento'] : []),
    ...(zeroInterest ? ['tasa cero'] : []),
    ...(season ? [season.name] : []),
  ];
}

/** The values of `{ values, operator: "OR" }`; undefined where an absent or empty record selects none. */
function anyOf(filter: unknown): string[] | undefined {
  // Null counts as absent, like undefined.
  const { values, operator } = (filter ?? {}) as { values?: unknown; operator?: unknown };
  if (values === undefined) return undefined;
  if (!Array.isArray(values) || operator !== 'OR')
    throw new Refusal(400, 'a filter is a list of "values" and the "operator" "OR"');
  // An empty list is returned as it is and differs from undefined: `holds` then accepts no value.
  return values as string[];
}

/**
 * An undefined list skips `includes` and yields true through `??`; a list that lacks the value
 * yields false, which `??` keeps.
 */
const holds = (wanted: string[] | undefined, value: string): boolean => wanted?.includes(value) ?? true;

/**
 * An ordering that is not asked for leaves the products as found; an unknown one is refused.
 */
function inOrder(found: Product[], sortBy: unknown, sortOrder: unknown): Product[] {
  if (sortBy === undefined) return found;
  const compare = orderings.get(sortBy);
  if (!compare) throw new Refusal(400, `hits are not sorted by "${String(sortBy)}"`);
  // Sorts a copy, because the facets are counted from `found` afterwards. Swapping the arguments,
  // instead of reversing the result, keeps products that compare equal in their found order both
  // ways. Any `sortOrder` but "desc" is ascending.
  return [...found].sort(sortOrder === 'desc' ? (a, b) => compare(b, a) : compare);
}

/**
 * Acknowledges an event once every code in the list names a product; a single unknown code refuses
 * the whole request. Callers with one `objectID` wrap it in a list.
 */
function noted(codes: unknown) {
  if (!Array.isArray(codes)) throw new Refusal(400, '"objectIDs" is no list');
  codes.forEach(productNamed);
  return { success: true };
}
