import { StringUtils } from './string-utils';

/** One row of a response of the shop, with the shop's own names. */
export type Row = Record<string, unknown>;

/** A field's name on the wire, and how its value is read: null for whatever is absent or unreadable. */
export interface Field<V> {
  readonly name: string;
  readonly read: (value: unknown) => V | null;
}

/** A record's fields and their names in a request, in wire order. */
export type WireTable<T> = { readonly [F in keyof T]?: string | Field<unknown> };

/** The fields of a response and their names. A bare name is read as text; every other type names its conversion. */
export type ReplyTable<T> = {
  readonly [F in keyof T]?: Field<NonNullable<T[F]>> | (NonNullable<T[F]> extends string ? string : never);
};

/** Reads a text or a number as text. For an empty value, the shop may send blanks or the word "null". */
export function readText(value: unknown): string | null {
  if (value === 'null') return null;
  if (typeof value === 'string') return value.trim() && value;
  return typeof value === 'number' ? String(value) : null;
}

/** Unused fields may hold 0 in place of nothing. */
const isUnused = (value: unknown): boolean => ['', '0'].includes(StringUtils.toText(value).trim());

/** A code or id in whatever form the shop has given it, to be sent back as it came. */
export function readCode(value: unknown): string | null {
  return isUnused(value) ? null : readText(value);
}

/** What a code is compared by: one list may hold it as a number, without the zeros in front. It is never sent. */
export const codeKey = (code: string | null | undefined): string => (code ?? '').replace(/^0+/, '');

/** The texts of a list, without its blank and unreadable entries. */
export function readTexts(value: unknown): string[] {
  return Array.isArray(value)
    ? value.map((entry) => readText(entry) ?? '').filter(StringUtils.isNotEmpty)
    : [];
}

/** A value that is there but is no number, as opposed to an absent or blank one. */
export function isUnreadableNumber(value: unknown): boolean {
  const isBlank = typeof value === 'string' ? value.trim() === '' : value === null || value === undefined;
  return !isBlank && readNumber(value) === null;
}

export function readNumber(value: unknown): number | null {
  // Not every text that JavaScript takes for a number is one: "12E4" may be an authorization.
  const number =
    typeof value === 'string' && /^\s*[-+]?(\d+\.?\d*|\.\d+)\s*$/.test(value) ? Number(value) : value;
  return typeof number === 'number' && Number.isFinite(number) ? number : null;
}

/** Milliseconds since the epoch, from a number, from digits, or from an ISO date. */
function readTime(value: unknown): number | null {
  const isIso = typeof value === 'string' && /^\d{4}-\d\d-\d\d/.test(value);
  // A day without a time would be taken as UTC, which in Costa Rica is the evening before.
  const time = isIso ? Date.parse(value.length === 10 ? `${value}T00:00` : value) : readNumber(value);
  return time === null ? null : readNumber(new Date(time).getTime());
}

/** "S" or "N", for which a shop may send true or false. */
export function readFlag(value: unknown): string | null {
  return typeof value === 'boolean' ? (value ? 'S' : 'N') : readText(value);
}

function readBoolean(value: unknown): boolean | null {
  return value === true || value === 'true' ? true : value === false || value === 'false' ? false : null;
}

export const asCode = (name: string): Field<string> => ({ name, read: readCode });
export const asKey = (name: string): Field<string> => ({ name, read: (value) => codeKey(readCode(value)) });
/** An id that the record holds as a number. */
export const asId = (name: string): Field<number> => ({ name, read: (value) => readNumber(value) || null });
export const asNumber = (name: string): Field<number> => ({ name, read: readNumber });
export const asTime = (name: string): Field<number> => ({ name, read: readTime });
export const asFlag = (name: string): Field<string> => ({ name, read: readFlag });
export const asBoolean = (name: string): Field<boolean> => ({ name, read: readBoolean });
export const asTexts = (name: string): Field<string[]> => ({ name, read: readTexts });

/** A record within the row. */
export const asRecord = <T extends object>(name: string, table: NoInfer<ReplyTable<T>>): Field<T> => ({
  name,
  read: (value) => fromWire<T>(value, table),
});

/** A list of records within the row; empty when there is none. */
export const asList = <T extends object>(name: string, table: NoInfer<ReplyTable<T>>): Field<T[]> => ({
  name,
  read: (rows) => fromRows(rows, (row) => fromWire<T>(row, table)),
});

/** The record under its wire names: every name of the table, in its order; what the record lacks is null. */
export function toWire<T extends object>(record: Partial<T> | null | undefined, table: WireTable<T>): Row {
  const row: Row = {};
  for (const key in table) row[fieldOf(table[key]).name] = record?.[key] ?? null;
  return row;
}

export function toQuery<T extends object>(
  record: Partial<T> | null | undefined,
  table: WireTable<T>,
): string {
  return StringUtils.objectToQueryString(toWire(record, table));
}

/** The table's fields, each with the type that the record declares, whatever JSON type has arrived. */
export function fromWire<T extends object>(row: unknown, table: ReplyTable<T>): T {
  const source = rowOf(row);
  const record: Row = {};
  for (const key in table) {
    const { name, read } = fieldOf(table[key]);
    record[key] = read(source[name]);
  }
  return record as T;
}

/** One record per row, in order; a response that is no list has no rows. */
export function fromRows<T>(rows: unknown, read: (row: Row) => T): T[] {
  return Array.isArray(rows) ? rows.map((row) => read(rowOf(row))) : [];
}

/** The response without the blank row in which a list may end. One that stands alone says that there is nothing. */
export function withoutBlankEnd(rows: unknown): unknown {
  return Array.isArray(rows) && rows.length > 1 && Object.values(rowOf(rows.at(-1))).every(isUnused)
    ? rows.slice(0, -1)
    : rows;
}

export const rowOf = (value: unknown): Row =>
  typeof value === 'object' && value !== null ? (value as Row) : {};

const fieldOf = (entry: unknown): Field<unknown> =>
  typeof entry === 'string' ? { name: entry, read: readText } : (entry as Field<unknown>);

/** How the requests of a resource are written, and the one record or the list of its response read. */
export interface RecordMapper<R, T> {
  convertModelToRequest: (request: R) => string;
  convertResponseToModel: (row: unknown) => T;
}

export interface ListMapper<R, T> {
  convertModelToRequest: (request: R) => string;
  convertResponseListToModelList: (rows: unknown) => T[];
}

/** The mapper of two tables; a function takes the second one's place where a row needs more than a table. */
export function mapper<R extends object, T extends object>(
  request: WireTable<R>,
  reply: ReplyTable<T> | ((row: unknown) => T),
): RecordMapper<Partial<R>, T> & ListMapper<Partial<R>, T> {
  const read = typeof reply === 'function' ? reply : (row: unknown) => fromWire(row, reply);
  return {
    convertModelToRequest: (record) => toQuery(record, request),
    convertResponseToModel: read,
    convertResponseListToModelList: (rows) => fromRows(rows, read),
  };
}

/** The mapper of a resource that responds with a bare text in place of a row. */
export function textMapper<R extends object>(request: WireTable<R>): RecordMapper<Partial<R>, string | null> {
  return { convertModelToRequest: (record) => toQuery(record, request), convertResponseToModel: readText };
}

/** Reads the record of a response. Null, false, 0 and the empty text hold none. */
export function optional<T>(read: (row: unknown) => T): (reply: unknown) => T | null {
  return (reply) => (reply ? read(reply) : null);
}

/** Reads the record of a response; one that holds none is a failure. */
export function required<Row, T>(
  read: (row: Row) => T,
  message = 'Respuesta vacía',
): (reply: Row | null | undefined) => T {
  return (reply) => {
    if (!reply) throw new Error(message);
    return read(reply);
  };
}
