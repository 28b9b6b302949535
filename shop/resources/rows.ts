import { type Product, productByCode, products } from '../catalogue';
import { type RequestContext, Refusal } from '../resource';
import type { Account } from '../state/accounts';
import { blankRow } from '../steering';
import type { World } from '../world';
import { productRow } from './product-row';

/** By these a request names the customer. */
export const SESSION_KEYS = ['id_usuario', 'token'] as const;

/** What a request about products carries, whichever of it the resource needs. */
export const PRODUCT_KEYS = [
  'id_usuario',
  'token',
  'pagina',
  'registros',
  'categoria',
  'tipo',
  'articulo',
  'id_busqueda',
] as const;

export const accepted = { estado: 0, mensaje: '' };

export const refused = (mensaje: string) => ({ estado: 1, mensaje });

/** The rows, or the one row of blank fields by which the shop says that there are none. */
export const orBlank = (rows: readonly object[], fields: readonly string[]): readonly object[] =>
  rows.length > 0 ? rows : [Object.fromEntries(fields.map((field) => [field, '']))];

export const productRows = (list: readonly Product[], context: RequestContext): readonly object[] =>
  list.length > 0
    ? list.map((product) => productRow(product, context))
    : blankRow(productRows(products.slice(0, 1), context));

/** The product that a request names; the app requests only those that it was shown. */
export function productNamed(code: unknown): Product {
  const product = productByCode(String(code));
  if (!product) throw new Refusal(404, `there is no product "${code}"`);
  return product;
}

/** For the requests that name a customer without a token. */
export function accountNamed({ accounts }: World, id: string): Account {
  const account = accounts.find((account) => account.id === Number(id));
  if (!account) throw new Refusal(404, `there is no customer "${id}"`);
  return account;
}

/** The list with this entry first, and nowhere else. */
export const withFirst = (entry: string, list: readonly string[]): string[] => [
  entry,
  ...list.filter((other) => other !== entry),
];

/** These fields of a record and no others. */
export const only = <Field extends string, Value>(
  fields: readonly Field[],
  record: Record<Field, Value>,
): Record<Field, Value> =>
  Object.fromEntries(fields.map((field) => [field, record[field]])) as Record<Field, Value>;
