import { type Banner, carousels, productByCode } from '../catalogue';
import { assortment } from '../catalogue/assortment';
import { type Ask, type Resources, get } from '../resource';
import type { Account } from '../state/accounts';
import { type Suggestions, suggestionsFor } from '../state/suggestions';
import { bannerRow } from './home';
import { productPage } from './product-page';
import { PRODUCT_KEYS } from './rows';

const carousel = (banners: readonly Banner[]) => get(['token', 'id_usuario'], () => banners.map(bannerRow));

export const suggestions: Resources = {
  CarruselPrincipalDeTodoUnPoco: carousel(carousels.main),
  CarruselDestacadosDeTodoUnPoco: carousel(carousels.featured),
  CarruselNuevosDeTodoUnPoco: carousel(carousels.newProducts),

  ConsultaDeTodoUnPocoMI: get(PRODUCT_KEYS, (ask) => {
    const { customer, query, world } = ask;
    if (query.pagina === '1') world.suggestions.delete(customer.id);
    return productPage(drawnUpFor(customer, ask).own, ask);
  }),

  ConsultaDeTodoUnPoco: get(PRODUCT_KEYS, (ask) =>
    productPage(ask.visitor ? drawnUpFor(ask.visitor, ask).general : assortment, ask),
  ),

  ConsultaFavoritos: get(PRODUCT_KEYS, (ask) => {
    const codes = new Set(ask.visitor?.wishLists.flatMap(({ products }) => products));
    return productPage(
      [...codes].flatMap((code) => productByCode(code) ?? []),
      ask,
    );
  }),
};

/** Drawn up once for all pages: what the customer does meanwhile must not move the products. */
function drawnUpFor(customer: Account, { world }: Ask): Suggestions {
  const drawnUp = world.suggestions.get(customer.id) ?? suggestionsFor(customer);
  world.suggestions.set(customer.id, drawnUp);
  return drawnUp;
}
