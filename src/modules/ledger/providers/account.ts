import {
  arrived,
  Charge,
  heldCharges,
  LedgerEntry,
  PlacingStage,
  restOf,
  sumOf,
  Transfer,
} from '@/modules/ledger/model/charge';
import { succeeds } from '@/util/succeeds';
import { Ledger } from './ledger';

/** One entry of the ledger while a payment works on it. Each change is stored before it resolves. */
export class Account<T> {
  constructor(
    private readonly ledger: Ledger,
    public entry: LedgerEntry<T>,
  ) {}

  get charges(): readonly Charge[] {
    return this.entry.charges;
  }

  begin(terms: Pick<LedgerEntry<T>, 'method' | 'total' | 'record'>): Promise<void> {
    return this.keep(terms);
  }

  /** Resolves to the new charge's id. Rejects when it cannot be stored: then it must not be sent. */
  async note(charge: Omit<Charge, 'id' | 'state'>): Promise<string> {
    const id = String(this.entry.revision + 1);
    try {
      await this.store({ charges: [...this.charges, { ...charge, id, state: 'sent' }] });
    } catch (failure) {
      await this.forget(id);
      throw failure;
    }
    return id;
  }

  update(id: string, change: Partial<Charge>): Promise<void> {
    return this.keep({
      charges: this.charges.map((charge) => (charge.id === id ? { ...charge, ...change } : charge)),
    });
  }

  forget(id: string): Promise<void> {
    return this.keep({ charges: this.charges.filter((charge) => charge.id !== id) });
  }

  /** Replaces the waiting transfers that are stored for this payer by those that the service has listed. */
  async setWaiting(
    payer: string,
    sent: readonly Transfer[],
    terms: Pick<Charge, 'method' | 'months'>,
  ): Promise<void> {
    const id = `from ${payer}`;
    // `sent` lacks the transfers that were paired with the purchase, or may have been. Their charges still name them.
    const taken = this.charges.filter(({ receipt }) => receipt['payer'] === payer);
    const known = [
      ...sent.map(({ reference }) => reference),
      ...taken.map(({ receipt }) => receipt['reference']),
    ];
    // The customer may have typed the payer's number differently before. The same transfers then show that it was the
    // same payer.
    const earlier = this.charges.filter(
      (charge) => charge.id === id || charge.references?.some((reference) => known.includes(reference)),
    );
    const charges = this.charges.filter((charge) => !earlier.includes(charge));
    const announced = earlier.flatMap(({ references = [] }) => references);
    // A spare transfer may be meant for another purchase. It counts only if the customer was told that it has arrived
    // for this one.
    const counted = sent.filter(({ reference, isSpare }) => !isSpare || announced.includes(reference));
    const amount = sumOf(counted);
    if (amount > 0) {
      const receipt = { payer, since: Date.now() };
      const references = counted.map(({ reference }) => reference);
      charges.push({ ...terms, id, amount, state: 'waiting', returnable: false, receipt, references });
    } else if (earlier.length > 0) {
      // A service in trouble may list nothing. If the earlier transfers do not cover the total, they are kept: the
      // customer still has to send the rest, and the next list will show what has arrived. If they cover it, they are
      // removed: otherwise the screen would ask for no money, although nothing can be paired.
      const alone = [...charges.filter(({ state }) => state !== 'waiting'), ...earlier];
      if (restOf(this.entry.total, arrived(alone, terms.method)) > 0) return;
    }
    await this.keep({ charges });
  }

  /** Undefined once the shop has answered that it does not have the purchase. */
  setStage(stage?: PlacingStage): Promise<void> {
    return this.keep({ stage });
  }

  /**
   * Ends the entry of a placed purchase. The entry is removed, or kept as `closed` if it has charges that did not pay
   * for the purchase.
   */
  async close(): Promise<void> {
    const held = heldCharges(this.entry);
    const charges = this.charges.filter((charge) => !held.includes(charge));
    const isKept = charges.length > 0 && (await succeeds(this.store({ stage: 'closed', charges })));
    // If the entry stayed `placed`, the app would run the purchase's follow-up again.
    if (!isKept) await this.ledger.remove(this.entry.orderId);
  }

  /**
   * Stores a change, or removes an entry that has become empty. Unlike `note`, this does not reject if the storage
   * fails: money may have moved already, so the payment has to go on.
   */
  private async keep(change: Partial<LedgerEntry<T>>): Promise<void> {
    const entry = { ...this.entry, ...change };
    if (entry.stage || entry.charges.length > 0)
      return void (await this.store(change).catch(() => undefined));
    // There is nothing to remember, and mostly nothing to remove either.
    if (this.entry.revision > 0) await this.ledger.remove(entry.orderId);
    this.entry = { ...entry, authorization: undefined };
  }

  private store(change: Partial<LedgerEntry<T>>): Promise<unknown> {
    const { entry, stored } = this.ledger.write({ ...this.entry, ...change });
    this.entry = entry;
    return stored;
  }
}
