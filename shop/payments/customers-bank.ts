/** Money sent to the shop's SINPE Móvil number. */
export interface Transfer {
  reference: string;
  /** The digits of the payer's identification. */
  payer: string;
  amount: number;
  received: Date;
  /** Whether `VincularPago` has linked the transfer to a purchase. */
  paired: boolean;
  /** How often its pairing is refused before it works. */
  refusals: number;
}

type Sent = { amount: number; refusals?: number }[];

const share = (amount: number, part: number) => Math.round(amount * part);

/** What each payer has sent by the time the shop looks for an amount, and what they send after a first look. */
const PAYERS: Record<string, (amount: number) => { first: Sent; later?: Sent }> = {
  // 1-1111-1111: the exact amount.
  '0111111111': (amount) => ({ first: [{ amount }] }),
  // 2-2222-2222: several transfers, of which the first and the last make the amount.
  '0222222222': (amount) => ({
    first: [
      { amount: share(amount, 0.6) },
      { amount: share(amount, 0.5) },
      { amount: amount - share(amount, 0.6) },
    ],
  }),
  // 3-3333-3333: too little, and the rest once they have been told.
  '0333333333': (amount) => ({
    first: [{ amount: share(amount, 0.7) }],
    later: [{ amount: amount - share(amount, 0.7) }],
  }),
  // 4-4444-4444: too much.
  '0444444444': (amount) => ({ first: [{ amount: amount + 2500 }] }),
  // 5-5555-5555: two transfers, of which the second is paired only at the second attempt.
  '0555555555': (amount) => ({
    first: [{ amount: share(amount, 0.6) }, { amount: amount - share(amount, 0.6), refusals: 1 }],
  }),
};

/** The banks of the shop's customers. Anyone but the payers above has sent nothing. */
export class CustomersBank {
  private transfers: Transfer[] = [];
  private readonly awaited = new Map<string, { amount: number; later: Sent }>();
  private count = 0;

  /**
   * Returns the payer's transfers that are not paired yet. Makes up new ones when the amount has been paid, or when the
   * request names another amount than the last one.
   */
  lookUp(payer: string, amount: number): Transfer[] {
    const open = this.transfers.filter((transfer) => transfer.payer === payer);
    const paid = open.reduce((sum, transfer) => sum + (transfer.paired ? transfer.amount : 0), 0);
    const awaited = this.awaited.get(payer);
    if (awaited?.amount === amount && paid < amount) {
      this.send(payer, awaited.later.splice(0));
    } else {
      const { first = [], later = [] } = (Object.hasOwn(PAYERS, payer) && PAYERS[payer]?.(amount)) || {};
      this.transfers = this.transfers.filter((transfer) => transfer.payer !== payer);
      this.awaited.set(payer, { amount, later });
      this.send(payer, first);
    }
    return this.transfers.filter((transfer) => transfer.payer === payer && !transfer.paired);
  }

  transfer(reference: unknown): Transfer | undefined {
    return this.transfers.find((transfer) => transfer.reference === reference);
  }

  private send(payer: string, sent: Sent): void {
    for (const { amount, refusals = 0 } of sent) {
      const reference = `20260000${String(++this.count).padStart(6, '0')}`;
      this.transfers.push({ reference, payer, amount, received: new Date(), paired: false, refusals });
    }
  }
}
