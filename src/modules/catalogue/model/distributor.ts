import {
  asBoolean,
  asNumber,
  Field,
  fromRows,
  fromWire,
  readNumber,
  readText,
  ReplyTable,
  rowOf,
} from '@/util/wire';

export interface ExternalOrderLine {
  sku: string;
  quantity: number;
  provider: string;
  amount: number;
}

/** The maker's own number and name of a product. */
export interface MakerPart {
  part: string;
  brand: string;
}

/** The first picture: a distributor's product comes with all its pictures in one field. */
export const asPicture = (name: string): Field<string> => ({
  name,
  read: (addresses) => readText(addresses)?.split(';')[0] ?? null,
});

/** From a distributor's record in either of its forms; null when it does not say. */
export function unitsInStock(response: unknown): number | null {
  const { InStock, data } = rowOf(response);
  const units = readNumber(InStock);
  return (units || readNumber(rowOf(data)['INSTOCK'])) ?? units;
}

/** From a distributor's record in either of its forms; null when it does not say. */
export function makerPart(response: unknown): MakerPart | null {
  const { INSTOCK, MPN, BRAND, Mpn, Brand } = rowOf(rowOf(response)['data'] ?? response);
  const [part, brand] = (INSTOCK ? [MPN, BRAND] : [Mpn, rowOf(Brand)['Description']]).map(readText);
  return part && brand ? { part, brand } : null;
}

export interface OrderStock {
  outcome: 'available' | 'short' | 'unknown';
  /** In the order in which they were asked for; `units` is null where the distributor does not tell them. */
  lines: readonly { isShort: boolean; units: number | null }[];
}

const stockLine: ReplyTable<{ overRange: boolean | null; units: number | null }> = {
  overRange: asBoolean('overRange'),
  units: asNumber('InStock'),
};

/**
 * Reads the response about an order's lines. It comes as their list, or as a record that says in `status`
 * whether the check ran and holds the list as `data`.
 */
export function orderStock(response: unknown): OrderStock {
  const { status, data } =
    Array.isArray(response) && response.length > 0 ? { status: 'success', data: response } : rowOf(response);
  if (status !== 'success' || !Array.isArray(data)) return { outcome: 'unknown', lines: [] };
  const lines = fromRows(data, (row) => fromWire(row, stockLine)).map(({ overRange, units }) => ({
    isShort: !!overRange || (units ?? 1) <= 0,
    units,
  }));
  return { outcome: lines.some(({ isShort }) => isShort) ? 'short' : 'available', lines };
}
