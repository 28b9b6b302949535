import { Refusal } from '../resource';
import type { World } from '../world';

/** What the bank does with a card, by its last four digits; every other card is approved. */
const behaviours = {
  '1091': 'challenge',
  '0002': 'refused',
  '1018': 'notAuthenticated',
  '0119': 'noAnswer',
  '0341': 'onlyOnce',
} as const;

export type Behaviour = (typeof behaviours)[keyof typeof behaviours] | 'approved';

/** The code that a bank's page asks for. */
export const BANK_CODE = '1234';

/** "onlyOnce": the first charge of an order is approved and the next one refused, so the first must be returned. */
export function behaviourOf(number: string, world: World, reference: string): Exclude<Behaviour, 'onlyOnce'> {
  const behaviour = (behaviours as Record<string, Behaviour | undefined>)[number.slice(-4)] ?? 'approved';
  if (behaviour !== 'onlyOnce') return behaviour;
  const charged = world.books.bookings.some(
    (booking) => booking.reference === reference && !booking.returned,
  );
  return charged ? 'refused' : 'approved';
}

/** Refuses what is no card, and tells whether this one is still valid. */
export function checkCard(
  number: unknown,
  cvv: unknown,
  month: unknown,
  year: unknown,
): { number: string; expired: boolean } {
  if (typeof number !== 'string' || !/^\d{15,16}$/.test(number)) throw new Refusal(400, 'no card number');
  if (typeof cvv !== 'string' || !/^\d{3,4}$/.test(cvv)) throw new Refusal(400, 'no security code');
  if (!/^\d\d$/.test(String(year)) || !(Number(month) >= 1 && Number(month) <= 12))
    throw new Refusal(400, 'no expiry date');
  return { number, expired: new Date(2000 + Number(year), Number(month)) <= new Date() };
}

export function checkAmount(amount: unknown): number {
  if (!Number.isInteger(amount) || Number(amount) <= 0)
    throw new Refusal(400, 'the amount is a whole number above 0');
  return Number(amount);
}

export const objectOf = (value: unknown): Record<string, unknown> =>
  typeof value === 'object' && value !== null ? (value as Record<string, unknown>) : {};
