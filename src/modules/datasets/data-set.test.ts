import { Observable, Subject, tap } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { at } from '@/testing/at';
import { DataSet, DataSetItem } from './data-set';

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

const itemOf = (key: string, request: number): Item => ({ productCode: key, key, request });

/** A search like the shop's: page 1 opens it, and the pages after it are requested by its id. */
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

  /** Answers the request made last, or the given one. */
  answer(count: number, request = at(this.requests, this.requests.length - 1)): void {
    const number = this.requests.indexOf(request);
    Object.assign(request, { count, isAnswered: true });
    request.answer.next(Array.from({ length: count }, (_, index) => itemOf(`${number}-${index}`, number)));
  }

  fail(request = at(this.requests, this.requests.length - 1)): void {
    request.isAnswered = true;
    request.answer.error(new Error('offline'));
  }

  requested(): number[] {
    return this.requests.map(({ page }) => page);
  }
}

const wait = (ms = 0) => vi.advanceTimersByTimeAsync(ms);

/** Fetches a page, for which the shop has so many items; resolves to the list's length and status. */
async function fetch(pages: SearchPages, count?: number, prefetch = true) {
  const fetching = pages.fetch({ prefetch });
  if (count !== undefined) pages.answer(count);
  await fetching;
  return [pages.list().length, pages.status()];
}

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

describe('DataSet', () => {
  let pages: SearchPages;
  beforeEach(() => void (pages = new SearchPages()));

  it('fetches ahead, and serves the next fetch from there', async () => {
    expect(await fetch(pages, 3)).toEqual([3, 'idle']);
    await wait(999);
    expect(pages.requested()).toEqual([1]);
    await wait(1);
    expect(pages.requested()).toEqual([1, 2]);
    pages.answer(2);
    expect(await fetch(pages)).toEqual([5, 'idle']);
    await wait(1000);
    pages.answer(0);
    await wait();
    expect(await fetch(pages, 0)).toEqual([5, 'ended']);
    expect(pages.requested()).toEqual([1, 2, 3, 3]);
  });

  it.each([
    { page: [' ', ''], list: 'ab', status: 'ended' },
    { page: ['a', 'b'], list: 'ab', status: 'ended' },
    { page: ['b', 'c', ' ', 'c', 'd'], list: 'abcd', status: 'idle' },
  ])('takes only what is new of $page, and ends without any', async ({ page, list, status }) => {
    for (const codes of [['a', 'b', 'a'], page]) {
      const fetching = pages.fetch();
      pages.requests.at(-1)?.answer.next(codes.map((code) => itemOf(code, 0)));
      await fetching;
    }
    expect(pages.list().map(({ productCode }) => productCode)).toEqual([...list]);
    expect(pages.status()).toBe(status);
    await wait(5000);
    expect(pages.requested()).toEqual(status === 'ended' ? [1, 2] : [1, 2, 3]);
  });

  it('reports a failed page at once, and requests it again', async () => {
    await fetch(pages, 3, false);
    const failing = fetch(pages);
    pages.fail();
    expect(await failing).toEqual([3, 'failed']);
    expect(await fetch(pages, 2)).toEqual([5, 'idle']);
    expect(pages.requested()).toEqual([1, 2, 2]);
  });

  it('times a late page out, drops it, and requests it again', async () => {
    const late = fetch(pages);
    await wait(30000);
    expect(await late).toEqual([0, 'failed']);
    void pages.fetch();
    pages.answer(4, pages.requests[0]);
    expect(await fetch(pages, 3)).toEqual([3, 'idle']);
  });

  it('ends the time-out with the page it was meant for', async () => {
    await fetch(pages, 3, false);
    await wait(29000);
    void pages.fetch();
    await wait(5000);
    expect(await fetch(pages, 3)).toEqual([6, 'idle']);
    expect(pages.requested()).toEqual([1, 2]);
  });

  it('keeps page 1 ready after a preset', async () => {
    pages.clearAndPreset();
    pages.answer(3);
    await wait();
    expect(pages.list()).toEqual([]);
    expect(await fetch(pages)).toEqual([3, 'idle']);
    expect(pages.requested()).toEqual([1]);
  });

  it('cancels its request on a reset, and says so to the fetch that waited', async () => {
    const fetching = pages.fetch();
    pages.reset();
    expect([await fetching, pages.requests[0]?.answer.observed]).toEqual([false, false]);
  });

  it('shows each page once, in order and of one search, whatever happens meanwhile', async () => {
    for (let seed = 1; seed <= 300; seed++) await new Interleaving(seed).run(80);
  }, 30_000);
});

/** Random operations and answers; after each, the list must be whole pages, one after the other, of one search. */
class Interleaving {
  private readonly pages = new SearchPages();
  private readonly steps: string[] = [];

  private readonly paging = {
    fetch: () => void this.pages.fetch(),
    fetchTwice: () => void this.pages.fetch().then(() => this.pages.fetch()),
    fetchAlone: () => void this.pages.fetch({ prefetch: false }),
    answer: () => this.answer((open) => at(open, open.length - 1)),
    answerAny: () => this.answer((open) => this.pick(open)),
    wait: () => vi.advanceTimersByTime(this.pick([400, 1000, 1000, 31000])),
  };

  private readonly disturbing = {
    reset: () => this.startOver(() => this.pages.reset()),
    resetOnceFetched: () => void this.pages.fetch().then(() => this.startOver(() => this.pages.reset())),
    preset: () => this.startOver(() => this.pages.clearAndPreset()),
    sort: () => this.startOver(() => this.pages.setSortBy(this.pick(['MARCA', 'PRECIO']))),
    cancelPrefetch: () => this.pages.cancelPrefetch(),
  };

  constructor(private seed: number) {}

  async run(count: number): Promise<void> {
    while (count--) {
      const operations = Object.entries(this.pick([0, 1, 2, 3, 4, 5]) ? this.paging : this.disturbing);
      const [name, operate] = this.pick<[string, () => void]>(operations);
      this.steps.push(name);
      operate();
      // The next operation may come before any of the promises that this one has settled, or between them.
      for (let turns = this.pick([0, 1, 2, 9]); turns > 0; turns--) await Promise.resolve();
      this.check();
    }
    await this.answerAll();
    const done = vi.fn();
    void this.pages.fetch().then(done);
    await this.answerAll();
    expect(done, this.steps.join()).toHaveBeenCalled();
  }

  private check(): void {
    const list = this.pages.list();
    const numbers = [...new Set(list.map(({ request }) => request))];
    const requests = numbers.map((number) => at(this.pages.requests, number));
    const whole = requests.reduce((sum, { count }) => sum + count, 0);
    expect(
      {
        pages: requests.map(({ page }) => page),
        searches: new Set(requests.map(({ search }) => search)).size,
        length: list.length,
        late: requests.filter((request) => request.list !== this.pages.currentList),
      },
      this.steps.join(),
    ).toEqual({
      pages: requests.map((_, index) => index + 1),
      searches: Math.min(requests.length, 1),
      length: whole,
      late: [],
    });
  }

  private startOver(act: () => void): void {
    this.pages.currentList = {};
    act();
  }

  private async answerAll(): Promise<void> {
    do {
      await wait();
      this.check();
    } while (this.answer((open) => this.pick(open)));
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
    return at(values, this.seed % values.length);
  }
}
