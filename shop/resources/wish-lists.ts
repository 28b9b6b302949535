/*
 * Keeps the wish lists of the signed-in customer: reading, adding, renaming and deleting lists,
 * and adding or removing their products. The lists live on the account and hold product codes,
 * which are looked up in the catalogue when the products are read. Changes are made directly to
 * the stored lists, and the answers are built from them afterwards.
 */
import { type Resources, Refusal, get } from '../resource';
import type { Account, WishList } from '../state/accounts';
import { page, productPage } from './product-page';
import { productRow } from './product-row';
import { accepted, productNamed } from './rows';

/**
 * All requests about lists share these keys, though each handler reads only some of them.
 */
const LIST_KEYS = [
  'id_usuario',
  'token',
  'nombre',
  'descripcion',
  'id_listadeseos',
  'pagina',
  'registros',
] as const;

const PRODUCT_KEYS = ['id_usuario', 'token', 'articulo', 'id_listadeseos'] as const;

export const wishLists: Resources = {
  ConsultaListaDeseos: get(LIST_KEYS, ({ customer, query }) => page(customer.wishLists, query).map(listRow)),

  AgregarListaDeseos: get(LIST_KEYS, ({ customer, query, world }) => {
    // The number comes from the world's own counter, and the "L" makes the id a text, so lists are
    // compared by text and not by number.
    const list = {
      id: `L${world.nextId()}`,
      name: query.nombre,
      description: query.descripcion,
      products: [],
    };
    customer.wishLists.push(list);
    return [{ ...accepted, ...listRow(list) }];
  }),

  ActualizaListaDeseos: get(LIST_KEYS, ({ customer, query }) => {
    const list = listNamed(customer, query.id_listadeseos);
    // Both fields are overwritten, also with an empty value; the id and the products stay.
    list.name = query.nombre;
    list.description = query.descripcion;
    return [{ ...accepted, ...listRow(list) }];
  }),

  EliminarListaDeseos: get(LIST_KEYS, ({ customer, query }) => {
    const list = listNamed(customer, query.id_listadeseos);
    // `listNamed` has returned an element of this same array, so `indexOf` finds it and cannot
    // give -1, which would remove the last list.
    customer.wishLists.splice(customer.wishLists.indexOf(list), 1);
    return [{ ...accepted, ...listRow(list) }];
  }),

  ConsultaArtsXListaDeseos: get(LIST_KEYS, (context) =>
    productPage(
      listNamed(context.customer, context.query.id_listadeseos).products.map(productNamed),
      context,
    ),
  ),

  AgregarArtsListaDeseos: get(PRODUCT_KEYS, (context) => {
    const list = listNamed(context.customer, context.query.id_listadeseos);
    const product = productNamed(context.query.articulo);
    // Adding a product twice leaves it in the list once, and the answer is the same as the first
    // time.
    if (!list.products.includes(product.code)) list.products.push(product.code);
    return [{ ...accepted, id_listadeseos: list.id, ...productRow(product, context) }];
  }),

  // The app sends the removal for every list of the customer, whether or not it holds the product, and for a
  // list that it has just deleted. Only a list that held it answers with a row.
  EliminaArtsListaDeseos: get(PRODUCT_KEYS, ({ customer, query }) => {
    const { code } = productNamed(query.articulo);
    // Not `listNamed`, whose 404 would refuse the removal from a list that is already deleted.
    const list = customer.wishLists.find(({ id }) => id === query.id_listadeseos);
    if (!list?.products.includes(code)) return [];
    list.products = list.products.filter((other) => other !== code);
    return [{ ...accepted, ...listRow(list) }];
  }),
};

const listRow = ({ id, name, description }: WishList) => ({
  id_listadeseos: id,
  nombre: name,
  descripcion: description,
});

/**
 * Searches only the given customer's lists, so the id of another customer's list is answered with
 * 404. The result is the stored list, which callers change in place.
 */
function listNamed({ wishLists }: Account, id: string): WishList {
  const list = wishLists.find((list) => list.id === id);
  if (!list) throw new Refusal(404, `the customer has no wish list "${id}"`);
  return list;
}
