import { listed, productLists } from '../catalogue';
import { type Resources, get } from '../resource';
import { productPage } from './product-page';

const KEYS = ['token', 'id_usuario', 'pagina', 'registros', 'id_lista', 'marca', 'id_proveedor'] as const;

/** The products behind a banner. */
export const bannerLists: Resources = {
  ConsultaListaArtsBanner: get(KEYS, (ask) => {
    const { id_lista: id } = ask.query;
    return productPage(Object.hasOwn(productLists, id) ? (productLists[id] ?? []) : [], ask);
  }),

  ConsultaMarcaArtsBanner: get(KEYS, (ask) =>
    productPage(
      listed.filter(({ brand }) => brand === ask.query.marca),
      ask,
    ),
  ),

  ConsultaProvArtsBanner: get(KEYS, (ask) =>
    productPage(
      listed.filter(({ provider }) => provider === ask.query.id_proveedor),
      ask,
    ),
  ),
};
