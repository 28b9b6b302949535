import { Injectable } from '@angular/core';

const DATABASE = 'quobi';
const TABLE = 'values';

/**
 * The phone's persistent key-value store. It keeps JSON values, has no small quota, and carries out its
 * operations in the order in which they were called: the database runs overlapping transactions in turn.
 */
@Injectable({ providedIn: 'root' })
export class Store {
  private database?: Promise<IDBDatabase>;

  /** The value under the key; null when there is none, or none that can be read. */
  async get(key: string): Promise<unknown> {
    const text = await this.run('readonly', (table) => table.get(key));
    try {
      return typeof text === 'string' ? JSON.parse(text) : null;
    } catch {
      return null;
    }
  }

  async set(key: string, value: unknown): Promise<void> {
    const text = JSON.stringify(value ?? null);
    await this.run('readwrite', (table) => table.put(text, key));
  }

  async remove(key: string): Promise<void> {
    await this.run('readwrite', (table) => table.delete(key));
  }

  async keys(): Promise<string[]> {
    return (await this.run('readonly', (table) => table.getAllKeys())).map(String);
  }

  private async run<T>(mode: IDBTransactionMode, ask: (table: IDBObjectStore) => IDBRequest<T>): Promise<T> {
    const database = await this.open();
    return new Promise<T>((resolve, reject) => {
      const transaction = database.transaction(TABLE, mode);
      const request = ask(transaction.objectStore(TABLE));
      transaction.oncomplete = () => resolve(request.result);
      transaction.onabort = () => reject(transaction.error ?? request.error);
    });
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
