/*
 * Runs the text searches of the app and remembers each result in the world under a number, so that
 * later pages, filters and filter values refer to the same products. `searchWith` opens or resumes
 * a search, the attribute resources read it through `searchNamed`, and `foundPage` sorts, groups
 * and pages what is left. Narrowing by price or attribute never changes the remembered search, so
 * each request has to send its restrictions again. The customer's recent search texts are kept
 * separately, on the customer.
 */
import { type Product, pricesOf } from '../catalogue';
import { filtersFor, onePerGroup, related, search } from '../catalogue/search';
import { type RequestContext, type Resources, Refusal, get } from '../resource';
import type { Search } from '../state/searches';
import type { World } from '../world';
import { ordered } from './orderings';
import { productPage } from './product-page';
import { PRODUCT_KEYS, accepted, withFirst } from './rows';

const SEARCH_KEYS = [
  'id_usuario',
  'token',
  'criterio',
  'id_atributo',
  'valor',
  'pagina',
  'registros',
  'ordenar',
  'id_busqueda',
  'precio_ini',
  'precio_fin',
] as const;

/**
 * Here `resultado` carries the text of the search, which `searchNamed` compares with the
 * remembered one; in `SEARCH_KEYS` that is `criterio`.
 */
const FILTER_KEYS = [
  'id_usuario',
  'token',
  'id_busqueda',
  'id_atributo',
  'pagina',
  'resultado',
  'ordenar',
] as const;

const TERMS_KEPT = 100;

/** The search by text, its pages, and its narrowing by attributes. */
export const searches: Resources = {
  BusquedaArts: searchWith(search),
  LupaArtsV2: searchWith(search),
  BusquedaArtsSimilares: searchWith(related),

  ConsultaAtributosXBusqueda: get(FILTER_KEYS, ({ query, world }) => {
    if (query.id_atributo !== '') throw new Refusal(400, 'id_atributo is for the values of one attribute');
    return filtersOf(searchNamed(world, query.id_busqueda, query.resultado)).map(({ id, name }, index) => ({
      id_atributo: id,
      atributo: name,
      orden: index + 1,
    }));
  }),

  ConsultaValoresXAtributoBusq: get(FILTER_KEYS, ({ query, world }) => {
    const filters = filtersOf(searchNamed(world, query.id_busqueda, query.resultado));
    // The ids are turned into text, since the query holds nothing else.
    const filter = filters.find(({ id }) => String(id) === query.id_atributo);
    if (!filter) throw new Refusal(400, `this search has no filter "${query.id_atributo}"`);
    // `map` makes a new array, so sorting it does not disturb the items that `filtersOf`
    // remembers.
    return filter.items
      .map(({ key }) => key)
      .sort(inNumericOrder)
      .map((value) => ({ detalle: value }));
  }),

  ConsultaArtsXAtribBusqueda: get(FILTER_KEYS, (context) => {
    const { query, world } = context;
    const search = searchNamed(world, query.id_busqueda, query.resultado);
    const chosen = chosenValues(query.id_atributo);
    // For "12$Rojo$12$Azul$7$Grande$" a product needs Rojo or Azul in attribute 12 and also Grande
    // in attribute 7.
    const kept = search.products.filter(({ attributes }) =>
      [...chosen].every(([filter, values]) =>
        attributes.some(({ id, value }) => String(id) === filter && values.includes(value)),
      ),
    );
    // Gets the whole search beside the products kept, so `permitefiltrado` still speaks of the
    // full result.
    return foundPage(kept, search, context);
  }),

  NavDescUsuario: get(['id_usuario', 'token', 'descripcion'], ({ customer, query }) => {
    const { descripcion: term } = query;
    if (term.trim() === '') throw new Refusal(400, 'there is no search text');
    // A repeated text moves to the front instead of appearing twice, and beyond 100 the oldest
    // drops out.
    customer.terms = withFirst(term, customer.terms).slice(0, TERMS_KEPT);
    return [{ ...accepted, descripcion: term }];
  }),

  HistoricoBusqDesc: get(PRODUCT_KEYS, ({ customer }) =>
    customer.terms.map((term) => ({ descripcion: term })),
  ),
};

/** The first page opens a search and returns its number, which every later page has to name. */
function searchWith(find: (text: string) => Product[]) {
  return get(SEARCH_KEYS, (context) => {
    const { query, world } = context;
    if (query.id_busqueda === '' && query.pagina !== '1')
      throw new Refusal(400, `page ${query.pagina} names no search`);
    // `find` runs only when a search is opened. Later pages read the remembered products, so the
    // pages of one search fit together.
    const search =
      query.id_busqueda === ''
        ? newSearch(world, query.criterio, find(query.criterio))
        : searchNamed(world, query.id_busqueda, query.criterio);

    // A blank lower bound becomes 0. A blank, zero or unreadable upper bound is falsy and becomes
    // `Infinity`, so "5000" and "" mean 5000 or more.
    const [lowest, highest] = [Number(query.precio_ini), Number(query.precio_fin) || Infinity];
    const affordable = search.products.filter((product) => {
      const { price } = pricesOf(product);
      return lowest <= price && price <= highest;
    });
    return foundPage(affordable, search, context);
  });
}

/**
 * Remembers the products before any narrowing by price, so a later page can come with other
 * bounds.
 */
function newSearch(world: World, text: string, products: Product[]): Search {
  const search = { id: `B${world.nextId()}`, text, products };
  world.searches.set(search.id, search);
  return search;
}

function searchNamed({ searches }: World, id: string, text: string): Search {
  const search = searches.get(id);
  if (!search) throw new Refusal(404, `there is no search "${id}"`);
  // The number alone is not enough: the text has to match as well, apart from spaces around it.
  // Capitals count.
  if (search.text.trim() !== text.trim())
    throw new Refusal(400, `search ${id} was for "${search.text}", not for "${text}"`);
  return search;
}

function foundPage(
  found: readonly Product[],
  search: Search,
  context: RequestContext & { query: { pagina: string; registros?: string; ordenar: string } },
): readonly object[] {
  // Sorted first, then reduced to one per group; `cantidadRegistros` counts after both, so it
  // agrees with the products that are paged.
  const products = onePerGroup(ordered(found, context.query.ordenar));
  return productPage(products, context, () => ({
    cantidadRegistros: products.length,
    id_busqueda: search.id,
    permitefiltrado: filtersOf(search).length > 0 ? 'S' : 'N',
  }));
}

/**
 * The filters worked out for each search. The weak keys let an entry go with its search. Entries
 * are not renewed, so the products of a search must not change once it is made.
 */
const known = new WeakMap<Search, ReturnType<typeof filtersFor>>();

function filtersOf(search: Search) {
  // An empty list is remembered too, as `??` only works the filters out again for a search that
  // has no entry.
  const filters = known.get(search) ?? filtersFor(search.products);
  known.set(search, filters);
  return filters;
}

/** Of "12$Rojo$12$Azul$7$Grande$": the values by attribute. */
function chosenValues(text: string): Map<string, string[]> {
  const pieces = text.split('$');
  // A well-formed text ends in "$", so the split leaves an empty last piece and an odd count:
  // "12$Rojo$" gives "12", "Rojo" and "". `pop` removes that piece, and pairs remain. An empty
  // text passes as well and chooses nothing, which keeps every product.
  if (pieces.length % 2 === 0 || pieces.pop() !== '')
    throw new Refusal(400, 'id_atributo is no list of "id$value$"');
  const chosen = new Map<string, string[]>();
  for (let at = 0; at < pieces.length; at += 2) {
    const [id = '', value = ''] = pieces.slice(at);
    // An attribute that comes again adds to its values instead of replacing them.
    chosen.set(id, [...(chosen.get(id) ?? []), value]);
  }
  return chosen;
}

/**
 * Compares digits by their value, so that "9 kg" comes before "10 kg".
 */
const inNumericOrder = new Intl.Collator('es', { numeric: true }).compare;
