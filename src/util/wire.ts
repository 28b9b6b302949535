import { StringUtils } from './string-utils';

/** One row of a reply of the shop, with the shop's own names. */
export type Row = Record<string, unknown>;

/** A record's fields and their names on the wire, in wire order. */
export type WireTable<T> = { readonly [F in keyof T]?: string };

/** The record under its wire names: every name of the table, in its order; what the record lacks is null. */
export function toWire<T extends object>(record: Partial<T> | null | undefined, table: WireTable<T>): Row {
  const row: Row = {};
  for (const field in table) row[table[field] as string] = record?.[field] ?? null;
  return row;
}

export function toQuery<T extends object>(
  record: Partial<T> | null | undefined,
  table: WireTable<T>,
): string {
  return StringUtils.objectToQueryString(toWire(record, table));
}

/** The table's fields, each as the row carries it; null where the row has no such name. */
export function fromWire<T extends object>(row: unknown, table: WireTable<T>): T {
  const source = (typeof row === 'object' && row !== null ? row : {}) as Row;
  const record: Row = {};
  for (const field in table) record[field] = source[table[field] as string] ?? null;
  return record as T;
}

/** One record per row, in order; a reply that is no list has no rows. */
export function fromRows<T>(rows: unknown, read: (row: Row) => T): T[] {
  return Array.isArray(rows) ? rows.map((row) => read(row)) : [];
}

/** How the requests of a resource are written, and the one record or the list of its reply read. */
export interface RecordMapper<R, T> {
  convertModelToRequest(request: R): string;
  convertResponseToModel(row: unknown): T;
}

export interface ListMapper<R, T> {
  convertModelToRequest(request: R): string;
  convertResponseListToModelList(rows: unknown): T[];
}

/** Reads the record of a reply. Null, false, 0 and the empty text hold none. */
export function optional<T>(read: (row: unknown) => T): (reply: unknown) => T | null {
  return (reply) => (reply ? read(reply) : null);
}

/** The same where a reply without a record is a failure. */
export function required<T>(read: (row: unknown) => T, failure: unknown): (reply: unknown) => T {
  return (reply) => {
    if (!reply) throw failure;
    return read(reply);
  };
}
