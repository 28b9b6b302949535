import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NEVER, Observable, of } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Phone } from '@/platform/phone';
import { DataSet, DataSetItem, DataSetState } from './data-set';
import { DataSetNavigator } from './data-set-navigator';

@Injectable()
class Pages extends DataSet<DataSetItem> {
  /** How many items each page holds; the page after the last one is empty. */
  sizes: number[] = [];
  asked = 0;
  isAnswering = true;

  protected retrievePage(pageId: number): Observable<DataSetItem[]> {
    this.asked++;
    const items = Array.from({ length: this.sizes[pageId - 1] ?? 0 }, (_, index) => ({
      productCode: `${pageId}-${index}`,
    }));
    return this.isAnswering ? of(items) : NEVER;
  }
}

@Injectable()
class Navigator extends DataSetNavigator<DataSetItem> {
  isRestShownAtOnce = false;

  protected override dispatchAllSizeLessThanChunkSize(): boolean {
    return this.isRestShownAtOnce;
  }
}

describe('DataSetNavigator', () => {
  let pages: Pages;
  let navigator: Navigator;
  let states: (DataSetState<DataSetItem> | undefined)[];
  const show = (state?: DataSetState<DataSetItem>) => states.push(state);
  const lengths = () => states.map((state) => state?.list.length);

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({
      providers: [Pages, Navigator, { provide: Phone, useValue: { isIOS: false } }],
    });
    pages = TestBed.inject(Pages);
    navigator = TestBed.inject(Navigator);
    navigator.setDataSet(pages);
    states = [];
  });
  afterEach(() => vi.useRealTimers());

  it.each([
    { size: 50, atOnce: false, shown: [10, 20, 30, 40, 50] },
    { size: 50, atOnce: true, shown: [10, 20, 30, 40, 50] },
    { size: 45, atOnce: false, shown: [10, 20, 30, 40, 45] },
    { size: 45, atOnce: true, shown: [10, 20, 30, 45] },
    { size: 7, atOnce: false, shown: [7] },
  ])('shows $size items in steps, then the end (rest at once: $atOnce)', ({ size, atOnce, shown }) => {
    pages.sizes = [size];
    navigator.isRestShownAtOnce = atOnce;
    navigator.fetch(show, true);
    while (states.length < shown.length) navigator.next(show);
    expect(lengths()).toEqual(shown);
    expect(pages.asked).toBe(1);
    navigator.next(show);
    navigator.next(show);
    expect(states.map((state) => state?.dataRetrievedForPageIsEmpty)).toEqual([
      ...shown.map(() => false),
      true,
      true,
    ]);
    expect(lengths().at(-1)).toBe(size);
    expect(pages.asked).toBe(2);
  });

  it('shows an empty first page as the end', () => {
    navigator.fetch(show);
    expect(states).toEqual([
      { isFetchingData: false, isTimeout: false, list: [], pageId: 1, dataRetrievedForPageIsEmpty: true },
    ]);
  });

  it('shows every item once and in order, across pages and the limit of the view', () => {
    pages.sizes = Array(14).fill(33);
    const seen = new Set<string>();
    const see = (state?: DataSetState<DataSetItem>) => {
      show(state);
      state?.list.forEach(({ productCode }) => seen.add(productCode));
    };
    const onShrink = vi.fn(see);
    navigator.fetch(see);
    while (!states.at(-1)?.dataRetrievedForPageIsEmpty) navigator.next(see, onShrink);
    expect(Math.max(...lengths().map(Number))).toBeLessThanOrEqual(309);
    expect(onShrink.mock.calls.map(([state]) => state?.list.length)).toEqual([28]);
    expect([...seen]).toEqual(pages.getState().list.map(({ productCode }) => productCode));
    expect(seen.size).toBe(14 * 33);
  });

  it('tells of a page that was given up, and goes on with it at the next step', () => {
    pages.sizes = [7, 5];
    navigator.fetch(show, true);
    pages.isAnswering = false;
    navigator.next(show);
    pages.fetchWithTimeoutCheck();
    vi.advanceTimersByTime(30000);
    pages.isAnswering = true;
    navigator.next(show);
    expect(states.map((state) => [state?.list.length, state?.isTimeout])).toEqual([
      [7, false],
      [7, true],
      [12, false],
    ]);
  });

  it('shows what the data set holds without asking, and starts over when that list does', () => {
    pages.sizes = [50, 50];
    pages.fetch(undefined, true);
    navigator.sync(show);
    pages.clear();
    pages.fetch(undefined, true);
    navigator.next(show);
    expect(lengths()).toEqual([10, 10]);
    expect(pages.asked).toBe(2);
  });

  it('leaves out what a screen took from the list', () => {
    pages.sizes = [50];
    navigator.fetch(show, true);
    states[0]?.list.splice(0, 6);
    navigator.next(show);
    expect(states[1]?.list.map(({ productCode }) => productCode)[0]).toBe('1-6');
    expect(states[1]?.list).toHaveLength(14);
  });
});
