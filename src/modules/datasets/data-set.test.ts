import { TestBed } from '@angular/core/testing';
import { Observable, Subject, tap } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { Events } from '@/util/events';
import { DataSet, DataSetItem, DataSetState } from './data-set';

interface Item extends DataSetItem {
  /** The request that brought it. */
  request: number;
}

interface Request {
  /** The list that was current when it was made. */
  list: object;
  search: number;
  page: number;
  answer: Subject<Item[]>;
  isAnswered: boolean;
  count: number;
}

/** A search like the shop's: page 1 opens it, and the pages after it are asked for by its id. */
class SearchPages extends DataSet<Item> {
  readonly requests: Request[] = [];
  currentList = {};
  private searchId = 0;
  private searches = 0;

  protected retrievePage(page: number): Observable<Item[]> {
    const search = page === 1 ? ++this.searches : this.searchId;
    const answer = new Subject<Item[]>();
    const { currentList: list } = this;
    this.requests.push({ list, search, page, answer, isAnswered: false, count: 0 });
    return answer.pipe(tap(() => (this.searchId = search)));
  }

  protected override onReset(): void {
    this.searchId = 0;
  }

  protected override onSnapshot(): () => void {
    const { searchId } = this;
    return () => (this.searchId = searchId);
  }

  /** Answers the request made last, or the given one. */
  answer(count: number, request = this.requests[this.requests.length - 1]): void {
    const number = this.requests.indexOf(request);
    Object.assign(request, { count, isAnswered: true });
    request.answer.next(
      Array.from({ length: count }, (_, index) => ({ productCode: `${number}-${index}`, request: number })),
    );
  }

  fail(request = this.requests[this.requests.length - 1]): void {
    request.isAnswered = true;
    request.answer.error(new Error('offline'));
  }

  asked(): number[] {
    return this.requests.map(({ page }) => page);
  }
}

const make = () => TestBed.runInInjectionContext(() => new SearchPages());

/** What a callback was told, in short. */
const told = (callback: ReturnType<typeof vi.fn>) =>
  callback.mock.calls.map(([state]: DataSetState<Item>[]) => [
    state.list.length,
    state.isFetchingData ? 'fetching' : state.isTimeout ? 'timeout' : 'done',
    ...(state.dataRetrievedForPageIsEmpty ? ['end'] : []),
  ]);

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

describe('DataSet', () => {
  it('fetches ahead, and serves the next fetch from there', () => {
    const pages = make();
    const callback = vi.fn();
    const retrieved = vi.fn();
    pages.setOnNextPageRetrievedCallback(retrieved);
    pages.fetch(callback);
    pages.answer(3);
    vi.advanceTimersByTime(999);
    expect(pages.asked()).toEqual([1]);
    vi.advanceTimersByTime(1);
    expect(pages.asked()).toEqual([1, 2]);
    pages.answer(2);
    pages.fetch(callback);
    vi.advanceTimersByTime(1000);
    pages.answer(0);
    pages.fetch(callback);
    pages.answer(0);
    expect(told(callback)).toEqual([
      [3, 'done'],
      [5, 'done'],
      [5, 'done', 'end'],
    ]);
    expect(retrieved.mock.calls).toEqual([[true], [false]]);
    expect(pages.asked()).toEqual([1, 2, 3, 3]);
  });

  it('ends with a page of nothing but blank rows', () => {
    const pages = make();
    const callback = vi.fn();
    pages.fetch(callback);
    pages.requests[0].answer.next([{ productCode: ' ', request: 0 }]);
    expect(told(callback)).toEqual([[0, 'done', 'end']]);
  });

  it('tells of a failed page at once, and asks for it again', () => {
    const pages = make();
    const [success, timeout] = [vi.fn(), vi.fn()];
    pages.fetch(success, true);
    pages.answer(3);
    pages.fetchWithTimeoutCheck(success, timeout, true);
    pages.fail();
    pages.fetch(success, true);
    pages.answer(2);
    expect(told(success)).toEqual([
      [3, 'done'],
      [3, 'timeout'],
      [5, 'done'],
    ]);
    expect(told(timeout)).toEqual([[3, 'timeout']]);
    expect(pages.asked()).toEqual([1, 2, 2]);
  });

  it('gives a late page up, drops it, and asks for it again', () => {
    const pages = make();
    const success = vi.fn();
    const timeout = vi.fn();
    pages.fetchWithTimeoutCheck(success, timeout);
    vi.advanceTimersByTime(30000);
    expect(told(timeout)).toEqual([[0, 'timeout']]);
    const late = pages.requests[0];
    pages.fetch(success);
    pages.answer(4, late);
    pages.answer(3);
    expect(told(success)).toEqual([
      [0, 'timeout'],
      [3, 'done'],
    ]);
  });

  it('ends the time-out with the page it was meant for', () => {
    const pages = make();
    const timeout = vi.fn();
    pages.fetchWithTimeoutCheck(undefined, timeout, true);
    pages.answer(3);
    vi.advanceTimersByTime(29000);
    pages.fetch();
    vi.advanceTimersByTime(5000);
    pages.answer(3);
    expect(timeout).not.toHaveBeenCalled();
    expect(pages.getState().list).toHaveLength(6);
  });

  it.each([
    { preLoadMode: false, shown: [50, 60] },
    { preLoadMode: true, shown: [60, 50, 60] },
  ])('shows a long first page in steps (filled ahead: $preLoadMode)', ({ preLoadMode, shown }) => {
    const pages = make();
    const callback = vi.fn();
    pages.setPreLoadMode(preLoadMode);
    pages.fetch(callback, true);
    pages.answer(60);
    while (pages.isInFirstPagePreviewMode()) pages.fetch(callback, true);
    expect(told(callback)).toEqual(shown.map((count) => [count, 'done']));
    expect(pages.asked()).toEqual([1]);
    vi.advanceTimersByTime(1000);
    expect(pages.asked()).toEqual([1, 2]);
  });

  it('parks page 1 after a preset', () => {
    const pages = make();
    const callback = vi.fn();
    pages.clearAndPreset(callback);
    pages.answer(3);
    expect(pages.getState()).toMatchObject({ list: [], pageId: 0, isFetchingData: false });
    pages.fetch(callback);
    expect(told(callback)).toEqual([
      [0, 'fetching'],
      [3, 'done'],
    ]);
    expect(pages.asked()).toEqual([1]);
  });

  it('goes on with a list put aside, its parked page included', () => {
    const pages = make();
    pages.fetch();
    pages.answer(3);
    vi.advanceTimersByTime(1000);
    pages.answer(2);
    const restore = pages.takeStateSnapshot();
    pages.clear();
    pages.setSortBy('MARCA');
    pages.fetch();
    pages.answer(4);
    restore();
    expect(pages.getState()).toMatchObject({ list: [{}, {}, {}], pageId: 1, isFetchingData: false });
    expect(pages.getSortBy()).toBe('');
    pages.fetch();
    expect(pages.getState().list.map(({ request }) => request)).toEqual([0, 0, 0, 1, 1]);
  });

  it('shows each page once, in order and of one search, whatever happens meanwhile', () => {
    for (let seed = 1; seed <= 300; seed++) new Interleaving(seed).run(80);
  });
});

/** Random operations and answers; after each, the list must be whole pages, one after the other, of one search. */
class Interleaving {
  private readonly pages = make();
  private readonly steps: string[] = [];
  private shown: Item[] = [];
  private aside: { restore: () => void; shown: Item[]; list: object }[] = [];

  private readonly paging = {
    fetch: () => this.pages.fetch(),
    fetchTwice: () => this.pages.fetch(() => this.pages.fetch()),
    fetchWithTimeout: () => this.pages.fetchWithTimeoutCheck(),
    prefetch: () => this.pages.prepareNextPage(),
    answer: () => this.answer((open) => open[open.length - 1]),
    answerAny: () => this.answer((open) => this.pick(open)),
    wait: () => vi.advanceTimersByTime(this.pick([400, 1000, 1000, 31000])),
  };

  private readonly disturbing = {
    clear: () => this.startOver(() => this.pages.clear()),
    clearOnceFetched: () => this.pages.fetch(() => this.startOver(() => this.pages.clear())),
    preset: () => this.startOver(() => this.pages.clearAndPreset()),
    sort: () => this.startOver(() => this.pages.setSortBy(this.pick(['MARCA', 'PRECIO']))),
    previewOff: () => this.pages.turnOffPreviewCache(),
    snapshot: () => {
      const { currentList: list } = this.pages;
      this.aside.push({ restore: this.pages.takeStateSnapshot(), shown: this.shown, list });
    },
    restore: () => {
      const aside = this.aside.pop();
      if (!aside) return;
      aside.restore();
      this.pages.currentList = aside.list;
      this.shown = aside.shown;
      expect(this.pages.getState().list, this.steps.join()).toEqual(this.shown);
    },
    endSession: () => {
      this.startOver(() => TestBed.inject(Events).publish(AppConfig.event.SESSSION_RESET, Date.now()));
      this.aside.forEach((aside) => Object.assign(aside, { shown: [], list: {} }));
    },
  };

  constructor(private seed: number) {
    this.pages.setPreLoadMode(seed % 2 === 0);
  }

  run(count: number): void {
    while (count--) {
      const operations = Object.entries(this.pick([0, 1, 2, 3, 4, 5]) ? this.paging : this.disturbing);
      const [name, operate] = this.pick<[string, () => void]>(operations);
      this.steps.push(name);
      operate();
      this.check();
    }
    this.answerAll();
    const callback = vi.fn();
    this.pages.fetch(callback);
    this.answerAll();
    expect(callback, this.steps.join()).toHaveBeenCalled();
  }

  private check(): void {
    const { list } = this.pages.getState();
    const numbers = [...new Set(list.map(({ request }) => request))];
    const requests = numbers.map((number) => this.pages.requests[number]);
    const whole = requests.reduce((sum, { count }) => sum + count, 0);
    const added = requests.filter(
      (_, index) => !this.shown.some(({ request }) => request === numbers[index]),
    );
    expect(
      {
        pages: requests.map(({ page }) => page),
        searches: new Set(requests.map(({ search }) => search)).size,
        length: this.pages.isInFirstPagePreviewMode() ? whole : list.length,
        late: added.filter((request) => request.list !== this.pages.currentList),
      },
      this.steps.join(),
    ).toEqual({
      pages: requests.map((_, index) => index + 1),
      searches: Math.min(requests.length, 1),
      length: whole,
      late: [],
    });
    this.shown = list;
  }

  private startOver(act: () => void): void {
    this.pages.currentList = {};
    act();
  }

  private answerAll(): void {
    while (this.answer((open) => this.pick(open))) this.check();
  }

  private answer(choose: (open: Request[]) => Request): boolean {
    const open = this.pages.requests.filter(({ isAnswered }) => !isAnswered);
    if (!open.length) return false;
    const count = this.pick([null, 0, 1, 3, 3, 60, 60]);
    if (count === null) this.pages.fail(choose(open));
    else this.pages.answer(count, choose(open));
    return true;
  }

  private pick<V>(values: V[]): V {
    this.seed = (this.seed * 48271) % 2147483647;
    return values[this.seed % values.length];
  }
}
