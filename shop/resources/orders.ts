/*
 * Serves the life of an order, from the open cart to its placement, on the orders kept in the
 * world. A customer's order in the state "REC" is the cart: it is reused when asked for again, and
 * can be saved, deleted or placed. Placing checks the request and the stock first, then writes the
 * changes, and moves the order to "PROC" last. From then on, saving and deleting are turned down.
 */
import { deliveryOptions } from '../catalogue/data/delivery';
import { type Resources, Refusal, get } from '../resource';
import { type Order, amountsOf, newCart, postalCode } from '../state/orders';
import type { World } from '../world';
import { ORDER_KEYS, orderNamed, orderRow } from './order-rows';
import { accepted, only, refused } from './rows';

type Query = Record<(typeof ORDER_KEYS)[number], string>;

/** What the shop keeps as it was sent. Until the order is placed, it works out the amounts itself. */
const STORED = [
  'moneda',
  'costoentrega',
  'id_direccion',
  'metodopago',
  'id_tarjeta',
  'fechaentrega',
  'envia',
  'pagada',
  'numero_pago',
  'id_flete',
  'detalle_direccion',
  'alias_tc',
  'marca_tc',
  'ProvinciaCCR',
  'CantonCCR',
  'SucursalCCR',
  'CodigoCCR',
  'TiempoVencido',
] as const;

export const orders: Resources = {
  ConsultaOC: get(ORDER_KEYS, ({ customer, query, world }) => {
    // Remembered for the fast checkout status, whose request names no customer.
    world.shopper = customer;
    // An empty state or date leaves its filter out, and both date limits are inclusive.
    return world.orders
      .filter(({ owner }) => owner === customer.id)
      .filter(({ status }) => query.estado === '' || status === query.estado)
      .filter(({ confirmed }) => !query.fecinicio || confirmed >= Number(query.fecinicio))
      .filter(({ confirmed }) => !query.fecfin || confirmed <= Number(query.fecfin))
      .map(orderRow);
  }),

  AgregaOC: get(ORDER_KEYS, ({ customer, query, world }) => {
    // An open order is handed back instead of a second one being made, so repeating the request is
    // harmless.
    let cart = world.orders.find(({ owner, status }) => owner === customer.id && status === 'REC');
    if (!cart) {
      cart = newCart(world.nextId(), customer.id, query.moneda || undefined);
      // New orders go to the front, which is the order in which the list returns them.
      world.orders.unshift(cart);
    }
    return { ...accepted, id_ordencompra: cart.id };
  }),

  // Saves the open order; with the state "PROC" it places it. Placing it once more changes nothing.
  ModificarOC: get(ORDER_KEYS, (context) => {
    const { query, world } = context;
    const order = orderNamed(context, query.id_ordencompra);
    const placing = query.estado === 'PROC';
    if (!placing && query.estado !== 'REC') throw new Refusal(400, 'an order is saved as "REC" or "PROC"');
    if (order.status !== 'REC') return [placing ? accepted : refused('La orden ya fue procesada')];

    // A code stays on the order only while the app sends it along.
    const code = query.cupon === order.code?.text ? order.code : undefined;
    // The changes are collected apart from the order, so that a placement that fails its checks or
    // lacks units leaves the order as it was.
    const changes = { details: only(STORED, query), code };
    if (placing) {
      // The check sees a merged copy, so the amounts are compared with the details and code now
      // being sent, not with those saved before.
      checkPlacement({ ...order, ...changes }, query);
      if (order.lines.some(({ product, quantity }) => quantity > world.unitsFor(order, product)))
        return [refused('No hay unidades suficientes')];
    }
    // An undefined code is copied too, which is how a code that is no longer sent leaves the
    // order.
    Object.assign(order, changes);
    // Another maker's back end (`stranger.ts`) may return the amounts as they were sent, also those of the open order.
    if (placing || world.stranger)
      order.sentAmounts = {
        subtotal: Number(query.subtotal),
        tax: Number(query.impuesto),
        discount: Number(query.descuento),
        total: Number(query.total),
      };
    // This comes after the changes are written, because it may add a tracking number to the
    // details, which the assignment above would otherwise replace.
    if (placing) place(order, query, world);
    return [{ ...accepted, id_ordencompra: order.id }];
  }),

  EliminaOC: get(ORDER_KEYS, (context) => {
    const { orders } = context.world;
    const order = orderNamed(context, context.query.id_ordencompra);
    if (order.status !== 'REC') return [refused('La orden ya fue procesada')];
    orders.splice(orders.indexOf(order), 1);
    return [accepted];
  }),

  ValidaOC: get(ORDER_KEYS, (context) => [orderRow(orderNamed(context, context.query.id_ordencompra))]),
  ActivaOC: get(ORDER_KEYS, (context) => [orderRow(orderNamed(context, context.query.id_ordencompra))]),

  OCPago: get(ORDER_KEYS, (context) => {
    const order = orderNamed(context, context.query.id_ordencompra);
    return [{ ...accepted, montocobro: amountsOf(order).total, descripcion: `Compra en Quobi ${order.id}` }];
  }),

  // The request names nobody, so the answer is for the customer who last asked for their orders.
  '/velmora/API/estadoFastChkoutQuobi': get([], ({ world }) => [
    { estado: world.shopper?.fastCheckout ? 'S' : 'N' },
  ]),
};

/** What only a fault of the app gets wrong. */
function checkPlacement(order: Order, query: Query): void {
  // One line with units is enough; lines with a quantity of 0 are dropped later, when the order is
  // placed.
  if (!order.lines.some(({ quantity }) => quantity > 0)) throw new Refusal(400, 'the order has no units');
  if (query.pagada !== 'S' || !['efectivo', 'tarjeta', 'sinpe', 'cuotas'].includes(query.metodopago))
    throw new Refusal(400, 'a placed order is paid, in one of the known ways');

  const option = deliveryOptions.find(({ id }) => id === Number(query.id_flete));
  if (!option || query.id_direccion === '') throw new Refusal(400, 'a placed order needs its delivery');
  // Both sides must agree: a pickup without a branch code fails, and so does a branch code with
  // any other delivery.
  if (!!option.pickup !== (query.CodigoCCR !== ''))
    throw new Refusal(400, 'a pickup names its branch, and no other delivery does');

  // The sent total may differ from this one by at most 1 for each line, so with three lines a
  // difference of 3 passes and 4 is refused. A total that is no number fails too, because the
  // comparison is negated.
  const { delivery, total } = amountsOf(order);
  if (delivery !== option.amount && !(delivery === 0 && order.code?.kind === 'freeDelivery'))
    throw new Refusal(400, `the delivery costs ${option.amount}, not ${delivery}`);
  // Installments are rounded group by group.
  if (!(Math.abs(Number(query.total) - total) <= order.lines.length))
    throw new Refusal(400, `the order comes to ${total}, not to "${query.total}"`);
}

function place(order: Order, query: Query, { sold }: World): void {
  order.status = 'PROC';
  // In milliseconds, the unit in which the date filters of the order list compare.
  order.confirmed = Date.now();
  order.moving = true;
  order.placedTotal = Number(query.total);
  order.reservedUntil = undefined;
  order.lines = order.lines.filter(({ quantity }) => quantity > 0);
  for (const line of order.lines) {
    line.reserved = 0;
    // Adds to what was sold before: 4 units sold earlier and 2 in this line make 6.
    sold.set(line.product.code, (sold.get(line.product.code) ?? 0) + line.quantity);
  }
  if (order.details['envia'] === 'CCR') order.details['rastreoCCR'] = postalCode(order.id);
}
