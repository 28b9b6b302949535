/*
 * Turns orders and their lines into the flat rows that the app receives, and finds the order that
 * a request means. The amounts are worked out from the order first and then overlaid with those
 * the app sent, where the order has any. A line's row joins what the line itself holds, such as
 * price and quantity, with the product's current stock and promotion, taken from the row that
 * product lists use.
 */
import { productPicture, productPictures } from '../pictures';
import { type RequestContext, Refusal } from '../resource';
import { type Order, type OrderLine, amountsOf, lineDiscount } from '../state/orders';
import type { World } from '../world';
import { productRow } from './product-row';

/**
 * The order resources accept these names as their query, and the query's type is derived from
 * them, so a name dropped here also disappears from that type.
 */
export const ORDER_KEYS = [
  'id_usuario',
  'token',
  'estado',
  'fecinicio',
  'fecfin',
  'fechacreacion',
  'fechaconfirmacion',
  'descuentocompratemprana',
  'moneda',
  'subtotal',
  'impuesto',
  'porcimpuesto',
  'descuento',
  'porcdescuento',
  'costoentrega',
  'total',
  'id_direccion',
  'metodopago',
  'id_tarjeta',
  'cupon',
  'cantarticulos',
  'fechaentrega',
  'id_ordencompra',
  'envia',
  'pagada',
  'numero_pago',
  'id_flete',
  'detalle_direccion',
  'alias_tc',
  'marca_tc',
  'rastreoCCR',
  'NumeroEnvio',
  'ProvinciaCCR',
  'CantonCCR',
  'SucursalCCR',
  'CodigoCCR',
  'TiempoVencido',
  'KountSession',
  'IA_Activo',
  'Texto_IA_1',
  'Texto_IA_2',
  'Fondo_IA',
] as const;

export const LINE_KEYS = [
  'id_usuario',
  'token',
  'id_ordencompra',
  'articulo',
  'secuencia',
  'cantidad',
  'precio',
  'subtotal',
  'impuesto',
  'descuento',
  'totallinea',
] as const;

const STATUS_LABELS: Record<Order['status'], string> = {
  REC: 'Recibida',
  PROC: 'Facturada',
  ALISTO: 'En alisto',
  EMP: 'Empacada',
  RUTA: 'En ruta',
  ENT: 'Entregada',
};

/** The order that a request names; the app asks only about the customer's own. */
export function orderNamed({ customer, world }: RequestContext, id: string): Order {
  // Text that is no number becomes NaN, which equals no id, so it ends in the same 404 as an order
  // of another customer.
  const order = world.orders.find((order) => order.id === Number(id) && order.owner === customer.id);
  if (!order) throw new Refusal(404, `this customer has no order "${id}"`);
  return order;
}

export function orderRow(order: Order) {
  // These four leave the row under names with a small first letter, so they are taken out here to
  // keep the capitalised ones from being spread into it as well.
  const { ProvinciaCCR, CantonCCR, SucursalCCR, CodigoCCR, ...details } = order.details;
  // The later spread wins: amounts that were sent replace the computed ones, and an order without
  // them adds nothing. The sent amounts hold no delivery cost, so that one is still the computed
  // one.
  const { subtotal, tax, delivery, discount, total } = { ...amountsOf(order), ...order.sentAmounts };
  return {
    ...details,
    id_ordencompra: order.id,
    estado: order.status,
    etiqueta_estado: STATUS_LABELS[order.status],
    fechacreacion: order.created,
    fechaconfirmacion: order.confirmed,
    subtotal,
    impuesto: tax,
    descuento: discount,
    costoentrega: delivery,
    total,
    cupon: order.code?.text ?? null,
    cantarticulos: order.lines.reduce((sum, { quantity }) => sum + quantity, 0),
    provinciaCCR: ProvinciaCCR,
    cantonCCR: CantonCCR,
    sucursalCCR: SucursalCCR,
    codigoCCR: CodigoCCR,
    ...(order.code && {
      subtotal_cupon: subtotal,
      impuesto_cupon: tax,
      costoentrega_cupon: delivery,
      total_cupon: total,
    }),
    TiempoVencido: details['TiempoVencido'] || 'N',
    IA_Activo: 'S',
    Texto_IA_1: '<b>Invitá a un amigo</b>',
    Texto_IA_2: 'y ganen los dos',
    Fondo_IA: '2471a3',
  };
}

export function lineRow(order: Order, line: OrderLine, world: World) {
  const { product } = line;
  // The visitor only decides the wish-list flag, which is not copied below, so none is needed.
  const row = productRow(product, { world, visitor: undefined });
  return {
    articulo: product.code,
    secuencia: line.sequence,
    cantidad: line.quantity,
    precio: line.price,
    impuesto: line.tax,
    descuento: lineDiscount(order, line),
    totallinea: line.total,
    descripcion: product.name,
    // The pictures of a distributor's product all stand in this field.
    imagen: product.externalSku ? productPictures(product).join(';') : productPicture(product),
    multimedio: row.multimedio,
    espromo: row.espromo,
    finalizapromo: row.finalizapromo,
    diasdisponible: row.diasdisponible,
    udsdisponibles: row.udsdisponibles,
    cant_devuelta: line.returned,
    sku: row.sku,
    tasacero: row.tasacero,
  };
}
