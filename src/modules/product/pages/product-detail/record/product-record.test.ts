import { NEVER, Observable, of, Subject, throwError } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { Product } from '@/modules/catalogue/model/product';
import { ProductRecord } from './product-record';
import { ProductSource } from './product-source';
import { VariantGroup } from '@/modules/product/model/variants';

const product = (productCode: string, more: Partial<Product> = {}) =>
  ({ productCode, description: `Product ${productCode}`, isInWishList: 'N', ...more }) as Product;
const page = (first: number, rows: number) =>
  Array.from({ length: rows }, (_, index) => product(String(first + index)));

const colours: VariantGroup = {
  attribute: 'Color',
  options: ['A', 'B'].map((productCode) => ({
    productCode,
    label: `colour ${productCode}`,
    image: '',
    active: productCode === 'A',
  })),
};

let answers: Record<Exclude<keyof ProductSource, 'closed'>, (...asked: never[]) => Observable<unknown>>;
let closed: Subject<void>;
let source: ProductSource;

const settled = () => new Promise((resolve) => setTimeout(resolve));
const open = async (code: string) => {
  const record = new ProductRecord(source, code, { description: 'From the list' });
  void record.load();
  await settled();
  return record;
};

beforeEach(() => {
  const none = () => of([]);
  answers = {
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
  for (const name of Object.keys(answers) as (keyof typeof answers)[]) answers[name] = vi.fn(answers[name]);
  closed = new Subject();
  source = Object.assign(answers, { closed }) as unknown as ProductSource;
});

it('shows what the list knew until the shop has answered, and asks for nothing else before', async () => {
  const reply = new Subject<Product>();
  answers.product = () => reply;
  const record = await open('A');
  expect(record.product().description).toBe('From the list');
  expect(answers.gallery).not.toHaveBeenCalled();

  reply.next(product('A'));
  reply.complete();
  await settled();
  expect(record.product().description).toBe('Product A');
  expect(answers.gallery).toHaveBeenCalledOnce();
});

it('asks for nothing more once the screen is gone', async () => {
  const [product, groups] = [new Subject<Product>(), new Subject<VariantGroup[]>()];
  answers.variants = () => groups;
  await open('A');
  answers.product = vi.fn(() => product);
  await open('B');
  closed.next();
  groups.next([colours]);
  product.next({ productCode: 'B' } as Product);
  await settled();
  expect(answers.product).toHaveBeenCalledOnce();
  expect(answers.gallery).toHaveBeenCalledOnce();
});

it('asks again only for what has failed', async () => {
  answers.attributes = vi.fn(() => throwError(() => new Error('offline')));
  const record = await open('A');
  expect(record.failed()).toBe(true);

  answers.attributes = vi.fn(() => of([]));
  await record.load();
  await settled();
  expect(record.failed()).toBe(false);
  expect(answers.attributes).toHaveBeenCalledOnce();
  expect(answers.gallery).toHaveBeenCalledOnce();
});

it.each([
  [{}, ['reviews']],
  [{ external: 'S' }, ['makerContent']],
  [{ isInstallmentAvailable: 'S' }, ['reviews', 'lenders']],
] as const)('asks for what belongs to the kind of product %o', async (kind, asked) => {
  answers.product = () => of(product('A', kind));
  await open('A');
  const kinds = (['reviews', 'makerContent', 'lenders'] as const).filter(
    (name) => vi.mocked(answers[name]).mock.calls.length,
  );
  expect(kinds).toEqual(asked);
});

it('has the variants ready, with the reviews and lists of the product that offers them', async () => {
  answers.variants = () => of([colours]);
  answers.related = () => of(page(1, 2));
  const record = await open('A');
  const variant = record.variant(colours.options[1]);
  expect(variant.product().description).toBe('Product B');

  vi.mocked(answers.reviews).mockClear();
  await variant.load();
  await settled();
  expect(variant.related).toBe(record.related);
  expect(answers.reviews).not.toHaveBeenCalled();
  expect(variant.variant(colours.options[0])).toBe(record);
});

it('fetches the next page once when the customer nears the end, and none after the last', async () => {
  const pages = [page(1, 10), page(11, 1), []];
  const related = vi.fn((_code: string, pageId: number) => of(pages[pageId - 1]));
  answers.related = related;
  const { related: carousel } = await open('A');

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
  expect(related.mock.calls.map(([, pageId]) => pageId)).toEqual([1, 2, 3]);
  expect(carousel.products.value()).toHaveLength(11);
});

it('ends a carousel when the shop repeats a page', async () => {
  answers.related = vi.fn(() => of(page(1, 4)));
  const { related } = await open('A');
  for (const place of [1, 2, 3]) {
    related.moveTo(place);
    await settled();
  }
  expect(related.products.value()).toHaveLength(4);
  expect(answers.related).toHaveBeenCalledTimes(2);
});

it('shows a heart that was pressed elsewhere wherever the product stands', async () => {
  answers.similar = () => of([product('A'), product('B')]);
  answers.related = () => NEVER;
  const record = await open('A');
  record.markWish(product('A', { isInWishList: 'S' }));
  expect(record.product().isInWishList).toBe('S');
  expect(record.similar.products.value()?.map(({ isInWishList }) => isInWishList)).toEqual(['S', 'N']);
});
