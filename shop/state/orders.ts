import { type Product, pricesOf, productByCode, toCents } from '../catalogue';
import { deliveryOptions } from '../catalogue/data/delivery';
import { DAY, HOUR, MINUTE, atHour, workingDaysAfter } from '../clock';
import type { Code } from './codes';

export const ORDER_STATES = ['REC', 'PROC', 'ALISTO', 'EMP', 'RUTA', 'ENT'] as const;

export interface Order {
  id: number;
  /** The account that it belongs to. */
  owner: number;
  /** "REC" is the open order, the cart. */
  status: (typeof ORDER_STATES)[number];
  created: number;
  confirmed: number;
  /** What the app has stored with it (delivery, payment), under the names that it sends. */
  details: Record<string, string>;
  lines: OrderLine[];
  code?: Code;
  /** When the shop takes back the units that the open order holds. */
  reservedUntil?: number;
  /** It was placed while the shop runs, and travels; the orders of the past stay where they are. */
  moving?: boolean;
  /** What the app said that it costs when it was placed. */
  placedTotal?: number;
  /** What the app last sent as its amounts, once the shop has taken them over. */
  sentAmounts?: { subtotal: number; tax: number; discount: number; total?: number };
}

export interface OrderLine {
  sequence: number;
  product: Product;
  quantity: number;
  /** Of one unit, without tax. */
  price: number;
  /** Of the whole line, as is the total. */
  tax: number;
  total: number;
  /** Units held for it, until the order's `reservedUntil`. */
  reserved: number;
  returned: number;
}

export function newLine(product: Product, quantity: number, sequence: number): OrderLine {
  const { net, tax } = pricesOf(product);
  const lineTax = toCents(tax * quantity);
  const total = Math.round(net * quantity + lineTax);
  return { sequence, product, quantity, price: net, tax: lineTax, total, reserved: 0, returned: 0 };
}

export const unitsHeld = (order: Order, product: Product): number =>
  order.lines.find((line) => line.product === product)?.reserved ?? 0;

/** A step takes a minute, so that whoever tries the app can follow an order to the door and return it. */
export const STEP_TIME = MINUTE;

/** The states that the order has been through, and when it came to each. */
export function stepsOf({ confirmed, details, moving, status }: Order) {
  const promised = Number(details['fechaentrega']);
  const pastTimes = [
    confirmed,
    confirmed,
    confirmed + 2 * HOUR,
    confirmed + 5 * HOUR,
    atHour(8.2, status === 'ENT' ? promised : workingDaysAfter(confirmed, 1)),
    atHour(11.6, promised),
  ];
  return ORDER_STATES.slice(0, ORDER_STATES.indexOf(status) + 1).map((status, index) => ({
    status,
    time: moving ? confirmed + Math.max(0, index - 1) * STEP_TIME : (pastTimes[index] ?? confirmed),
  }));
}

/** Brings the order up to the present: a reservation runs out, and what was placed travels. */
export function moveOn(order: Order): void {
  if ((order.reservedUntil ?? Infinity) <= Date.now()) {
    for (const line of order.lines) line.reserved = 0;
    order.reservedUntil = undefined;
    // It stays so until the app saves the order again.
    order.details['TiempoVencido'] = 'S';
  }
  if (!order.moving) return;
  const steps = Math.floor((Date.now() - order.confirmed) / STEP_TIME);
  order.status = ORDER_STATES[ORDER_STATES.indexOf('PROC') + steps] ?? 'ENT';
  // Until the order arrives, `fechaentrega` is the date that the app sent when it placed the order.
  if (order.status === 'ENT') order.details['fechaentrega'] = String(stepsOf(order).at(-1)?.time);
}

export function lineDiscount({ code }: Order, { product, total }: OrderLine): number {
  const applies = code?.kind === 'percentOfLines' && code.category === product.category.code;
  return applies ? Math.round((total * code.percent) / 100) : 0;
}

/** The shop's own calculation. `discount` is that on the order as a whole, without those of its lines. */
export function amountsOf(order: Order) {
  const sum = (amountOf: (line: OrderLine) => number) =>
    toCents(order.lines.reduce((total, line) => total + amountOf(line), 0));
  const subtotal = sum(({ price, quantity }) => price * quantity);
  const tax = sum((line) => line.tax);
  const goods = Math.round(subtotal + tax);
  const delivery = Number(order.details['costoentrega'] ?? 0);
  const discount = orderDiscount(order.code, goods);
  const total = goods + delivery - discount - sum((line) => lineDiscount(order, line));
  return { subtotal, tax, goods, delivery, discount, total: order.placedTotal ?? total };
}

function orderDiscount(code: Code | undefined, goods: number): number {
  if (code?.kind === 'percent') return Math.round((goods * code.percent) / 100);
  if (!code || !('amount' in code) || ('minimum' in code && goods < code.minimum)) return 0;
  return Math.min(code.amount, goods);
}

/** What the order's code takes off the price of its goods. */
export function savingOf(order: Order): number {
  const { goods, delivery, total } = amountsOf(order);
  return goods + delivery - total;
}

/** Afterwards the order costs what the shop works out, not what the app has sent. */
export function setCode(order: Order, code?: Code): void {
  order.code = code;
  order.sentAmounts = undefined;
}

/** The texts that the app sends for the addresses in `accounts.ts`. */
const HOME = {
  id_direccion: '501',
  detalle_direccion:
    'SAN JOSE SAN JOSE CARMEN Aranjuez, 200 metros norte del parque, casa verde con portón blanco',
};
const BY_VAN = { ...HOME, envia: 'QUOBI', id_flete: '1', costoentrega: '2500' };
const WITHOUT_COST = { ...BY_VAN, id_flete: '3', costoentrega: '0' };
const BY_POST = { ...HOME, envia: 'CCR', id_flete: '4', costoentrega: '3390' };
const TO_OFFICE = {
  ...BY_VAN,
  id_direccion: '502',
  detalle_direccion:
    'HEREDIA HEREDIA HEREDIA Oficina, edificio de ladrillo frente a la farmacia, segundo piso',
};
const TO_DELETED_ADDRESS = { ...BY_VAN, id_direccion: '499', detalle_direccion: 'Curridabat, apartamento 4' };
const TO_BRANCH = {
  ...BY_POST,
  id_flete: '5',
  costoentrega: '1695',
  ProvinciaCCR: 'San José',
  CantonCCR: 'San José',
  SucursalCCR: 'Zapote',
  CodigoCCR: '1010',
};

const VISA = { metodopago: 'tarjeta', id_tarjeta: '601', alias_tc: '1111', marca_tc: 'Visa' };
const DELETED_CARD = { metodopago: 'tarjeta', id_tarjeta: '599', alias_tc: '5100', marca_tc: 'Mastercard' };
const CASH = { metodopago: 'efectivo', id_tarjeta: '603' };
const SINPE = { metodopago: 'sinpe' };
const INSTALLMENTS = { metodopago: 'cuotas', alias_tc: '4444' };

type Details = Order['details'];

/** The first demo customer's, the latest first; the last one is older than half a year. */
const PAST: [Order['status'], daysAgo: number, delivery: Details, payment: Details, codes: string[]][] = [
  ['PROC', 0.1, BY_VAN, CASH, ['1300010', '1300020']],
  ['ALISTO', 1, TO_OFFICE, SINPE, ['2100001']],
  ['EMP', 2, TO_BRANCH, VISA, ['1400012', '1700005']],
  ['RUTA', 3, WITHOUT_COST, VISA, ['1100030', '1300001', '1300040']],
  ['ENT', 9, BY_VAN, CASH, ['1300012', '1700001', '1300030', '1800004']],
  ['ENT', 24, BY_VAN, VISA, ['0100020']],
  ['ENT', 45, TO_OFFICE, INSTALLMENTS, ['0100001', '0100035']],
  ['ENT', 71, BY_POST, VISA, ['1400001', '1500011', '1800004', '1700002', '1300090']],
  ['ENT', 110, TO_BRANCH, SINPE, ['2200003', '2200030']],
  ['ENT', 165, TO_DELETED_ADDRESS, DELETED_CARD, ['1200001', '1200020', '1100040']],
  ['ENT', 230, TO_DELETED_ADDRESS, CASH, ['2100025']],
];

/** An open cart for each of the two demo customers, and the past orders of the first. */
export function seedOrders(): Order[] {
  const orders = PAST.map(([status, daysAgo, delivery, payment, codes], index): Order => {
    const id = 800_100 - index;
    const day = daysAgo < 1 ? Date.now() - daysAgo * DAY : atHour(9.3, Date.now() - daysAgo * DAY);
    const details: Details = { moneda: 'CRC', pagada: 'S', ...delivery, ...payment };
    const option = deliveryOptions.find(({ id }) => id === Number(details['id_flete']));
    details['fechaentrega'] = String(workingDaysAfter(day, option?.days ?? 0));
    if (details['envia'] === 'CCR') details['rastreoCCR'] = postalCode(id);
    const order = { id, owner: 1001, status, created: day, confirmed: day, details, lines: linesOf(codes) };
    return { ...order, sentAmounts: withDelivery(order) };
  });
  return [
    { ...newCart(800_101, 1001), lines: linesOf(['1300012', '1700001']) },
    { ...newCart(800_102, 1010), lines: linesOf(['0100032', '1700001']) },
    ...orders,
  ];
}

/** As the app places an order: the delivery is part of its subtotal and of its tax. */
function withDelivery(order: Order): Order['sentAmounts'] {
  const { tax: goodsTax, delivery, discount, total } = amountsOf(order);
  const tax = Math.round(goodsTax + delivery - delivery / 1.13);
  return { subtotal: total + discount - tax, tax, discount };
}

export function newCart(id: number, owner: number, currency = 'CRC'): Order {
  const now = Date.now();
  return { id, owner, status: 'REC', created: now, confirmed: now, details: { moneda: currency }, lines: [] };
}

/** The postal service's number for an order's parcel. */
export const postalCode = (orderId: number): string => `PY000${orderId}CR`;

const linesOf = (codes: string[]): OrderLine[] =>
  codes.flatMap((code, index) => {
    const product = productByCode(code);
    return product ? [newLine(product, 1 + (index % 2), index + 1)] : [];
  });
