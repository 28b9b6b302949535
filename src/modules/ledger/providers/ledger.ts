import { inject, Injectable } from '@angular/core';
import { authorizationOf, Charge, LedgerEntry } from '@/modules/ledger/model/charge';
import { SessionService } from '@/modules/session/providers/session-service';
import { SecureStore } from '@/platform/secure-store';
import { Store } from '@/platform/store';
import { PaymentTurn } from './payment-turn';

interface Copy {
  store: Pick<Store, 'get' | 'set' | 'remove'>;
  key: string;
}

/** Keeps the charges of each order or gift card until the shop has confirmed it. */
@Injectable({ providedIn: 'root' })
export class Ledger {
  private readonly store = inject(Store);
  private readonly secureStore = inject(SecureStore);
  private readonly session = inject(SessionService);
  private readonly turn = inject(PaymentTurn);

  /** What the stores fail to keep still holds while the app runs. */
  private readonly latest = new Map<string, LedgerEntry>();

  /** Whether stored charges of this customer cover the purchase. Rejects when the phone cannot tell. */
  async isCovered(id: string | number): Promise<boolean> {
    return !!(await this.read(String(id)))?.authorization;
  }

  /** Waits for a running payment. Charges that cannot be looked up may exist, and count as paid. */
  async isPaid(orderId: number | null | undefined): Promise<boolean> {
    if (!orderId) return false;
    await this.turn.idle();
    return this.isCovered(orderId).catch(() => true);
  }

  /** Whether the order is known to be paid. It is placed as it was paid, so nothing of it may change. */
  async isFrozen(orderId: number | null | undefined): Promise<boolean> {
    return !!orderId && (await this.isCovered(orderId).catch(() => false));
  }

  /** Null when this customer has no charges under the id. Rejects when the phone cannot tell. */
  async read<T>(orderId: string): Promise<LedgerEntry<T> | null> {
    const userId = this.userId();
    const inMemory = this.latest.get(orderId);
    const copies = inMemory
      ? [inMemory]
      : await anyOf(this.copies(orderId).map(({ store, key }) => store.get(key)));
    const own = (copies as (LedgerEntry<T> | null)[]).filter(
      (entry): entry is LedgerEntry<T> => entry?.orderId === orderId && entry.userId === userId,
    );
    return own.sort((one, other) => other.revision - one.revision).at(0) ?? null;
  }

  /** `stored` rejects unless a copy was written that outlasts the session. */
  write<T>(changed: LedgerEntry<T>): { entry: LedgerEntry<T>; stored: Promise<unknown> } {
    const entry = { ...changed, authorization: authorizationOf(changed), revision: changed.revision + 1 };
    this.latest.set(entry.orderId, entry);
    const [wiped, ...lasting] = this.copies(entry.orderId).map(({ store, key }) => store.set(key, entry));
    return { entry, stored: Promise.all([wiped.catch(() => undefined), anyOf(lasting)]) };
  }

  /** Rejects without a customer: every charge is somebody's. */
  userId(): number {
    const { userId } = this.session.toModel();
    if (!userId) throw new Error('Nobody is signed in');
    return userId;
  }

  async remove(orderId: string): Promise<void> {
    this.latest.delete(orderId);
    await Promise.allSettled(this.copies(orderId).map(({ store, key }) => store.remove(key)));
  }

  /**
   * The end of a session wipes every key with "quobi" in it, hence the second one. Android confirms a write
   * to its keystore before it has reached the disk, so that one is never the only copy.
   */
  private copies(orderId: string): Copy[] {
    const lasting = `charges-${orderId}`;
    return [
      { store: this.store, key: `quobi-ord${orderId}` },
      { store: this.store, key: lasting },
      ...(this.secureStore.isAvailable ? [{ store: this.secureStore, key: lasting }] : []),
    ];
  }
}

/** Waits for all and resolves to the results of those that succeeded; rejects when none did. */
async function anyOf<T>(operations: Promise<T>[]): Promise<T[]> {
  const outcomes = await Promise.allSettled(operations);
  const results = outcomes.flatMap((outcome) => (outcome.status === 'fulfilled' ? [outcome.value] : []));
  if (results.length === 0) throw new Error('The stored charges are out of reach');
  return results;
}

/** One entry of the ledger while a payment works on it. Each change is stored before it resolves. */
export class Account<T> {
  constructor(
    private readonly ledger: Ledger,
    public entry: LedgerEntry<T>,
  ) {}

  get charges(): readonly Charge[] {
    return this.entry.charges;
  }

  /** Until there is a charge, there is nothing to store. */
  async begin(attempt: Pick<LedgerEntry<T>, 'method' | 'total' | 'record'>): Promise<void> {
    if (this.charges.length > 0) await this.keep(attempt);
    else this.entry = { ...this.entry, ...attempt };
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

  /** For what has happened at the bank already: a store that fails cannot undo it. */
  private async keep(change: Partial<LedgerEntry<T>>): Promise<void> {
    await this.store(change).catch(() => undefined);
  }

  private store(change: Partial<LedgerEntry<T>>): Promise<unknown> {
    const { entry, stored } = this.ledger.write({ ...this.entry, ...change });
    this.entry = entry;
    return stored;
  }
}
