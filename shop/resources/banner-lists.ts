/*
 * Picks the products that a banner leads to, by list, brand or provider, and leaves the paging to
 * `productPage`. The three requests share one set of keys, of which each reads just its own.
 */
import { listed, productLists } from '../catalogue';
import { type Resources, get } from '../resource';
import { productPage } from './product-page';

const KEYS = ['token', 'id_usuario', 'pagina', 'registros', 'id_lista', 'marca', 'id_proveedor'] as const;

/** The products behind a banner. */
export const bannerLists: Resources = {
  ConsultaListaArtsBanner: get(KEYS, (context) => {
    const { id_lista: id } = context.query;
    // `Object.hasOwn` keeps an id such as "constructor" from finding an inherited member; an
    // unknown list gives an empty page.
    return productPage(Object.hasOwn(productLists, id) ? (productLists[id] ?? []) : [], context);
  }),

  ConsultaMarcaArtsBanner: get(KEYS, (context) =>
    productPage(
      listed.filter(({ brand }) => brand === context.query.marca),
      context,
    ),
  ),

  ConsultaProvArtsBanner: get(KEYS, (context) =>
    productPage(
      listed.filter(({ provider }) => provider === context.query.id_proveedor),
      context,
    ),
  ),
};
