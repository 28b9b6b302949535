/*
 * Checks the home's lists against a test shop: which pages a fetch requests, and which products
 * the list holds afterwards. Each test queues responses with `shop.on`, fetches, and then reads
 * the requests that the shop has received. The suggestions get the closest look, because they join
 * two lists with separate page numbers; a table at the end covers the lists with a single source.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it } from 'vitest';
import { AppConfig } from '@/config/config';
import { ProductPages } from '@/modules/catalogue/providers/product-pages';
import { setUpApp, signIn } from '@/testing/app';
import { TestShop } from '@/testing/shop';
import { Events } from '@/util/events';
import { HomeFavsDataSet, HomeSuggestedDataSet } from './home-data-sets';
import {
  HomeFeaturedOffersDataSet,
  HomePromosTemplateFeaturedOffersDataSet,
  HomePromosTemplateRegularOffersDataSet,
  HomeRegularOffersDataSet,
  HomeSectionDataSet,
} from './listing-data-sets';

let shop: TestShop;
let pages: ProductPages;

beforeEach(() => {
  ({ shop } = setUpApp());
  pages = TestBed.inject(ProductPages);
});

const customer = { userId: 12, token: 345 };
/**
 * One row for each character: 'ab' gives two products, '' gives none, and a blank gives a row
 * whose code is a space.
 */
const rows = (codes: string) => [...codes].map((articulo) => ({ articulo }));

describe('HomeSuggestedDataSet', () => {
  const INTERESTS = 'ConsultaDeTodoUnPocoMI';
  const GENERAL = 'ConsultaDeTodoUnPoco';
  let suggestions: HomeSuggestedDataSet;

  beforeEach(() => void (suggestions = TestBed.inject(HomeSuggestedDataSet)));

  /** Fetches a page, which takes exactly these requests; each gets a product for each letter, or a failure. */
  async function fetch(...steps: [resource: string, page: number, products: string | 500][]): Promise<void> {
    // Only requests from here on are compared, and their number has to match as well.
    const before = shop.requests.length;
    for (const [resource, , products] of steps)
      shop.on(resource, products === 500 ? new Error('down') : rows(products));
    // The suggestions prefetch by default once the list has products; switched off, one fetch
    // stands for one page of the list.
    await suggestions.fetch({ prefetch: false });
    expect(shop.requests.slice(before)).toMatchObject(
      steps.map(([resource, page]) => ({ resource, fields: { pagina: `${page}`, registros: '50' } })),
    );
  }

  const shown = () =>
    suggestions
      .list()
      .map(({ productCode }) => productCode)
      .join('');

  it.each([
    ['no row', ''],
    ['two blank rows', '  '],
    ['a repeated page', 'b'],
  ])(
    'goes on with the general suggestions from their start when the interests end with %s',
    async (_, end) => {
      signIn();
      await fetch([INTERESTS, 1, 'a']);
      await fetch([INTERESTS, 2, 'b']);
      // Page 3 of the interests brings nothing new, so `generalFrom` becomes 3 and the same fetch
      // requests general page 3 - 3 + 1 = 1.
      await fetch([INTERESTS, 3, end], [GENERAL, 1, 'c']);
      // Page 4 of the list is now general page 4 - 3 + 1 = 2, and the interests are not asked
      // again.
      await fetch([GENERAL, 2, 'd']);
      expect(shown()).toBe('abcd');
      await fetch([GENERAL, 3, '']);
      expect(suggestions.status()).toBe('ended');

      // The reset forgets `generalFrom`, so the interests are tried first again.
      suggestions.reset();
      await fetch([INTERESTS, 1, ''], [GENERAL, 1, 'c']);
      expect(shown()).toBe('c');
    },
  );

  it('passes over the general suggestions that the interests have brought already', async () => {
    signIn();
    await fetch([INTERESTS, 1, 'ab']);
    // The interests end at page 2. General pages 1 and 2 bring only 'a' and 'b', which are in the
    // list already, so `generalFrom` falls from 2 to 0 until page 3 brings 'c', all within one
    // fetch.
    shop.on(INTERESTS, []).on(GENERAL, rows('a'), rows('b'), rows('c'), rows('a'), rows('b'));
    await suggestions.fetch({ prefetch: false });
    expect(shown()).toBe('abc');
    // Page 3 of the list is general page 3 - 0 + 1 = 4. Its 'a' has come from the general
    // suggestions before, which ends the list; the fifth response is not requested.
    await suggestions.fetch({ prefetch: false });
    expect(suggestions.status()).toBe('ended');
    expect(shop.sent(GENERAL).map(({ pagina }) => pagina)).toEqual(['1', '2', '3', '4']);
  });

  it('requests a page again that failed, in either list', async () => {
    signIn();
    await fetch([INTERESTS, 1, 500]);
    expect([shown(), suggestions.status()]).toEqual(['', 'failed']);
    // The empty interests set `generalFrom` to 1 before the general request fails, so the next
    // fetch goes straight to general page 1.
    await fetch([INTERESTS, 1, ''], [GENERAL, 1, 500]);
    await fetch([GENERAL, 1, 'a']);
    expect(shown()).toBe('a');
  });

  it('shows a customer who signs in nothing that was fetched for the guest', async () => {
    shop.on(GENERAL, rows('a'));
    await suggestions.fetch();
    expect(shop.sent(GENERAL)).toMatchObject([{ id_usuario: '', token: '' }]);
    signIn(customer);
    // This event resets the shared list: the guest's 'a' goes, and paging starts at 1 with the
    // interests.
    TestBed.inject(Events).publish(AppConfig.event.AUTH_SESSSION_STARTED, { principal: customer, time: 0 });
    await fetch([INTERESTS, 1, 'b']);
    expect(shown()).toBe('b');
  });
});

it.each([
  ['the session ends', 'SESSSION_RESET'],
  ['the app starts anew', 'SESSSION_RESTORE'],
] as const)('forgets the favourites when %s, also while no screen shows them', async (_, name) => {
  shop.on('ConsultaFavoritos', rows('a'));
  const favourites = TestBed.inject(HomeFavsDataSet);
  await favourites.fetch();
  // The list subscribes to the event in its constructor, so it needs no component to be emptied.
  TestBed.inject(Events).publish(AppConfig.event[name], Date.now());
  expect(favourites.list()).toEqual([]);
});

// Each row has a resource, the fields that are particular to its list, and a factory. The factory
// runs inside the test, because `pages` is assigned only in `beforeEach`.
it.each([
  ['ConsultaFavoritos', {}, () => TestBed.inject(HomeFavsDataSet)],
  ['ConsultaArtsXSec', { id_seccion: '7' }, () => new HomeSectionDataSet(pages, 7)],
  ['ConsultaPromociones', { tipo: '1' }, () => new HomeFeaturedOffersDataSet(pages)],
  ['ConsultaPromociones', { tipo: '3' }, () => new HomeRegularOffersDataSet(pages)],
  [
    'ConsultaArtsSecTipo',
    { id_seccion: '7', tipo_seccion: '1', registros: '2' },
    () => new HomePromosTemplateFeaturedOffersDataSet(pages, 7),
  ],
  [
    'ConsultaArtsSecTipo',
    { id_seccion: '7', tipo_seccion: '3' },
    () => new HomePromosTemplateRegularOffersDataSet(pages, 7),
  ],
])('pages %s %o', async (resource, query, create) => {
  signIn(customer);
  shop.on(resource, rows('a'), rows('b'));
  const dataSet = create();
  await dataSet.fetch({ prefetch: false });
  await dataSet.fetch({ prefetch: false });
  // `query` is spread last so that a row can replace a common field: the featured template offers
  // expect 2 records instead of 50.
  expect(shop.sent(resource)).toMatchObject(
    ['1', '2'].map((pagina) => ({ id_usuario: '12', token: '345', pagina, registros: '50', ...query })),
  );
  expect(dataSet.list()).toHaveLength(2);
});
