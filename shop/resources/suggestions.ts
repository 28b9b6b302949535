/*
 * Answers the product suggestions, their carousels and the products of the wish lists, in pages. A
 * customer's suggestions are drawn up on first need and kept in `world.suggestions`, so that later
 * pages continue the same list. The personal list starts afresh at its page 1, which also renews
 * the general list, since both come from one stored draw.
 */
import { type Banner, carousels, productByCode } from '../catalogue';
import { assortment } from '../catalogue/assortment';
import { type RequestContext, type Resources, get } from '../resource';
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

  ConsultaDeTodoUnPocoMI: get(PRODUCT_KEYS, (context) => {
    const { customer, query, world } = context;
    // Without this, page 1 would repeat the old draw; later pages must keep it, or products could
    // repeat or go missing between pages.
    if (query.pagina === '1') world.suggestions.delete(customer.id);
    return productPage(drawnUpFor(customer, context).own, context);
  }),

  ConsultaDeTodoUnPoco: get(PRODUCT_KEYS, (context) =>
    productPage(context.visitor ? drawnUpFor(context.visitor, context).general : assortment, context),
  ),

  ConsultaFavoritos: get(PRODUCT_KEYS, (context) => {
    // A product in two lists appears once. Without a visitor the set is empty, and codes that the
    // catalogue does not find are dropped.
    const codes = new Set(context.visitor?.wishLists.flatMap(({ products }) => products));
    return productPage(
      [...codes].flatMap((code) => productByCode(code) ?? []),
      context,
    );
  }),
};

/** Drawn up once for all pages: what the customer does meanwhile must not move the products. */
function drawnUpFor(customer: Account, { world }: RequestContext): Suggestions {
  const drawnUp = world.suggestions.get(customer.id) ?? suggestionsFor(customer);
  world.suggestions.set(customer.id, drawnUp);
  return drawnUp;
}
