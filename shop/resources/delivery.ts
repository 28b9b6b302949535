/*
 * Covers delivery from the choice of a carrier to the tracking of an order. Options depend on the
 * province of the chosen address, branches are narrowed from province to canton to office, and the
 * usual option is remembered on the account. Both kinds of tracking build on `stepsOf`: one lists
 * every step with the shop's own status, the other translates the steps into postal events and
 * leaves out those that have none.
 */
import { toCents } from '../catalogue';
import {
  type DeliveryOption,
  OWN_DELIVERY_PROVINCES,
  branches,
  deliveryOptions,
} from '../catalogue/data/delivery';
import { DAY, localTime, workingDaysAfter } from '../clock';
import { type Resources, Refusal, get } from '../resource';
import { type Order, stepsOf } from '../state/orders';
import { ORDER_KEYS, orderNamed } from './order-rows';
import { SESSION_KEYS, accepted, accountNamed, orBlank } from './rows';

const BRANCH_KEYS = [...SESSION_KEYS, 'provincia', 'canton'] as const;

/** What the postal service calls the states of an order that it delivers. */
const POSTAL_EVENTS: Partial<Record<Order['status'], { UNIDAD: string; EVENTO: string; ESTADO: string }>> = {
  PROC: { UNIDAD: '', EVENTO: 'Envío anunciado', ESTADO: 'EN PREPARACIÓN' },
  EMP: { UNIDAD: 'Centro postal de Zapote', EVENTO: 'Paquete recibido', ESTADO: 'ADMITIDO' },
  RUTA: { UNIDAD: 'Centro postal de Zapote', EVENTO: 'Salió hacia su destino', ESTADO: 'EN DISTRIBUCIÓN' },
  ENT: { UNIDAD: 'Oficina de destino', EVENTO: 'Paquete entregado', ESTADO: 'ENTREGADO' },
};

/** How an order can travel, and how far it has come. */
export const delivery: Resources = {
  ConsultaFletesV3: get([...SESSION_KEYS, 'id_ordencompra', 'id_direccion'], (context) => {
    const { customer, query } = context;
    // With no order there is no address to judge by, so every option is shown as if the shop's own
    // van could come.
    if (query.id_ordencompra === '') return deliveryOptions.map((option) => optionRow(option, true));
    orderNamed(context, query.id_ordencompra);
    const address = customer.addresses.find(({ id_direccion: id }) => id === Number(query.id_direccion));
    // Without a matching address the province is blank; the filter below then offers nothing,
    // because it tests `address` first.
    const byVan = OWN_DELIVERY_PROVINCES.includes(address?.provincia ?? '');
    // In a province with own delivery all options remain; elsewhere only those of the carrier
    // "CCR".
    const offered = deliveryOptions.filter(({ carrier }) => address && (byVan || carrier === 'CCR'));
    return orBlank(
      offered.map((option) => optionRow(option, byVan)),
      ['id_flete'],
    );
  }),

  '/velmora/API/TraeTipoEntUsr': get(['id_usuario'], ({ query, world }) => [
    { id_flete: accountNamed(world, query.id_usuario).usualDelivery ?? 0 },
  ]),

  '/velmora/API/CambiaTipoEntUsr': get(['id_usuario', 'id_flete'], ({ query, world }) => {
    const option = deliveryOptions.find(({ id }) => id === Number(query.id_flete));
    // Checked before the account is touched, so a wrong id leaves the earlier choice in place.
    if (!option) throw new Refusal(404, `there is no delivery option "${query.id_flete}"`);
    accountNamed(world, query.id_usuario).usualDelivery = option.id;
    return [accepted];
  }),

  ConsultaProvinciasCCR: get(BRANCH_KEYS, () =>
    [...new Set(branches.map(({ provincia }) => provincia))].map((provincia) => ({ provincia })),
  ),

  ConsultaCantonesCCR: get(BRANCH_KEYS, ({ query: { provincia } }) => {
    const cantons = branches.filter((branch) => branch.provincia === provincia).map(({ canton }) => canton);
    // Several branches can share a canton; the set keeps one of each, in the order in which they
    // first appear.
    return [...new Set(cantons)].map((canton) => ({ provincia, canton }));
  }),

  ConsultaSucursalesCCR: get(BRANCH_KEYS, ({ query }) =>
    branches.filter(({ provincia, canton }) => provincia === query.provincia && canton === query.canton),
  ),

  SeguimientoOC: get(ORDER_KEYS, (context) => {
    const order = orderNamed(context, context.query.id_ordencompra);
    // The delivery date is the one stored on the order if it is a number other than 0. A missing
    // one becomes NaN, and the date is then three working days after confirmation.
    return stepsOf(order).map(({ status, time }) => ({
      estado: status,
      etiqueta: '',
      comentario: status === 'RUTA' ? 'El repartidor llamará antes de llegar' : '',
      fecha: time,
      fechaentrega: Number(order.details['fechaentrega']) || workingDaysAfter(order.confirmed, 3),
    }));
  }),

  TrazabilidadPedidos: get(ORDER_KEYS, ({ customer, query, world }) => {
    // Searches all orders by tracking number, not by order id, so the owner has to be compared
    // afterwards. An unknown number and another customer's order get the same blank answer.
    const order = world.orders.find(({ details }) => details['rastreoCCR'] === query.NumeroEnvio);
    if (order?.owner !== customer.id) return { listadoField: '' };
    const events = stepsOf(order)
      .filter(({ status }) => POSTAL_EVENTS[status])
      .map(({ status, time }) => ({
        ...POSTAL_EVENTS[status],
        FECHA_HORA: localTime(time),
        RECIBIDO_POR: status === 'ENT' ? customer.profile.nombre : '',
      }));
    // The events travel as JSON text inside a JSON field, so the caller has to parse twice; an
    // order with no postal events yet gives "[]", not a blank.
    return { listadoField: JSON.stringify(events) };
  }),
};

/**
 * The tax is already inside the amount and is worked out backwards: of 2260, 2260 / 1.13 = 2000 is
 * the net price and 260 the tax. `fechaentrega` is a distance from now in days, not a date, and
 * may exceed `days` when non-working days lie between.
 */
function optionRow({ amount, days, ...option }: DeliveryOption, byVan: boolean) {
  // Read once, so that both uses below measure from the same moment.
  const now = Date.now();
  return {
    id_flete: option.id,
    descripcion: option.name,
    metodopago: option.takesCash ? 'TARJETA, EFECTIVO' : 'TARJETA',
    monto: amount,
    impuesto: toCents(amount - amount / 1.13),
    moneda: 'CRC',
    envia: option.carrier,
    entrega: String(days),
    fechaentrega: (workingDaysAfter(now, days) - now) / DAY,
    sucursal: option.pickup ? 'Oficina por escoger' : '',
    diasHabiles: days,
    etiquetaDias: days === 1 ? '1 día hábil' : `${days} días hábiles`,
    opcionEntrega: option.later ? 'F' : 'O',
    etiqueta: option.tag ?? '',
    quobiDisponible: byVan ? 'S' : 'N',
  };
}
