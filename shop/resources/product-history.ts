/*
 * Keeps the codes of the products a customer has viewed, and pages through them as product rows.
 */
import type { Product } from '../catalogue';
import { type Resources, get } from '../resource';
import type { Account } from '../state/accounts';
import { productPage } from './product-page';
import { PRODUCT_KEYS, accepted, productNamed, withFirst } from './rows';

const KEPT = 200;

/**
 * The list is cut after the new code is added, so a full history loses its last entry and not the
 * new one.
 */
export function markViewed(customer: Account, { code }: Product): void {
  customer.viewed = withFirst(code, customer.viewed).slice(0, KEPT);
}

export const productHistory: Resources = {
  HistoricoBusqueda: get(PRODUCT_KEYS, (context) =>
    productPage(context.customer.viewed.map(productNamed), context),
  ),

  NavegacionUsuario: get(['id_usuario', 'token', 'pagina', 'articulo'], ({ customer, query }) => {
    if (query.articulo !== '') markViewed(customer, productNamed(query.articulo));
    return [accepted];
  }),
};
