import type { Account } from './accounts';

/** What a customer may type at the checkout. Amounts are colones. */
export type Code = { text: string } & (
  | { kind: 'percent'; percent: number }
  | { kind: 'percentOfLines'; percent: number; category: string }
  | { kind: 'amount'; amount: number; minimum: number }
  | { kind: 'freeDelivery' }
  /** The `host`, a customer, gives it to friends for their first order. */
  | { kind: 'friend'; amount: number; minimum: number; host: Account['id'] }
  /** Pays for one order only. */
  | { kind: 'giftCard'; amount: number; buyer?: Account['id'] }
);

export const seedCodes = (): Code[] => [
  { text: 'QUOBI10', kind: 'percent', percent: 10 },
  { text: 'TECNO15', kind: 'percentOfLines', percent: 15, category: '10' },
  { text: 'MENOS2000', kind: 'amount', amount: 2000, minimum: 10_000 },
  { text: 'ENVIOGRATIS', kind: 'freeDelivery' },
  { text: 'A1B2C3', kind: 'giftCard', amount: 5000 },
];

/** The code that a customer gives to friends. */
export const friendCode = ({ id }: Account) =>
  ({ text: `AMIGO${id}`, kind: 'friend', amount: 5000, minimum: 25_000, host: id }) as const satisfies Code;
