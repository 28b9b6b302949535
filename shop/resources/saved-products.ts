import { type Resources, get } from '../resource';
import { productRow } from './product-row';
import { PRODUCT_KEYS, accepted, productNamed, productRows } from './rows';

/** What customers have put aside for later, the latest first. */
export const savedProducts: Resources = {
  ConsultaGuardados: get(PRODUCT_KEYS, (ask) => productRows(ask.customer.saved.map(productNamed), ask)),

  AgregaGuardados: get(PRODUCT_KEYS, (ask) => {
    const { customer, query } = ask;
    const product = productNamed(query.articulo);
    customer.saved = [product.code, ...customer.saved.filter((code) => code !== product.code)];
    return [{ ...accepted, ...productRow(product, ask) }];
  }),

  EliminaGuardados: get(PRODUCT_KEYS, (ask) => {
    const { customer, query } = ask;
    const product = productNamed(query.articulo);
    customer.saved = customer.saved.filter((code) => code !== product.code);
    return [{ ...accepted, ...productRow(product, ask) }];
  }),
};
