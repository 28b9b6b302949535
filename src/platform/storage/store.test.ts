import 'fake-indexeddb/auto';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Store } from './store';

describe('Store', () => {
  let store: Store;

  beforeEach(async () => {
    store = TestBed.inject(Store);
    for (const key of await store.keys()) await store.remove(key);
  });

  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it('carries out its operations in the order of their calls', async () => {
    const answers = await Promise.all([
      store.set('list', [1]),
      store.get('list'),
      store.set('list', [1, 2]),
      store.get('list'),
      store.remove('list'),
      store.keys(),
      store.get('list'),
    ]);
    expect(answers).toEqual([undefined, [1], undefined, [1, 2], undefined, [], null]);
  });

  it('removes all of a kind, but not what is stored after that', async () => {
    await Promise.all([store.set('a-1', 1), store.set('a-2', 2), store.set('b', 3)]);
    void store.set('a-3', 4);
    const removal = store.removeAll('a-');
    void store.set('a-1', 5);
    await removal;
    for (const one of [store, new Store()])
      expect(await Promise.all(['a-1', 'a-2', 'a-3', 'b'].map((key) => one.get(key)))).toEqual([
        5,
        null,
        null,
        3,
      ]);
  });

  it('keeps what is stored beside a value that cannot be', async () => {
    const put = IDBObjectStore.prototype.put;
    vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (this: IDBObjectStore, text, key) {
      if (key === 'large') throw new DOMException('full', 'QuotaExceededError');
      return put.call(this, text, key);
    });
    const outcomes = await Promise.allSettled([
      store.set('charge', 1),
      store.set('large', 2),
      store.get('charge'),
    ]);
    expect(outcomes.map(({ status }) => status)).toEqual(['fulfilled', 'rejected', 'fulfilled']);
    expect(await new Store().keys()).toEqual(['charge']);
  });

  it('goes on from memory when it cannot be written, and still reads', async () => {
    await Promise.all([store.set('kept', 1), store.set('addresses', ['home']), store.set('old-list', [3])]);
    for (const write of ['put', 'delete'] as const) {
      vi.spyOn(IDBObjectStore.prototype, write).mockImplementation(() => {
        throw new DOMException('full', 'QuotaExceededError');
      });
    }
    await expect(store.set('new', 2)).rejects.toThrow('full');
    await expect(store.remove('addresses')).rejects.toThrow('full');
    await store.removeAll('old-');

    expect(await Promise.all(['kept', 'new', 'addresses', 'old-list'].map((key) => store.get(key)))).toEqual([
      1,
      2,
      null,
      null,
    ]);
    expect(await store.keys()).toEqual(['kept', 'new']);
  });

  /** A new store on a phone that opens its database only when the test says so. */
  async function openLate(): Promise<() => void> {
    const result = await new Promise((resolve) => {
      const opening = indexedDB.open('quobi');
      opening.onsuccess = () => resolve(opening.result);
    });
    const stuck = { result } as IDBOpenDBRequest;
    vi.spyOn(indexedDB, 'open').mockReturnValue(stuck);
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    store = new Store();
    return () => stuck.onsuccess?.(new Event('success'));
  }

  it('waits for a slow phone', async () => {
    await store.set('old', 1);
    const open = await openLate();
    const read = store.get('old');
    await vi.advanceTimersByTimeAsync(15_000);
    open();
    expect(await read).toBe(1);
  });

  it('waits only once for a database that does not open, and uses it when it does', async () => {
    await store.set('old', 1);
    const open = await openLate();
    const read = expect(store.get('old')).rejects.toThrow('not open');
    await vi.advanceTimersByTimeAsync(20_000);
    await read;
    await expect(store.set('new', 2)).rejects.toThrow('not open');
    expect([await store.get('new'), await store.keys()]).toEqual([2, ['new']]);

    open();
    await vi.advanceTimersByTimeAsync(0);
    expect([await store.get('old'), await store.get('new')]).toEqual([1, 2]);
  });

  /** What happens to requests once the system has ended the connection, which it does while the app sleeps. */
  const fates = {
    refused: () => {
      throw new DOMException('The database connection is closing', 'InvalidStateError');
    },
    'left without an answer': () =>
      ({ objectStore: () => ({ get: () => ({}), put: () => ({}) }) }) as unknown as IDBTransaction,
  };

  it.each(Object.entries(fates))('connects anew when requests are %s', async (_, transact) => {
    await store.set('old', 1);
    const begin = IDBDatabase.prototype.transaction;
    let ended: IDBDatabase | undefined;
    const isEnded = (database: IDBDatabase) => database === (ended ??= database);
    vi.spyOn(IDBDatabase.prototype, 'transaction').mockImplementation(function (this: IDBDatabase, ...names) {
      return isEnded(this) ? transact() : begin.apply(this, names);
    });
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    const answers = Promise.all([store.set('new', 2), store.get('old')]);
    await vi.advanceTimersByTimeAsync(5_000);
    expect(await answers).toEqual([undefined, 1]);
    expect(await new Store().get('new')).toBe(2);
  });

  it('connects through a new frame once the page is refused', async () => {
    await store.set('old', 1);
    const open = indexedDB.open.bind(indexedDB);
    vi.spyOn(indexedDB, 'open').mockImplementation(() => {
      const refused = { error: new DOMException('Connection to Indexed Database server lost') };
      queueMicrotask(() => (refused as IDBOpenDBRequest).onerror?.(new Event('error')));
      return refused as IDBOpenDBRequest;
    });
    vi.spyOn(HTMLIFrameElement.prototype, 'contentWindow', 'get').mockReturnValue({
      indexedDB: { open },
    } as unknown as Window);
    store = new Store();
    await store.set('new', 2);
    expect(await store.get('old')).toBe(1);
    vi.restoreAllMocks();
    expect(await new Store().get('new')).toBe(2);
  });

  it('reads a value that is no JSON as absent', async () => {
    await store.set('broken', 1);
    await new Promise<void>((resolve) => {
      const request = indexedDB.open('quobi');
      request.onsuccess = () => {
        const transaction = request.result.transaction('values', 'readwrite');
        transaction.objectStore('values').put('{"half', 'broken');
        transaction.oncomplete = () => resolve();
      };
    });
    expect(await store.get('broken')).toBeNull();
  });

  it('keeps a date as its text and an absent value as null', async () => {
    await store.set('date', new Date(0));
    await store.set('none', undefined);
    expect(await store.get('date')).toBe('1970-01-01T00:00:00.000Z');
    expect(await store.get('none')).toBeNull();
    expect(await store.keys()).toEqual(['date', 'none']);
  });
});
