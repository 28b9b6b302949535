import { Injectable } from '@angular/core';
import { openDatabase, TABLE } from './database';

/** The start waits for the first read, and some web views never answer the request to open a database. */
const OPEN_LIMIT_MS = 20_000;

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
  private readonly waiting: Operation[] = [];
  private working = false;
  /** The writes that the database has not confirmed; a removal has no text. */
  private readonly unsaved = new Map<string, { text?: string }>();

  constructor() {
    // The first start has to create the database, which is slow: it begins before the first operation.
    this.open().catch(() => undefined);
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
      try {
        const database = await this.open();
        await carryOut(database, this.waiting.splice(0));
      } catch (cause) {
        const error = new NotOpenError('The store is not open', { cause });
        this.waiting.splice(0).forEach(({ reject }) => reject(error));
      }
    }
    this.working = false;
  }

  private open(): Promise<IDBDatabase> {
    return (this.database ??= new Promise<IDBDatabase>((resolve, reject) => {
      // The system may close the connection behind a sleeping app; the next operation opens it again.
      const forget = () => (this.database = undefined);
      // After the limit, operations fail at once, until the database opens after all.
      const limit = setTimeout(() => reject(new Error('Timeout')), OPEN_LIMIT_MS);
      openDatabase()
        .then(
          (database) => {
            database.onclose = forget;
            this.database = Promise.resolve(database);
            resolve(database);
          },
          (error: unknown) => {
            forget();
            reject(error as Error);
          },
        )
        .finally(() => clearTimeout(limit));
    }));
  }
}

async function carryOut(database: IDBDatabase, operations: Operation[]): Promise<void> {
  try {
    const results = await transact(database, operations);
    operations.forEach(({ resolve }, index) => resolve(results[index]));
  } catch (error) {
    if (operations.length === 1) operations[0].reject(error);
    // One that fails takes the whole transaction with it, and must not cost the others.
    else for (const operation of operations) await carryOut(database, [operation]);
  }
}

function transact(database: IDBDatabase, operations: Operation[]): Promise<unknown[]> {
  return new Promise((resolve, reject) => {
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
    transaction.oncomplete = () => resolve(requests.map(({ result }) => result));
    transaction.onabort = () => reject(transaction.error ?? new Error('The transaction was aborted'));
  });
}
