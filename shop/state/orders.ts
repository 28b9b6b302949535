import { type Product, pricesOf, productByCode, toCents } from '../catalogue';
import { DAY } from '../clock';

export interface Order {
  id: number;
  /** The account that it belongs to. */
  owner: number;
  /** "REC" is the open order, the cart. */
  status: 'REC' | 'PROC' | 'ALISTO' | 'EMP' | 'RUTA' | 'ENT';
  created: number;
  confirmed: number;
  /** What the app has stored with it (delivery, payment), under the wire names. */
  details: Record<string, string>;
  lines: OrderLine[];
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
  returned: number;
}

export function newLine(product: Product, quantity: number, sequence: number): OrderLine {
  const { net, tax } = pricesOf(product);
  const lineTax = toCents(tax * quantity);
  return {
    sequence,
    product,
    quantity,
    price: net,
    tax: lineTax,
    total: Math.round(net * quantity + lineTax),
    returned: 0,
  };
}

/** An open cart and some past orders of the customer who has a past. */
export function seedOrders(): Order[] {
  const details = {
    moneda: 'CRC',
    metodopago: 'tarjeta',
    id_tarjeta: '601',
    alias_tc: '1111',
    marca_tc: 'Visa',
    id_direccion: '501',
    detalle_direccion: 'San José, Aranjuez, casa verde con portón blanco',
    pagada: 'S',
  };
  const past: [Order['status'], daysAgo: number, codes: string[]][] = [
    ['RUTA', 2, ['1100030', '1300001', '1300040']],
    ['ENT', 24, ['1000020']],
    ['ENT', 71, ['1400001', '1500010', '1800004', '1700002', '1300090']],
  ];
  const orders = past.map(([status, daysAgo, codes], index): Order => {
    const day = Date.now() - daysAgo * DAY;
    return {
      id: 800_100 - index,
      owner: 1001,
      status,
      created: day,
      confirmed: day,
      details,
      lines: linesOf(codes),
    };
  });
  const now = Date.now();
  const cart: Order = {
    id: 800_101,
    owner: 1001,
    status: 'REC',
    created: now,
    confirmed: now,
    details: { moneda: 'CRC' },
    lines: linesOf(['1300012', '1700001']),
  };
  return [cart, ...orders];
}

const linesOf = (codes: string[]): OrderLine[] =>
  codes.flatMap((code, index) => {
    const product = productByCode(code);
    return product ? [newLine(product, 1 + (index % 2), index + 1)] : [];
  });
