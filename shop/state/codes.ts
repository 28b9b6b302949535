/** What a customer may type at the checkout. Amounts are colones. */
export type Code = { text: string; spent?: boolean } & (
  | { kind: 'percent'; percent: number }
  | { kind: 'percentOfLines'; percent: number; category: string }
  | { kind: 'amount'; amount: number; minimum: number }
  | { kind: 'freeDelivery' }
  /** The only kind that an order uses up. */
  | { kind: 'giftCard'; amount: number; buyer?: number }
);

export const seedCodes = (): Code[] => [
  { text: 'QUOBI10', kind: 'percent', percent: 10 },
  { text: 'TECNO15', kind: 'percentOfLines', percent: 15, category: '10' },
  { text: 'MENOS2000', kind: 'amount', amount: 2000, minimum: 10_000 },
  { text: 'ENVIOGRATIS', kind: 'freeDelivery' },
  { text: 'A1B2C3', kind: 'giftCard', amount: 5000 },
  { text: 'FFFFFF', kind: 'giftCard', amount: 5000, spent: true },
];
