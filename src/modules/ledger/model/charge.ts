/** What the return of a charge needs. It is stored, so it has no more of a card than the last four digits. */
export type Receipt = Readonly<Record<string, string | number | null>>;

export type ChargeState =
  /** SINPE Móvil transfers that are not paired with the purchase, mostly because they do not cover it yet. */
  | 'waiting'
  /** No outcome is known: the bank is being asked, or its answer never came. */
  | 'sent'
  | 'accepted'
  /** It failed, but may have taken the money all the same. */
  | 'disputed'
  /** The customer knows that it is open: its outcome is unknown, or it could not be returned. */
  | 'told'
  /** The customer knows of it and chose to pay again: from then on it is the call centre's matter. */
  | 'waived';

/** Money that a payer has sent beforehand, and that has not been taken. */
export interface Transfer {
  reference: string;
  amount: number;
  /** The purchase is paid without it. */
  isSpare?: boolean;
}

/**
 * One request for money, or what one payer has sent beforehand. A request is not kept if it has surely taken no money,
 * or if its money has been returned.
 */
export interface Charge {
  id: string;
  method: string;
  amount: number;
  months: number;
  state: ChargeState;
  /** Whether what is known of it is enough to give it back. */
  returnable: boolean;
  authorization?: string;
  receipt: Receipt;
  /** The references of its transfers, only in the state `waiting`. */
  references?: readonly string[];
}

export type PlacingStage =
  /** The shop has been asked to place it, and may have done so without an answer. */
  | 'placing'
  /** The shop has it. What follows, such as a distributor's order, is not done yet. */
  | 'placed'
  /** All is done. What is left here is money that did not pay for it. */
  | 'closed';

/** A purchase, from its first charge or its final save on. */
export interface LedgerEntry<T = unknown> {
  orderId: string;
  /** Present once the charges cover the total. */
  authorization?: string;
  /** Absent until the final save. */
  stage?: PlacingStage;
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

/** Paid, or in the shop's hands: it is placed as it stands, and nothing of it may change. */
export const isSettled = (entry: LedgerEntry | null): boolean => !!(entry?.authorization || entry?.stage);

/** The charges that count towards the total. */
export const heldCharges = ({ charges, method }: Pick<LedgerEntry, 'charges' | 'method'>): Charge[] =>
  charges.filter((charge) => charge.method === method && charge.state === 'accepted');

/** Added up in cents: fractions of a colón would otherwise miss a total that they make exactly. */
export const sumOf = (parts: readonly { amount: number }[]): number =>
  parts.reduce((cents, { amount }) => cents + Math.round(amount * 100), 0) / 100;

/** What is left of the total. */
export const restOf = (total: number, parts: readonly { amount: number }[]): number =>
  Math.max(0, sumOf([{ amount: total }, ...parts.map(({ amount }) => ({ amount: -amount }))]));

/** The authorization of the last charge, once they cover the total. */
export function authorizationOf(
  entry: Pick<LedgerEntry, 'charges' | 'method' | 'total'>,
): string | undefined {
  const held = heldCharges(entry);
  return sumOf(held) >= entry.total ? held.at(-1)?.authorization : undefined;
}

/**
 * Returns the charges of this method that reduce the amount due, including those without a known outcome. Waiting
 * transfers come first.
 */
export function arrived(charges: readonly Charge[], method: string): Charge[] {
  const sent = charges.filter((charge) => charge.method === method && charge.state !== 'waived');
  const waiting = sent.filter(({ state }) => state === 'waiting');
  // A payment pairs the waiting transfers of one payer only, so just the largest sum counts.
  const largest = waiting.sort((one, other) => other.amount - one.amount).slice(0, 1);
  return [...largest, ...sent.filter(({ state }) => state !== 'waiting')];
}

/**
 * What has to happen to a charge of a purchase that is not settled: give it back; tell the customer, once, that
 * its outcome is unknown; ask them before they pay again; or let it wait for the next payment of its kind.
 */
export function nextStep({ state, returnable }: Charge): 'return' | 'tell' | 'ask' | 'wait' | 'nothing' {
  if (state === 'waived') return 'nothing';
  if (returnable) return 'return';
  if (state === 'accepted' || state === 'waiting') return 'wait';
  return state === 'told' ? 'ask' : 'tell';
}
