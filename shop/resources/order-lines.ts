import type { Product } from '../catalogue';
import { type Resource, type Resources, Refusal, get } from '../resource';
import { type Order, type OrderLine, newLine, savingOf, setCode } from '../state/orders';
import type { World } from '../world';
import { LINE_KEYS, lineRow, orderNamed } from './order-rows';
import { accepted, productNamed, refused } from './rows';

/** A minute longer than the app's countdown. */
const RESERVATION_MS = 16 * 60_000;

const NO_LINE = refused('El artículo no está en la orden');
const NO_UNITS = refused('No hay unidades suficientes');

interface LineRequest {
  world: World;
  order: Order;
  product: Product;
  line?: OrderLine;
  quantity: number;
  query: Record<(typeof LINE_KEYS)[number], string>;
}

/** The lines of the open order. Units leave the stock when they are reserved, not when they are added. */
export const orderLines: Resources = {
  ConsultaDetOC: get(LINE_KEYS, (context) => {
    const order = orderNamed(context, context.query.id_ordencompra);
    return order.lines.map((line) => lineRow(order, line, context.world));
  }),

  AgregaDetOC: lineChange((request) => {
    if (request.line) return refused('El artículo ya está en la orden');
    if (!mayHave(request)) return NO_UNITS;
    request.order.lines.push(sentLine(request));
    return accepted;
  }),

  ModificaDetOC: lineChange((request) => {
    const { line, quantity } = request;
    if (!line) return NO_LINE;
    if (quantity > line.quantity && !mayHave(request)) return NO_UNITS;
    Object.assign(line, sentLine(request), { reserved: line.reserved });
    return accepted;
  }),

  EliminaDetOC: lineChange(({ order, line }) => {
    if (!line) return NO_LINE;
    order.lines = order.lines.filter((other) => other !== line);
    return accepted;
  }),

  ReservaArticulo: lineChange((request) => {
    const { order, line, quantity } = request;
    if (!line) return NO_LINE;
    if (!mayHave(request) && !(quantity === 0 && request.world.stranger)) return NO_UNITS;
    line.reserved = quantity;
    order.reservedUntil = Date.now() + RESERVATION_MS;
    return accepted;
  }),

  LiberaArticulo: lineChange(({ order, line }) => {
    if (!line?.reserved) return refused('El artículo no está reservado');
    line.reserved = 0;
    if (!order.lines.some(({ reserved }) => reserved > 0)) order.reservedUntil = undefined;
    return accepted;
  }),
};

function lineChange(change: (request: LineRequest) => object): Resource {
  return get(LINE_KEYS, (context) => {
    const { query, world } = context;
    const order = orderNamed(context, query.id_ordencompra);
    const product = productNamed(query.articulo);
    if (!/^\d+$/.test(query.cantidad)) throw new Refusal(400, `"${query.cantidad}" is no quantity`);
    if (order.status !== 'REC') return [refused('La orden ya fue procesada')];
    const line = order.lines.find((line) => line.product === product);
    const saving = savingOf(order);
    const answer = change({ world, order, product, line, quantity: Number(query.cantidad), query });
    // After a change of the lines, the app goes on with the discount that it has read before. It would charge a wrong
    // amount if the code now saved more or less. So the shop drops the code: right before the payment, the app then
    // finds the order changed, and does not charge it.
    if (savingOf(order) !== saving) setCode(order);
    return [answer];
  });
}

const mayHave = ({ world, order, product, quantity }: LineRequest): boolean =>
  quantity > 0 && quantity <= Math.min(world.unitsFor(order, product), product.limit ?? Infinity);

function sentLine({ product, quantity, query }: LineRequest): OrderLine {
  const line = newLine(product, quantity, Number(query.secuencia));
  const amounts = [
    [query.precio, line.price],
    [query.impuesto, line.tax],
    [query.totallinea, line.total],
  ] as const;
  if (amounts.some(([sent, own]) => !(Math.abs(Number(sent) - own) <= 1)))
    throw new Refusal(400, `the amounts of "${product.code}" are not those of its product`);
  return line;
}
