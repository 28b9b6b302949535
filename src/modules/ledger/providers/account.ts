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

  /**
   * What has arrived from a payer takes the place of what had arrived from them before, also under another form of their
   * number: the transfers tell. A service in trouble may list nothing, which is believed only where the earlier sum would
   * have paid by itself: otherwise the customer still sends the rest, and the next list tells. A spare transfer may be for
   * another purchase: it stays out unless the customer was told that it has arrived for this one.
   */
  async setWaiting(
    payer: string,
    sent: readonly Transfer[],
    terms: Pick<Charge, 'method' | 'months'>,
  ): Promise<void> {
    const id = `from ${payer}`;
    // What has been taken meanwhile, or may have been, is listed no more.
    const taken = this.charges.filter(({ receipt }) => receipt['payer'] === payer);
    const known = [
      ...sent.map(({ reference }) => reference),
      ...taken.map(({ receipt }) => receipt['reference']),
    ];
    const earlier = this.charges.filter(
      (charge) => charge.id === id || charge.references?.some((reference) => known.includes(reference)),
    );
    const charges = this.charges.filter((charge) => !earlier.includes(charge));
    const announced = earlier.flatMap(({ references = [] }) => references);
    const counted = sent.filter(({ reference, isSpare }) => !isSpare || announced.includes(reference));
    const amount = sumOf(counted);
    if (amount > 0) {
      const receipt = { payer, since: Date.now() };
      const references = counted.map(({ reference }) => reference);
      charges.push({ ...terms, id, amount, state: 'waiting', returnable: false, receipt, references });
    } else if (earlier.length > 0) {
      const alone = [...charges.filter(({ state }) => state !== 'waiting'), ...earlier];
      if (restOf(this.entry.total, arrived(alone, terms.method)) > 0) return;
    }
    await this.keep({ charges });
  }

  /** Undefined once the shop has answered that it does not have the purchase. */
  setStage(stage?: PlacingStage): Promise<void> {
    return this.keep({ stage });
  }

  /** Money that did not pay for the purchase keeps its record, where that can be written. */
  async close(): Promise<void> {
    const held = heldCharges(this.entry);
    const charges = this.charges.filter((charge) => !held.includes(charge));
    const isKept = charges.length > 0 && (await succeeds(this.store({ stage: 'closed', charges })));
    if (!isKept) await this.ledger.remove(this.entry.orderId);
  }

  /** For what cannot be undone or put off: a store that fails does not stop it. */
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
