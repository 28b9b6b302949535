import { Charge, Receipt, Transfer } from '@/modules/ledger/model/charge';
import { timeLimits } from '@/platform/http/native-http';

/** The `months` of a payment without a lender. With one, 0 months are paid at once. */
export const SINGLE_PAYMENT = -1;

/** A part of the total that is charged by itself. */
export interface Group {
  months: number;
  amount: number;
}

/** What a payer was found to have sent beforehand. */
export interface Waiting {
  payer: string;
  sent: readonly Transfer[];
}

/** What became of a charge. `Reason` is what a method says about a refusal; the flow only passes it on. */
export type Outcome<Reason> =
  | { kind: 'accepted'; authorization: string; receipt?: Receipt; waiting?: Waiting }
  /** With a receipt, the money may have been taken all the same and is returned. */
  | { kind: 'refused'; reason: Reason; receipt?: Receipt; waiting?: Waiting }
  | { kind: 'unknown'; reason?: Reason; waiting?: Waiting };

/** Nothing has been charged yet: the bank wants a further step first. */
export type Pending<Step> = Step extends object ? { kind: 'pending'; step: Step } : never;

/**
 * The only way for a method to move money: the charge is noted, `request` sends it, and its outcome is stored
 * before the method goes on. A request that rejects has an unknown outcome.
 */
export type Send = <Reason, Step = never>(
  charge: { amount: number; receipt?: Receipt },
  request: () => Promise<Outcome<Reason> | Pending<Step>>,
) => Promise<Outcome<Reason> | Pending<Step>>;

/** A way to pay. */
export interface PaymentMethod<Reason = unknown> {
  readonly name: string;
  /**
   * Which of its charges can be returned: none, those that were answered, or also those that were not. What
   * cannot be returned stays in the ledger, and counts at the next payment with this method.
   */
  readonly returns: 'none' | 'answered' | 'all';
  /** Absent where nothing is paid in advance. `held` are the charges that count already. */
  charge?(group: Group, send: Send, held: readonly Charge[]): Promise<Outcome<Reason>>;
  /** Runs in place of the charges when stored ones cover the total already. */
  covered?(authorization: string): void;
  /** Rejects unless the money has been given back. */
  refund?(charge: Charge): Promise<void>;
}

/** How long a return may take. Once the customer has been told of the charge, each repetition only holds them up. */
export const refundLimit = ({ state }: Charge): number =>
  state === 'told' ? timeLimits.read : timeLimits.payment;

export interface Placing {
  /** Absent when nothing was charged. */
  authorization?: string;
  /** What the last charge has left. */
  receipt?: Receipt;
  /** The charges were made earlier, and only the save is repeated. */
  repeated: boolean;
}

/** What is bought: an order or a gift card. */
export interface Purchase<T> {
  /** Its charges are stored under this id. */
  id: string;
  /** Saves it at the shop as paid; rejects unless the shop has confirmed. */
  place(record: T, placing: Placing): Promise<void>;
  /**
   * Asks the shop what has become of the purchase, after a failed save and before a repeated one. `open`: not saved as
   * paid. `placed`: saved with this payment. `gone`: cancelled, or placed with another payment. Rejects if the shop
   * cannot be asked.
   */
  state(record: T, authorization?: string): Promise<'open' | 'placed' | 'gone'>;
  /** Runs if the customer has paid, but the shop has cancelled the purchase or placed it with another payment. */
  givenUp?(record: T): void;
  /** Runs once the shop has it, while the payment still holds everything else back. */
  placed?(record: T): void;
  /**
   * Runs in the background once the purchase is placed. It has to call `close` right before a request that must not be
   * sent twice, such as a distributor's order. Until it has called `close`, it runs again whenever the customer opens
   * the app or the cart.
   */
  followUp?(record: T, close: () => Promise<void>): Promise<void>;
  /** Returns a stored charge, whichever method made it; rejects when that fails. */
  refund?(charge: Charge): Promise<void>;
}

export interface Payment<T, Reason> {
  purchase: Purchase<T>;
  /** Stored with the charges: no secret of a card and no session token. */
  record: T;
  method: PaymentMethod<Reason>;
  /** They add up to the total. */
  groups: readonly Group[];
  /** Runs before the first charge; a reason ends the payment as refused. */
  check?(): Promise<Reason | undefined>;
  /** Runs last, while the payment still holds everything else back. It must not reject. */
  ended?(result: PaymentResult<T, Reason>): Promise<void>;
}

/** Where a payment that did not go through has left the money. */
interface Remains {
  /** A charge could not be given back. */
  unreturned: boolean;
  /** What was charged before the payment failed, and has been given back. */
  returned?: number;
  /** To be called once the customer has been told: until then, the cart tells them. */
  markTold?: () => Promise<void>;
}

export type PaymentResult<T, Reason> =
  /** `paid` is all that has come for it, also what was not needed. */
  | ({ kind: 'placed'; record: T; paid: number } & Placing)
  /** The save failed. Whatever was charged stays stored, and the next payment repeats only the save. */
  | ({ kind: 'unplaced'; record: T; failure: unknown } & Placing)
  | ({ kind: 'refused'; reason: Reason } & Remains)
  | ({ kind: 'unknown'; reason?: Reason } & Remains)
  /** A step before or between the charges failed. */
  | ({ kind: 'failed'; failure: unknown } & Remains)
  | { kind: 'cancelled' };
