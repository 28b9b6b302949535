import { inject, Injectable } from '@angular/core';
import { authorizationOf, isSettled, LedgerEntry } from '@/modules/ledger/model/charge';
import { SessionService } from '@/modules/session/providers/session-service';
import { Keychain } from '@/platform/storage/keychain';
import { Store } from '@/platform/storage/store';
import { PaymentTurn } from './payment-turn';

/**
 * Each purchase is stored under both keys. The end of a session removes every key that begins with "quobi", so only
 * the second one outlasts it.
 */
const WIPED = 'quobi-ord';
const LASTING = 'charges-';

interface Copy {
  store: Pick<Store, 'get' | 'set' | 'remove' | 'keys'>;
  key: string;
}

/**
 * Remembers each order or gift card that is being paid, with its charges. The entry may stay after the shop has
 * confirmed the purchase: `PlacingStage` tells why.
 */
@Injectable({ providedIn: 'root' })
export class Ledger {
  private readonly store = inject(Store);
  private readonly keychain = inject(Keychain);
  private readonly session = inject(SessionService);
  private readonly turn = inject(PaymentTurn);

  /**
   * The latest entries by order; null for a removed one. They are read before the stores, so a failed write or removal
   * does not matter until the app is restarted.
   */
  private readonly latest = new Map<string, LedgerEntry | null>();

  /** Waits for a running payment. An order that cannot be looked up may be settled, too. */
  async mayBeSettled(orderId: number | null | undefined): Promise<boolean> {
    if (!orderId) return false;
    await this.turn.idle();
    return this.read(orderId).then(isSettled, () => true);
  }

  /** Whether the order is known to be settled. Unlike `mayBeSettled` it does not wait, and takes a failure for a no. */
  async isSettled(orderId: number | null | undefined): Promise<boolean> {
    return !!orderId && this.read(orderId).then(isSettled, () => false);
  }

  /** All that this customer has here. Rejects when the phone cannot tell. */
  async entries(): Promise<LedgerEntry[]> {
    const stores = [this.store, ...(this.keychain.isAvailable ? [this.keychain] : [])];
    const keys = (await anyOf(stores.map((store) => store.keys()))).flat();
    const ids = keys.flatMap((key) =>
      [WIPED, LASTING].filter((prefix) => key.startsWith(prefix)).map((prefix) => key.slice(prefix.length)),
    );
    const entries = await Promise.all(
      [...new Set([...ids, ...this.latest.keys()])].map((id) => this.read(id)),
    );
    return entries.filter((entry) => entry !== null);
  }

  /** Null when this customer has nothing under the id. Rejects when the phone cannot tell. */
  async read<T>(id: string | number): Promise<LedgerEntry<T> | null> {
    const orderId = String(id);
    const userId = this.userId();
    const inMemory = this.latest.get(orderId);
    const copies =
      inMemory === undefined
        ? await anyOf(this.copies(orderId).map(({ store, key }) => store.get(key)))
        : [inMemory];
    const own = (copies as (LedgerEntry<T> | null)[]).filter(
      (entry): entry is LedgerEntry<T> => entry?.orderId === orderId && entry.userId === userId,
    );
    return own.sort((one, other) => other.revision - one.revision).at(0) ?? null;
  }

  /** `stored` rejects unless a copy was written that outlasts the session. */
  write<T>(changed: LedgerEntry<T>): { entry: LedgerEntry<T>; stored: Promise<unknown> } {
    const entry = { ...changed, authorization: authorizationOf(changed), revision: changed.revision + 1 };
    this.latest.set(entry.orderId, entry);
    const [wiped, ...lasting] = this.copies(entry.orderId);
    const write = ({ store, key }: Copy) => store.set(key, entry);
    return {
      entry,
      stored: Promise.all([write(wiped).catch(() => undefined), anyOf(lasting.map(write))]),
    };
  }

  async remove(orderId: string): Promise<void> {
    this.latest.set(orderId, null);
    await Promise.allSettled(this.copies(orderId).map(({ store, key }) => store.remove(key)));
  }

  /** Throws if nobody is signed in: every purchase belongs to a customer. */
  userId(): number {
    const { userId } = this.session.toModel();
    if (!userId) throw new Error('Nobody is signed in');
    return userId;
  }

  private copies(orderId: string): [Copy, ...Copy[]] {
    return [
      { store: this.store, key: WIPED + orderId },
      { store: this.store, key: LASTING + orderId },
      // The keychain does not replace the store: Android confirms a write to the keychain before it is on the disk.
      ...(this.keychain.isAvailable ? [{ store: this.keychain, key: LASTING + orderId }] : []),
    ];
  }
}

/** Waits for all and resolves to the results of those that succeeded; rejects when none did. */
async function anyOf<T>(operations: Promise<T>[]): Promise<T[]> {
  const outcomes = await Promise.allSettled(operations);
  const results = outcomes.flatMap((outcome) => (outcome.status === 'fulfilled' ? [outcome.value] : []));
  if (results.length === 0) throw new Error('The stored purchases are out of reach');
  return results;
}
