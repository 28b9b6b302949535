import { Injectable } from '@angular/core';

const DATABASE = 'quobi';
const TABLE = 'values';

interface Operation {
  ask: (table: IDBObjectStore) => IDBRequest;
  resolve: (result: unknown) => void;
  reject: (error: unknown) => void;
}

/**
 * The phone's persistent key-value store. It keeps JSON values, has no small quota, and carries out its
 * operations in the order in which they were called.
 */
@Injectable({ providedIn: 'root' })
export class Store {
  private database?: Promise<IDBDatabase>;
  private readonly waiting: Operation[] = [];
  private working = false;

  constructor() {
    // The first start has to create the database, which is slow: it begins before anyone asks.
    this.open().catch(() => undefined);
  }

  /** The value under the key; null when there is none, or none that can be read. */
  async get(key: string): Promise<unknown> {
    const text = await this.run((table) => table.get(key));
    try {
      return typeof text === 'string' ? JSON.parse(text) : null;
    } catch {
      return null;
    }
  }

  async set(key: string, value: unknown): Promise<void> {
    const text = JSON.stringify(value ?? null);
    await this.run((table) => table.put(text, key));
  }

  async remove(key: string): Promise<void> {
    await this.run((table) => table.delete(key));
  }

  async keys(): Promise<string[]> {
    return (await this.run((table) => table.getAllKeys())).map(String);
  }

  private run<T>(ask: (table: IDBObjectStore) => IDBRequest<T>): Promise<T> {
    return new Promise((resolve, reject) => {
      this.waiting.push({ ask, resolve: resolve as Operation['resolve'], reject });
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
      } catch (error) {
        this.waiting.splice(0).forEach(({ reject }) => reject(error));
      }
    }
    this.working = false;
  }

  private open(): Promise<IDBDatabase> {
    return (this.database ??= new Promise<IDBDatabase>((resolve, reject) => {
      // The system may close the connection behind a sleeping app; the next operation opens it again.
      const forget = () => (this.database = undefined);
      const request = indexedDB.open(DATABASE, 1);
      request.onupgradeneeded = () => request.result.createObjectStore(TABLE);
      request.onsuccess = () => {
        request.result.onclose = forget;
        resolve(request.result);
      };
      request.onerror = () => {
        forget();
        reject(request.error);
      };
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
    const transaction = database.transaction(TABLE, 'readwrite');
    const table = transaction.objectStore(TABLE);
    const requests = operations.map(({ ask }) => ask(table));
    transaction.oncomplete = () => resolve(requests.map(({ result }) => result));
    transaction.onabort = () => reject(transaction.error);
  });
}
