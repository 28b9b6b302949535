import { delay, map, of, throwError } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { Product } from '@/modules/catalogue/model/product';
import { AisleSource, Sections, sectionValue } from '@/modules/listings/model/aisle';
import { at } from '@/testing/at';
import { testProduct } from '@/testing/product';
import { codeKey } from '@/util/wire';
import { Aisle } from './aisle';
import { OnDemandAisle } from './on-demand-aisle';
import { SingleSectionAisle, WholeAisle } from './simple-aisles';

type Sizes = Record<string, number>;
type Order = (one: Product, other: Product) => number;

const codes = (section: string, to: number, from = 1) =>
  Array.from({ length: to - from + 1 }, (_, index) => `${section}${from + index}`);

/** A shop whose section "a" holds a1, a2 and so on. */
class Source implements AisleSource {
  readonly group = 'G';
  readonly requests: string[] = [];
  readonly tabs;
  isDown = false;
  /** Sorts the products of one response for several sections. */
  order: Order = () => 0;

  constructor(private readonly sizes: Sizes) {
    this.tabs = Object.keys(sizes).map((code, order) => ({ code, key: codeKey(code), name: code, order }));
  }

  retrievePage(sections: Sections, pageId: number) {
    this.requests.push(`${sectionValue(sections)} ${pageId}`);
    if (this.isDown) return throwError(() => new Error('down'));
    const products = [sections]
      .flat()
      .flatMap((tabSection) =>
        codes(tabSection, this.sizes[tabSection] ?? 0).map((code) =>
          testProduct(code, { tabSection: codeKey(tabSection), tabGroup: 'G' }),
        ),
      );
    return of(products.sort(this.order).slice((pageId - 1) * 50, pageId * 50)).pipe(delay(10));
  }
}

async function done<T>(step: Promise<T>): Promise<T> {
  await vi.advanceTimersByTimeAsync(10);
  return step;
}

const view = (aisle: Aisle) =>
  Object.fromEntries(
    aisle.shown().map(({ tab, products }) => [tab.code, products().map(({ productCode }) => productCode)]),
  );

const everything = (sizes: Sizes) =>
  Object.fromEntries(
    Object.entries(sizes).flatMap(([code, size]) => (size ? [[code, codes(code, size)]] : [])),
  );

async function scrollDown(aisle: Aisle): Promise<void> {
  for (let steps = 0; steps < 100; steps++) {
    const section = aisle.shown().find((section) => aisle.below(section));
    if (!section) return;
    await done(aisle.next(section));
  }
  throw new Error('The list does not end');
}

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

describe('the aisle that loads on demand', () => {
  const number = ({ productCode }: Product) => Number(productCode.slice(1));
  const orders: Record<string, Order> = {
    'section by section': () => 0,
    'last section first': (one, other) => other.productCode.charCodeAt(0) - one.productCode.charCodeAt(0),
    interleaved: (one, other) => number(one) - number(other),
  };

  it.each(Object.keys(orders))(
    'shows every product once under its heading when the first page comes %s',
    async (order) => {
      const sizes = { a: 3, b: 170, c: 0, d: 50, e: 64, f: 7 };
      const source = Object.assign(new Source(sizes), { order: orders[order] });
      const aisle = new OnDemandAisle(source, source.tabs);
      await done(aisle.open());
      await scrollDown(aisle);
      expect(view(aisle)).toEqual(everything(sizes));
    },
  );

  it('opens with one page over all sections, and then reads each by itself', async () => {
    const source = new Source({ a: 60, b: 0, c: 4 });
    const aisle = new OnDemandAisle(source, source.tabs);
    await done(aisle.open());
    await scrollDown(aisle);
    expect(source.requests).toEqual(['a,b,c, 1', 'a 1', 'a 2', 'a 3', 'b 1', 'c 1']);
  });

  it.each<[string, Sizes, Partial<Product>]>([
    ['do not name their section', { a: 0, b: 3 }, { tabSection: null }],
    ['write the codes with other zeros than the tabs', { '01': 60, '02': 3 }, {}],
  ])('finds the products of an aisle whose rows %s', async (_, sizes, named) => {
    const source = new Source(sizes);
    const retrievePage = source.retrievePage.bind(source);
    source.retrievePage = (...page) =>
      retrievePage(...page).pipe(map((products) => products.map((product) => ({ ...product, ...named }))));
    const aisle = new OnDemandAisle(source, source.tabs);
    await done(aisle.open());
    await scrollDown(aisle);
    expect(view(aisle)).toEqual(everything(sizes));
  });

  it("preloads the opened section's own page a second later", async () => {
    const source = new Source({ a: 80, b: 4 });
    const aisle = new OnDemandAisle(source, [...source.tabs].reverse());
    await done(aisle.open());
    await vi.advanceTimersByTimeAsync(1010);
    await Promise.all([aisle.next(at(aisle.shown(), 0)), aisle.next(at(aisle.shown(), 0))]);
    aisle.close();
    await vi.advanceTimersByTimeAsync(5000);
    expect(source.requests).toEqual(['a,b, 1', 'a 1']);
  });

  it('loads every product above a tapped section while the customer scrolls up, those of the first page too', async () => {
    const source = new Source({ a: 45, b: 70, c: 0, d: 8 });
    const aisle = new OnDemandAisle(source, source.tabs);
    await done(aisle.open());
    await done(aisle.open(3));
    expect(view(aisle)).toEqual({ d: codes('d', 8) });
    await done(aisle.previous());
    expect(view(aisle)).toEqual({ b: codes('b', 5), d: codes('d', 8) });

    while (aisle.above()) await done(aisle.previous());
    expect(view(aisle)).toEqual({
      a: codes('a', 45),
      b: [...codes('b', 70, 6).reverse(), ...codes('b', 5)],
      d: codes('d', 8),
    });
    expect(aisle.shown().map(({ start }) => start())).toEqual([0, -65, 0]);
    expect(source.requests.slice(1)).toEqual(['d, 1', 'c 1', 'b 1', 'b 2', 'b 3', 'a 1', 'a 2']);
  });

  it('says so when the tapped section is empty', async () => {
    const source = new Source({ a: 9, b: 0, c: 60 });
    const aisle = new OnDemandAisle(source, source.tabs);
    await done(aisle.open(1));
    const tapped = at(aisle.shown(), 0);
    expect([tapped.tab.code, aisle.isEmpty(tapped)]).toEqual(['b', false]);
    await done(aisle.next(tapped));
    expect([aisle.isEmpty(tapped), aisle.below(tapped)]).toEqual([true, undefined]);
  });

  it('drops the responses from before a tap', async () => {
    const source = new Source({ a: 80, b: 9, c: 9 });
    const aisle = new OnDemandAisle(source, source.tabs);
    await done(aisle.open());
    const steps = [aisle.next(at(aisle.shown(), 0)), aisle.open(1), aisle.open(2)];
    expect(await done(Promise.all(steps))).toEqual([false, false, true]);
    expect(view(aisle)).toEqual({ c: codes('c', 9) });
  });

  it('does not end the list after a failed page, but requests the page again', async () => {
    const source = Object.assign(new Source({ a: 80 }), { isDown: true });
    const aisle = new OnDemandAisle(source, source.tabs);
    await done(aisle.open());
    expect(aisle.status()).toBe('failed');
    source.isDown = false;
    await done(aisle.open());
    const section = at(aisle.shown(), 0);
    source.isDown = true;
    await done(aisle.next(section));
    expect(aisle.below(section)?.hasFailed()).toBe(true);
    source.isDown = false;
    await scrollDown(aisle);
    expect(view(aisle)).toEqual(everything({ a: 80 }));
  });

  it('shows a product in each of its sections, and none of another aisle', async () => {
    const rows = [
      ['1', 'a', 'G'],
      ['1', 'b', 'G'],
      ['2', 'a', 'H'],
      ['', 'a', 'G'],
    ] as const;
    const page = rows.map(([code, tabSection, tabGroup]) => testProduct(code, { tabSection, tabGroup }));
    const aisle = new OnDemandAisle(
      { group: 'G', retrievePage: () => of(page) },
      new Source({ a: 0, b: 0 }).tabs,
    );
    await aisle.open();
    expect(view(aisle)).toEqual({ a: ['1'], b: ['1'] });
  });
});

it.each([
  ['OnDemandAisle', OnDemandAisle],
  ['WholeAisle', WholeAisle],
  ['SingleSectionAisle', SingleSectionAisle],
])('%s sends no request for an aisle without tabs', async (_, Model) => {
  const source = new Source({});
  const aisle = new Model(source, []);
  await aisle.open();
  expect([aisle.status(), aisle.shown(), source.requests]).toEqual(['open', [], []]);
});

it.each([
  ['WholeAisle', { Model: WholeAisle, first: 'a,b, 1', shown: { a: codes('a', 50), b: codes('b', 60) } }],
  ['SingleSectionAisle', { Model: SingleSectionAisle, first: 'a 1', shown: { b: codes('b', 60) } }],
])('%s loads further pages only for the tapped section', async (_, { Model, first, shown }) => {
  const source = new Source({ a: 70, b: 60 });
  const aisle = new Model(source, source.tabs);
  await done(aisle.open());
  await done(aisle.open(1));
  await scrollDown(aisle);
  expect(view(aisle)).toEqual(shown);
  expect(source.requests).toEqual([first, 'b 1', 'b 2', 'b 3']);
});
