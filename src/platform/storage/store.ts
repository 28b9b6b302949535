import { Injectable } from '@angular/core';
import { TimeoutError } from 'rxjs';
import { within } from '@/util/within';
import { openDatabase, TABLE } from './database';

/** The first start creates the database, which takes a slow phone a while. */
const FIRST_LIMIT_MS = 20_000;
/** iOS ends the database behind a sleeping app, mostly without a word: requests are never answered. */
const LIMIT_MS = 5_000;

interface Operation {
  mode: IDBTransactionMode;
  request: (table: IDBObjectStore) => IDBRequest;
  resolve: (result: unknown) => void;
  reject: (error: unknown) => void;
}

class NotOpenError extends Error {}

/**
 * The phone's persistent key-value store. It keeps JSON values, has no small quota, and carries out its
 * operations in the order in which they were called. A write that fails rejects, but holds in memory until the
 * app ends.
 */
@Injectable({ providedIn: 'root' })
export class Store {
  private database?: Promise<IDBDatabase>;
  /** Whether the last request to open it was never answered. */
  private isSilent = false;
  private readonly waiting: Operation[] = [];
  private working = false;
  /** The writes that the database has not confirmed; a removal has no text. */
  private readonly unsaved = new Map<string, { text?: string }>();

  constructor() {
    // It takes a while, and so begins before the first operation.
    this.database = this.connect(FIRST_LIMIT_MS);
  }

  /** The value under the key; null when there is none, or none that is JSON. Rejects when the database cannot be read. */
  async get(key: string): Promise<unknown> {
    const unsaved = this.unsaved.get(key);
    const text = unsaved ? unsaved.text : await this.run<unknown>('readonly', (table) => table.get(key));
    try {
      return typeof text === 'string' ? JSON.parse(text) : null;
    } catch {
      return null;
    }
  }

  async set(key: string, value: unknown): Promise<void> {
    await this.write(key, JSON.stringify(value ?? null));
  }

  async remove(key: string): Promise<void> {
    await this.write(key);
  }

  /** Removes every value whose key begins with the prefix, but none that is stored after the call. */
  async removeAll(prefix: string): Promise<void> {
    const forget = (keys: string[]) =>
      keys.filter((key) => key.startsWith(prefix)).forEach((key) => this.unsaved.set(key, {}));
    forget([...this.unsaved.keys()]);
    try {
      const range = IDBKeyRange.bound(prefix, `${prefix}\uffff`);
      await this.run('readwrite', (table) => table.delete(range));
    } catch {
      forget((await this.keys()).filter((key) => !this.unsaved.has(key)));
    }
  }

  async keys(): Promise<string[]> {
    const unsaved = [...this.unsaved];
    const stored = await this.run('readonly', (table) => table.getAllKeys()).catch((error: unknown) => {
      if (error instanceof NotOpenError) return [];
      throw error;
    });
    const keys = new Set(stored as string[]);
    for (const [key, { text }] of unsaved) {
      if (text === undefined) keys.delete(key);
      else keys.add(key);
    }
    return [...keys];
  }

  private async write(key: string, text?: string): Promise<void> {
    const write = { text };
    this.unsaved.set(key, write);
    if (text === undefined) await this.run('readwrite', (table) => table.delete(key));
    else await this.run('readwrite', (table) => table.put(text, key));
    if (this.unsaved.get(key) === write) this.unsaved.delete(key);
  }

  private run<T>(mode: IDBTransactionMode, request: (table: IDBObjectStore) => IDBRequest<T>): Promise<T> {
    return new Promise((resolve, reject) => {
      this.waiting.push({ mode, request, resolve: resolve as Operation['resolve'], reject });
      if (!this.working) void this.work();
    });
  }

  /** Transactions are slow on a phone: operations that wait at the same time share one. */
  private async work(): Promise<void> {
    this.working = true;
    while (this.waiting.length > 0) {
      await this.open().then(
        () => this.carryOut(this.waiting.splice(0)),
        (error: unknown) => this.waiting.splice(0).forEach(({ reject }) => reject(error)),
      );
    }
    this.working = false;
  }

  /**
   * What fails is tried once more on a new connection, each operation by itself: one that fails takes its whole
   * transaction with it, and must not cost the others.
   */
  private async carryOut(operations: Operation[]): Promise<void> {
    try {
      await this.transact(operations);
    } catch {
      for (const operation of operations) await this.transact([operation]).catch(operation.reject);
    }
  }

  private async transact(operations: Operation[]): Promise<void> {
    const database = await this.open();
    try {
      const results = await within(LIMIT_MS, resultsOf(database, operations));
      operations.forEach(({ resolve }, index) => resolve(results[index]));
    } catch (error) {
      this.database = undefined;
      database.close();
      throw error;
    }
  }

  /** Nobody waits twice for a database that does not open: operations fail at once until it does. */
  private async open(): Promise<IDBDatabase> {
    this.database ??= this.connect(LIMIT_MS);
    try {
      if (this.isSilent) throw new Error('No answer');
      return await this.database;
    } catch (cause) {
      throw new NotOpenError('The store is not open', { cause });
    }
  }

  private connect(limit: number): Promise<IDBDatabase> {
    const database = within(limit, openDatabase());
    database.then(
      () => (this.isSilent = false),
      (error: unknown) => {
        this.isSilent = error instanceof TimeoutError;
        this.database = undefined;
      },
    );
    return database;
  }
}

async function resultsOf(database: IDBDatabase, operations: Operation[]): Promise<unknown[]> {
  // A database that cannot be written may still be read.
  const writes = operations.some(({ mode }) => mode === 'readwrite');
  const transaction = database.transaction(TABLE, writes ? 'readwrite' : 'readonly');
  const table = transaction.objectStore(TABLE);
  const requests = operations.map(({ mode, request, resolve }): IDBRequest<unknown> => {
    const placed = request(table);
    // A read does not wait until the writes beside it are on the disk.
    if (mode === 'readonly') placed.onsuccess = () => resolve(placed.result);
    return placed;
  });
  await new Promise<void>((resolve, reject) => {
    transaction.oncomplete = () => resolve();
    transaction.onabort = () => reject(transaction.error ?? new Error('The transaction was aborted'));
  });
  return requests.map(({ result }) => result);
}
