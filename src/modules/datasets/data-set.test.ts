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
  search: number;
  page: number;
  sortBy: string;
  answer: Subject<Item[]>;
  isAnswered: boolean;
  count: number;
}

/** A search like the shop's: page 1 opens it, and the pages after it are asked for by its id. */
class SearchPages extends DataSet<Item> {
  readonly requests: Request[] = [];
  private searchId = 0;
  private searches = 0;

  protected retrievePage(page: number): Observable<Item[]> {
    const search = page === 1 ? ++this.searches : this.searchId;
    const answer = new Subject<Item[]>();
    this.requests.push({ search, page, sortBy: this.getSortBy(), answer, isAnswered: false, count: 0 });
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

  it('takes a failed page, and one of nothing but blank rows, as the end of the list', () => {
    const pages = make();
    const callback = vi.fn();
    pages.fetch(callback);
    pages.requests[0].answer.error(new Error('offline'));
    pages.fetch(callback);
    pages.requests[1].answer.next([{ productCode: ' ', request: 1 }]);
    expect(told(callback)).toEqual([
      [0, 'done', 'end'],
      [0, 'done', 'end'],
    ]);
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
    pages.fetchWithTOCheckAndPageControl(undefined, timeout, true);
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

  it('ends with the session, its snapshot included', () => {
    const pages = make();
    pages.fetch();
    pages.answer(3);
    pages.takeStateSnapshot();
    TestBed.inject(Events).publish(AppConfig.event.SESSSION_RESET, Date.now());
    expect(pages.isEmpty()).toBe(true);
    pages.restoreStateSnapshot();
    expect(pages.isEmpty()).toBe(true);
  });

  it('shows each page once, in order and of one search, whatever happens meanwhile', () => {
    for (let seed = 1; seed <= 300; seed++) new Interleaving(seed).run(80);
  });
});

/** Random operations and answers; after each, the list must be pages 1 to n of the search it began with. */
class Interleaving {
  private readonly pages = make();
  private readonly steps: string[] = [];
  private before: Item[] = [];
  /** Requests below this number belong to a list that has been given up since. */
  private freshFrom = 0;
  private saved: Item[] = [];

  private readonly operations: Record<string, () => void> = {
    fetch: () => this.pages.fetch(),
    fetchTwice: () => this.pages.fetch(() => this.pages.fetch()),
    fetchWithTimeout: () => this.pages.fetchWithTimeoutCheck(),
    prefetch: () => this.pages.prepareNextPage(),
    answer: () => this.answerOne(),
    answerAgain: () => this.answerOne(),
    wait: () => vi.advanceTimersByTime(this.pick([400, 1000, 31000])),
    previewOff: () => this.pages.turnOffPreviewCache(),
    clear: () => this.startOver(() => this.pages.clear()),
    clearOnceFetched: () => this.pages.fetch(() => this.startOver(() => this.pages.clear())),
    preset: () => this.startOver(() => this.pages.clearAndPreset()),
    sort: () => this.startOver(() => this.pages.setSortBy(this.pick(['MARCA', 'PRECIO']))),
    snapshot: () => {
      this.pages.takeStateSnapshot();
      this.pages.turnOffPreviewCache();
      this.saved = this.pages.getState().list;
    },
    restore: () => {
      this.startOver(() => this.pages.restoreStateSnapshot());
      this.before = this.saved;
      this.saved = [];
      expect(this.pages.getState().list, this.steps.join()).toEqual(this.before);
    },
  };

  constructor(private seed: number) {
    this.pages.setPreLoadMode(seed % 2 === 0);
  }

  run(count: number): void {
    while (count--) {
      const name = this.pick(Object.keys(this.operations));
      this.steps.push(name);
      this.operations[name]();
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
    const shown = [...new Set(list.map(({ request }) => request))];
    const requests = shown.map((number) => this.pages.requests[number]);
    const whole = requests.reduce((sum, { count }) => sum + count, 0);
    const added = shown.filter((number) => !this.before.some(({ request }) => request === number));
    expect(
      {
        pages: requests.map(({ page }) => page),
        searches: new Set(requests.map(({ search, sortBy }) => search + sortBy)).size,
        length: this.pages.isInFirstPagePreviewMode() ? whole : list.length,
        late: added.filter((number) => number < this.freshFrom),
      },
      this.steps.join(),
    ).toEqual({
      pages: requests.map((_, index) => index + 1),
      searches: Math.min(requests.length, 1),
      length: whole,
      late: [],
    });
    this.before = list;
  }

  private startOver(act: () => void): void {
    this.freshFrom = this.pages.requests.length;
    act();
  }

  private answerAll(): void {
    while (this.answerOne()) this.check();
  }

  private answerOne(): boolean {
    const open = this.pages.requests.filter(({ isAnswered }) => !isAnswered);
    if (open.length) this.pages.answer(this.pick([0, 1, 3, 60]), this.pick(open));
    return open.length > 0;
  }

  private pick<V>(values: V[]): V {
    this.seed = (this.seed * 48271) % 2147483647;
    return values[this.seed % values.length];
  }
}
