/*
 * Exercises a `VariantSet` and its records against a fake source, without Angular's injector or a
 * server. Before each test `responses` gets a mock for every request, which answers at once; a
 * test swaps single entries for subjects, errors or timers to control when and how an answer
 * comes. `open` then starts loading a product, and the tests read the record's signals and count
 * the calls. Tests of late answers advance fake timers by hand instead of calling `settled`.
 */
import { NEVER, Observable, of, Subject, switchMap, throwError, timer } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Product } from '@/modules/catalogue/model/product';
import { VariantGroup, VariantOption } from '@/modules/product/model/variants';
import { testProduct } from '@/testing/product';
import { VariantSet } from './product-record';
import { ProductSource } from './product-source';

const product = (productCode: string, more: Partial<Product> = {}) =>
  testProduct(productCode, { description: `Product ${productCode}`, ...more });
/**
 * The codes count up from `first`: `page(11, 1)` holds only product 11, so it does not overlap
 * `page(1, 10)`.
 */
const page = (first: number, rows: number) =>
  Array.from({ length: rows }, (_, index) => product(String(first + index)));

const colour = (productCode: string): VariantOption => ({
  productCode,
  key: productCode,
  label: `colour ${productCode}`,
  image: '',
  active: productCode === 'A',
});
const colours: VariantGroup = { attribute: 'Color', options: [colour('A'), colour('B')] };

let responses: Record<Exclude<keyof ProductSource, 'closed'>, (...args: never[]) => Observable<unknown>>;
let closed: Subject<void>;
let source: ProductSource;

/**
 * A zero timeout runs after the promise callbacks already queued, so sections whose answers have
 * come are finished by then. With fake timers it would not resolve until they are advanced.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));
/**
 * The load is not awaited, as it ends only with the shop's record, which some tests hold back.
 */
const open = async (code: string, known: Partial<Product> = {}) => {
  const record = new VariantSet(source, code, { description: 'From the list', ...known }).opened;
  void record.load();
  await settled();
  return record;
};

afterEach(() => vi.useRealTimers());
beforeEach(() => {
  const none = () => of([]);
  responses = {
    product: (code: string) => of(product(code)),
    gallery: () => of({ pictures: [], videos: [] }),
    variants: none,
    attributes: none,
    information: none,
    makerContent: () => of(null),
    reasons: none,
    reviews: none,
    related: none,
    similar: none,
    lenders: none,
  };
  // Wrapped so that calls can be counted. A test that assigns a plain function loses the count for
  // that entry.
  for (const name of Object.keys(responses) as (keyof typeof responses)[])
    responses[name] = vi.fn(responses[name]);
  closed = new Subject();
  // `Object.assign` returns `responses` itself, so an entry that a test replaces later is the one
  // the records call from then on.
  source = Object.assign(responses, { closed }) as unknown as ProductSource;
});

it.each([
  ['only the variants if the list has no `external`', {}, 0],
  ['the variants and the pictures if the list has `external`', { external: 'N' }, 1],
])(
  "shows the list's data until the product has loaded, and until then requests %s",
  async (_, known, galleries) => {
    const reply = new Subject<Product>();
    responses.product = () => reply;
    const record = await open('A', known);
    expect(record.product().description).toBe('From the list');
    const asked = () =>
      (['variants', 'gallery', 'attributes'] as const).map(
        (name) => vi.mocked(responses[name]).mock.calls.length,
      );
    expect(asked()).toEqual([1, galleries, 0]);

    reply.next(product('A'));
    // A section is ready only when its request completes, since it waits for the last value. The
    // remaining sections start after that.
    reply.complete();
    await settled();
    expect(record.product().description).toBe('Product A');
    expect(asked()).toEqual([1, 1, 1]);
  },
);

it('asks for nothing more once the screen is gone', async () => {
  const [product, groups] = [new Subject<Product>(), new Subject<VariantGroup[]>()];
  responses.variants = () => groups;
  await open('A');
  responses.product = vi.fn(() => product);
  await open('B');
  // Ends the pending requests without a value, so their sections fail and the answers below reach
  // nobody.
  closed.next();
  groups.next([colours]);
  product.next({ productCode: 'B' } as Product);
  await settled();
  // The one call is for the opened B. Had the groups of A still arrived, its variants would have
  // been fetched ahead too. The one gallery is that of A.
  expect(responses.product).toHaveBeenCalledOnce();
  expect(responses.gallery).toHaveBeenCalledOnce();
});

it('asks again only for what has failed', async () => {
  responses.attributes = vi.fn(() => throwError(() => new Error('offline')));
  const record = await open('A');
  expect(record.failed()).toBe(true);

  responses.attributes = vi.fn(() => of([]));
  await record.load();
  // `load` resolves with the shop's record, not with the sections it has started.
  await settled();
  expect(record.failed()).toBe(false);
  expect(responses.attributes).toHaveBeenCalledOnce();
  expect(responses.gallery).toHaveBeenCalledOnce();
});

it.each([
  ['gallery', { pictures: [], videos: [] }, 'ready'],
  ['variants', [colours], 'loading'],
  ['reasons', [], 'ready'],
  ['attributes', [], 'ready'],
] as const)(
  'shows the page after ten seconds without its late %s, and allows no purchase before the variants have loaded',
  async (name, response, choice) => {
    // Set before the load, because each section starts its own patience timer when its request
    // begins.
    vi.useFakeTimers();
    const reply = new Subject<unknown>();
    // With `isGroup` set, missing variants are not taken for a product without any: the purchase
    // state then follows that of the groups.
    responses.product = () => of({ ...product('A'), isGroup: 'S' });
    responses[name] = () => reply;
    const record = new VariantSet(source, 'A', {}).opened;
    void record.load();
    const state = async (ms: number) => {
      await vi.advanceTimersByTimeAsync(ms);
      return [record.isInformationAwaited(), record.purchaseState(), record.failed()];
    };
    expect((await state(9999))[0]).toBe(true);
    expect(await state(1)).toEqual([false, choice, false]);

    reply.next(response);
    reply.complete();
    expect(await state(0)).toEqual([false, 'ready', false]);
    expect(record[name === 'variants' ? 'groups' : name].value()).toBe(response);
  },
);

// In the expected rows `*` marks the active option and `-` an outdated one. The new groups hold
// only the colours with A active, so `A* B` shows that they replaced the old ones, sizes included.
it.each([
  ['comes', of([colours]), 'ready', ['A* B']],
  ['fails', throwError(() => new Error('offline')), 'failed', ['A B*', '-A -A2']],
  ['never comes', NEVER, 'loading', ['A B*', '-A -A2']],
])(
  'after a choice, keeps the old options and sells nothing until those of the chosen variant have loaded: the response %s',
  async (_, response, state, variants) => {
    vi.useFakeTimers();
    // These sizes belong to the colour A. For the chosen colour B they are outdated.
    const sizes: VariantGroup = { attribute: 'Talla', options: [colour('A'), colour('A2')] };
    responses.variants = () => of([colours, sizes]);
    const { opened: record } = new VariantSet(source, 'A', {});
    await record.load();
    // Set once A has loaded, so only B's request gets it. The 1 ms keeps it pending for the first
    // check below; the ten seconds after that cover both it and the patience.
    responses.variants = () => timer(1).pipe(switchMap(() => response));
    const variant = record.variantSet.variant(colour('B'));
    variant.comeFrom(record);
    void variant.load();
    const shown = () =>
      variant
        .choice()
        .variants.map(({ options, outdated }) =>
          options.map(({ key, active }) => `${outdated ? '-' : ''}${key}${active ? '*' : ''}`).join(' '),
        );
    expect([variant.purchaseState(), shown()]).toEqual(['loading', ['A B*', '-A -A2']]);
    await vi.advanceTimersByTimeAsync(10_000);
    expect([variant.purchaseState(), shown()]).toEqual([state, variants]);
  },
);

it.each([
  ["the reviews for the shop's own product", {}, ['reviews']],
  [
    "the maker's texts in place of the reviews for a distributor's product",
    { external: 'S' },
    ['makerContent'],
  ],
  [
    'the reviews and the lenders for a product that can be paid in installments',
    { isInstallmentAvailable: 'S' },
    ['reviews', 'lenders'],
  ],
] as const)('requests %s', async (_, kind, asked) => {
  responses.product = () => of(product('A', kind));
  await open('A');
  const kinds = (['reviews', 'makerContent', 'lenders'] as const).filter(
    (name) => vi.mocked(responses[name]).mock.calls.length,
  );
  expect(kinds).toEqual(asked);
});

it('has the variants ready, with the reviews and lists of the product that offers them', async () => {
  responses.variants = () => of([colours]);
  responses.related = () => of(page(1, 2));
  const record = await open('A');
  const variant = record.variantSet.variant(colour('B'));
  expect(variant.product().description).toBe('Product B');

  // Opening A has already requested the reviews; once cleared, the count covers only the variant's
  // load.
  vi.mocked(responses.reviews).mockClear();
  await variant.load();
  await settled();
  expect(responses.reviews).not.toHaveBeenCalled();
  expect(variant.variantSet).toBe(record.variantSet);
});

it('goes back to the product that was opened when its variants name it without zeros in front', async () => {
  responses.variants = () => of([colours]);
  const record = await open('0A');
  expect(record.variantSet.variant(colour('A'))).toBe(record);
  // The option A finds the opened record under its key, so its code is not requested a second
  // time. Only B is fetched ahead.
  expect(vi.mocked(responses.product).mock.calls).toEqual([['0A'], ['B']]);
});

it('fetches the next page once when the customer nears the end, and none after the last', async () => {
  const pages = [page(1, 10), page(11, 1), []];
  const related = vi.fn((_code: string, pageId: number) => of(pages[pageId - 1]));
  responses.related = related;
  const { related: carousel } = (await open('A')).variantSet;

  // Place 2 of 10 is not yet near the end. The moves to 4 and 5 follow without a wait between
  // them, and page 2 must still be requested only once.
  carousel.moveTo(2);
  expect(related).toHaveBeenCalledTimes(1);
  carousel.moveTo(4);
  carousel.moveTo(5);
  await settled();
  expect(carousel.products.value()).toHaveLength(11);
  for (const place of [6, 7, 8]) {
    carousel.moveTo(place);
    await settled();
  }
  // Page 2 brings the total to 10 + 1 = 11. Page 3 is empty, which ends the list, so no move
  // requests a page 4.
  expect(related.mock.calls.map(([, pageId]) => pageId)).toEqual([1, 2, 3]);
  expect(carousel.products.value()).toHaveLength(11);
});

it('ends a carousel when the shop repeats a page', async () => {
  // Every request gets products 1 to 4. The second answer adds nothing new, so the list stays at 4
  // and no third request follows.
  responses.related = vi.fn(() => of(page(1, 4)));
  const { related } = (await open('A')).variantSet;
  for (const place of [1, 2, 3]) {
    related.moveTo(place);
    await settled();
  }
  expect(related.products.value()).toHaveLength(4);
  expect(responses.related).toHaveBeenCalledTimes(2);
});
