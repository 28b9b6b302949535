/** What the return of a charge needs. It is stored, so it never holds card data. */
export type Receipt = Readonly<Record<string, string | number | null>>;

/** Which charges of a method can be returned: none, those that were answered, or also those that were not. */
export type Returns = 'none' | 'answered' | 'all';

/** One request for money. One that was refused is not kept. */
export interface Charge {
  id: string;
  method: string;
  returns: Returns;
  amount: number;
  months: number;
  /** A charge that stays "sent" has an unknown outcome; a "disputed" one failed but may have taken the money. */
  state: 'sent' | 'accepted' | 'disputed';
  authorization?: string;
  receipt: Receipt;
  returned?: true;
  /** The cart has told the customer that it could not be returned. */
  reported?: true;
  /** The customer knows of it and chose to pay again: from then on it is the call centre's matter. */
  waived?: true;
}

/** The charges of one order or gift card, as they are stored. */
export interface LedgerEntry<T = unknown> {
  orderId: string;
  /** Present once the charges cover the total. */
  authorization?: string;
  userId: number;
  /** Grows with each write: of several copies the latest counts. */
  revision: number;
  /** The way to pay of the latest attempt; only its charges count towards the total. */
  method: string;
  total: number;
  charges: readonly Charge[];
  /** What is bought, as it must be saved. */
  record: T;
}

const isOpen = ({ returned, waived }: Charge) => !returned && !waived;

/** The charges that count towards the total. */
export const heldCharges = ({ charges, method }: Pick<LedgerEntry, 'charges' | 'method'>): Charge[] =>
  charges.filter((charge) => charge.method === method && charge.state === 'accepted' && isOpen(charge));

/** Added up in cents: fractions of a colón would otherwise miss a total that they make exactly. */
export const sumOf = (parts: readonly { amount: number }[]): number =>
  parts.reduce((cents, { amount }) => cents + Math.round(amount * 100), 0) / 100;

/** The authorization of the last charge, once they cover the total. */
export function authorizationOf(
  entry: Pick<LedgerEntry, 'charges' | 'method' | 'total'>,
): string | undefined {
  const held = heldCharges(entry);
  return sumOf(held) >= entry.total ? held.at(-1)?.authorization : undefined;
}

/** Money that was taken, or may have been, and has not been given back although it can be. */
export const isUnreturned = (charge: Charge): boolean =>
  isOpen(charge) && charge.state !== 'sent' && charge.returns !== 'none';

export const isToReturn = (charge: Charge): boolean =>
  isUnreturned(charge) || (isOpen(charge) && charge.returns === 'all');

export const isUnknown = ({ state, waived }: Charge): boolean => state === 'sent' && !waived;
