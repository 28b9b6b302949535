/*
 * Keeps each customer's saved products as a list of codes on the customer, and looks the products
 * up again when the list is read. Adding and removing both resolve the article first, so an
 * unknown code is refused before the list changes.
 */
import { type Resources, get } from '../resource';
import { productRow } from './product-row';
import { PRODUCT_KEYS, accepted, productNamed, productRows, withFirst } from './rows';

/** What customers have put aside for later, the latest first. */
export const savedProducts: Resources = {
  ConsultaGuardados: get(PRODUCT_KEYS, (context) =>
    productRows(context.customer.saved.map(productNamed), context),
  ),

  AgregaGuardados: get(PRODUCT_KEYS, (context) => {
    const { customer, query } = context;
    const product = productNamed(query.articulo);
    // Saving a product again moves it to the front without doubling it: B saved into A, B gives B,
    // A.
    customer.saved = withFirst(product.code, customer.saved);
    return [{ ...accepted, ...productRow(product, context) }];
  }),

  EliminaGuardados: get(PRODUCT_KEYS, (context) => {
    const { customer, query } = context;
    const product = productNamed(query.articulo);
    // Removing a product that was not saved leaves the list as it is and is still accepted.
    customer.saved = customer.saved.filter((code) => code !== product.code);
    return [{ ...accepted, ...productRow(product, context) }];
  }),
};
