import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { delay, Observable, of, throwError } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { settle, setUpApp } from '@/testing/app';
import { Events } from '@/util/events';
import { DataSet, DataSetItem } from './data-set';
import { DataSetNavigator } from './data-set-navigator';

class Pages extends DataSet<DataSetItem> {
  requests = 0;
  isOffline = false;
  /** How long a response takes, by sort key. */
  delays: Record<string, number> = {};

  /** @param sizes How many items each page holds; the page after the last one is empty. */
  constructor(private readonly sizes: number[]) {
    super();
  }

  protected retrievePage(pageId: number): Observable<DataSetItem[]> {
    this.requests++;
    if (this.isOffline) return throwError(() => new Error('offline'));
    const items = Array.from({ length: this.sizes[pageId - 1] ?? 0 }, (_, index) => {
      const key = `${this.getSortBy()}${pageId}-${index}`;
      return { productCode: key, key };
    });
    return of(items).pipe(delay(this.delays[this.getSortBy()] ?? 0));
  }
}

const dataSet = signal<Pages | undefined>(undefined);
let list: DataSetNavigator<DataSetItem>;

beforeEach(() => {
  vi.useFakeTimers();
  setUpApp();
  list = TestBed.runInInjectionContext(() => new DataSetNavigator(dataSet));
});
afterEach(() => vi.useRealTimers());

async function open(...sizes: number[]): Promise<Pages> {
  const pages = new Pages(sizes);
  dataSet.set(pages);
  list.begin();
  await settle();
  return pages;
}

async function next(): Promise<number> {
  list.next();
  await settle();
  return list.items().length;
}

it.each([
  { sizes: [50], shown: [10, 20, 30, 40, 50] },
  { sizes: [45], shown: [10, 20, 30, 40, 45] },
  { sizes: [7], shown: [7] },
  { sizes: [1, 15], shown: [1, 11, 16] },
  { sizes: [2, 2, 2], shown: [2, 4, 6] },
])('shows pages of $sizes items in steps, then the end', async ({ sizes, shown }) => {
  const pages = await open(...sizes);
  const lengths = [list.items().length];
  while (lengths.length < shown.length) lengths.push(await next());
  expect([lengths, list.hasEnded(), pages.requests]).toEqual([shown, false, sizes.length]);
  await next();
  expect([await next(), list.hasEnded(), pages.requests]).toEqual([shown.at(-1), true, sizes.length + 1]);
});

it('shows an empty first page as the end, and does not request it again unless told to', async () => {
  const pages = await open();
  list.begin();
  expect([list.isEmpty(), list.hasEnded(), list.isLoading(), pages.requests]).toEqual([true, true, false, 1]);
  list.retry();
  expect([list.isEmpty(), list.isLoading(), pages.requests]).toEqual([false, true, 2]);
});

it('shows every item of a long list once and in order', async () => {
  const pages = await open(...Array<number>(14).fill(33));
  while (!list.hasEnded()) await next();
  expect(list.items()).toEqual(pages.list());
  expect(new Set(list.items().map(({ productCode }) => productCode)).size).toBe(14 * 33);
});

it('waits for a retry after a failed page, and goes on with that page', async () => {
  const pages = await open(7, 5);
  pages.isOffline = true;
  await next();
  expect([await next(), list.hasFailed(), pages.requests]).toEqual([7, true, 2]);
  pages.isOffline = false;
  list.retry();
  await settle();
  expect([list.items().length, list.hasFailed()]).toEqual([12, false]);
});

it('takes over a list that is fetched elsewhere, and starts over when that list does', async () => {
  const pages = await open(20, 50);
  await next();
  pages.reset();
  void pages.fetch();
  list.begin();
  await settle();
  list.begin();
  expect([list.items().length, pages.requests]).toEqual([10, 2]);
  expect([await next(), await next()]).toEqual([20, 30]);
});

it('shows another data set from its start', async () => {
  await open(50);
  await next();
  await open(30);
  expect(list.items()).toHaveLength(10);
});

it('shows the order chosen last, however late the others respond', async () => {
  const pages = await open(1);
  pages.delays = { MARCA: 300, PRECIO: 100 };
  list.sortBy('MARCA');
  expect([list.items(), list.isLoading()]).toEqual([[], true]);
  list.sortBy('PRECIO');
  await vi.advanceTimersByTimeAsync(300);
  expect({ items: list.items(), isLoading: list.isLoading() }).toMatchObject({
    items: [{ key: 'PRECIO1-0' }],
    isLoading: false,
  });
});

it('forgets its items when the session ends', async () => {
  await open(5);
  TestBed.inject(Events).publish(AppConfig.event.SESSSION_RESET, Date.now());
  expect([list.items(), list.isLoading()]).toEqual([[], true]);
  expect(await next()).toBe(5);
});
