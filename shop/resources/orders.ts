import { toCents } from '../catalogue';
import { productPicture } from '../pictures';
import { type Resources, get } from '../resource';
import type { Order, OrderLine } from '../state/orders';
import type { World } from '../world';
import { productRow } from './product-row';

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

export const orders: Resources = {
  ConsultaOC: get(ORDER_KEYS, ({ customer, query, world }) =>
    world.orders
      .filter(({ owner }) => owner === customer.id)
      .filter(({ status }) => query.estado === '' || status === query.estado)
      .filter(({ confirmed }) => !query.fecinicio || confirmed >= Number(query.fecinicio))
      .filter(({ confirmed }) => !query.fecfin || confirmed <= Number(query.fecfin))
      .map(orderRow),
  ),

  AgregaOC: get(ORDER_KEYS, ({ customer, query, world }) => {
    let cart = world.orders.find(({ owner, status }) => owner === customer.id && status === 'REC');
    if (!cart) {
      const now = Date.now();
      cart = {
        id: world.nextId(),
        owner: customer.id,
        status: 'REC',
        created: now,
        confirmed: now,
        details: { moneda: query.moneda || 'CRC' },
        lines: [],
      };
      world.orders.unshift(cart);
    }
    return { estado: 0, mensaje: '', id_ordencompra: cart.id };
  }),

  ConsultaDetOC: get(LINE_KEYS, ({ customer, query, world }) => {
    const order = world.orders.find(({ id }) => id === Number(query.id_ordencompra));
    return order?.owner === customer.id ? order.lines.map((line) => lineRow(line, world)) : [];
  }),
};

export function orderRow({ id, status, created, confirmed, details, lines }: Order) {
  const subtotal = toCents(lines.reduce((sum, { price, quantity }) => sum + price * quantity, 0));
  const tax = toCents(lines.reduce((sum, line) => sum + line.tax, 0));
  const delivery = Number(details['costoentrega'] ?? 0);
  return {
    ...details,
    id_ordencompra: id,
    estado: status,
    etiqueta_estado: STATUS_LABELS[status],
    fechacreacion: created,
    fechaconfirmacion: confirmed,
    subtotal,
    impuesto: tax,
    costoentrega: delivery,
    total: Math.round(subtotal + tax + delivery),
    cantarticulos: lines.reduce((sum, { quantity }) => sum + quantity, 0),
    TiempoVencido: 'N',
    IA_Activo: 'S',
    Texto_IA_1: '<b>Invitá a un amigo</b>',
    Texto_IA_2: 'y ganen los dos',
    Fondo_IA: '2471a3',
  };
}

export function lineRow({ product, ...line }: OrderLine, world: World) {
  const row = productRow(product, { world, visitor: undefined });
  return {
    articulo: product.code,
    secuencia: line.sequence,
    cantidad: line.quantity,
    precio: line.price,
    impuesto: line.tax,
    descuento: 0,
    totallinea: line.total,
    descripcion: product.name,
    imagen: productPicture(product),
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
