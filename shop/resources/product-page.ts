import type { Product } from '../catalogue';
import { type RequestContext, Refusal } from '../resource';
import { productRow } from './product-row';
import { productRows } from './rows';

/** Rows of a page whose request leaves their number to the shop. */
const ROWS = 60;

type PageAsk = RequestContext & { query: { pagina: string; registros?: string } };

/** One page of a list, each row with what its list adds; past the end, the one blank row. */
export function productPage(
  list: readonly Product[],
  context: PageAsk,
  added: (product: Product) => object = () => ({}),
): readonly object[] {
  const { pagina, registros } = context.query;
  if (!/^[1-9]\d*$/.test(pagina)) throw new Refusal(400, `there is no page "${pagina}"`);

  const found = page(list, { pagina, registros: registros || String(ROWS) });
  return found.length > 0
    ? found.map((product) => ({ ...productRow(product, context), ...added(product) }))
    : productRows([], context);
}

/** The rows that a request selects with "pagina" (from 1) and "registros". */
export function page<T>(
  list: readonly T[],
  { pagina, registros }: { pagina: string; registros: string },
): T[] {
  const rows = Number(registros || list.length);
  const start = (Number(pagina || 1) - 1) * rows;
  return list.slice(start, start + rows);
}
