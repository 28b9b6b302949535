import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { settings } from '@/config/settings';
import { Product } from '@/modules/catalogue/model/product';
import { ANY_PRICE } from '@/modules/search/model/filter-sections';
import { settle, setUpApp, TestApp } from '@/testing/app';
import { at } from '@/testing/at';
import { lateResponse, TestShop } from '@/testing/shop';
import { NetUtils } from '@/util/net-utils';
import { LiveSearch } from './live-search';

const PROXY = `${settings.shopWebBase}/api/search/v1/search`;
const RECOMMENDATIONS = `${settings.shopWebBase}/api/search/v1/recommendations`;
const LEGACY = 'LupaArtsV2';
const SIMILAR = 'BusquedaArtsSimilares';

const down = new Error('down');
const never = new Promise(() => undefined);
const hit = (objectID: string, more = {}) => ({ objectID, name: objectID, ...more });
const many = (length: number) => Array.from({ length }, (_, index) => hit(`p${index}`));
const answer = (hits: object[], more = {}) => ({
  success: true,
  results: { hits, nbHits: hits.length, ...more },
});
const rows = (...codes: string[]) =>
  codes.map((articulo) => ({ articulo, descripcion: articulo, cantidadRegistros: 80, id_busqueda: 9 }));
const codes = (products: readonly Product[] = []) => products.map(({ productCode }) => productCode);
const brandFacet = (key: string) => ({ facets: [{ title: 'brand', items: [{ key, value: 1 }] }] });

let app: TestApp;
let shop: TestShop;
let search: LiveSearch;

beforeEach(() => {
  vi.useFakeTimers();
  localStorage.clear();
  app = setUpApp(LiveSearch);
  shop = app.shop;
  search = TestBed.inject(LiveSearch);
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

async function type(text: string): Promise<void> {
  search.type(text);
  await settle();
}

it('asks the proxy once, and shows a long answer in windows without related products', async () => {
  shop.on(PROXY, answer(many(250), { nbHits: 2500, queryID: 'q1' }));
  await type(' mesa ');
  expect(search.subtitle()).toBe("2500 resultados con ' mesa '");
  expect(localStorage.getItem('algQueryId')).toBe('q1');
  const windows = [1, 2, 3].map(() => {
    const window = [search.list().length, search.reachedFinalPage()];
    search.showMore();
    return window;
  });
  expect(windows).toEqual([
    [100, false],
    [200, false],
    [250, true],
  ]);
  expect(shop.requests).toEqual([
    { resource: PROXY, fields: { q: 'mesa', priceRange: ANY_PRICE, hitsPerPage: 1000 } },
  ]);
});

it('gathers related products by word, family and recommendation, past requests that fail', async () => {
  const families = {
    title: 'families_id',
    items: [
      { key: 'f1', value: 1 },
      { key: 'f2', value: 5 },
    ],
  };
  shop.on(
    PROXY,
    answer([hit('main', { brand: 'Acme' }), hit('freight', { brand: 'FLETES' }), hit('07')], {
      facets: [families],
    }),
    answer([hit('main'), hit('group', { isGrouped: 'S' }), hit('silla roja')]),
    down,
    answer([
      hit('one', { families_id: 'f1' }),
      hit('both', { families_id: ['f1', 'f2'] }),
      hit('other', { families_id: 'f3' }),
    ]),
  );
  shop.on(RECOMMENDATIONS, down, {
    hits: [hit('advised'), hit('group'), hit('gran mesa'), hit('7'), hit('')],
  });
  await type('Mesa de silla Mesa');

  const byWord = { priceRange: ANY_PRICE, hitsPerPage: 1000, brands: { values: ['Acme'], operator: 'OR' } };
  const like = { numberOfResults: 500, brands: ['Acme'], families_id: ['f1', 'f2'] };
  expect(shop.requests.slice(1).map(({ fields }) => fields)).toEqual([
    { q: 'Mesa', ...byWord },
    { objectID: 'main', ...like },
    { objectID: 'silla roja', ...like },
    { q: 'silla', ...byWord },
    { q: '', priceRange: ANY_PRICE, hitsPerPage: 500, families_id: { values: ['f2', 'f1'], operator: 'OR' } },
  ]);
  expect(codes(search.related()?.list())).toEqual([
    'gran mesa',
    'silla roja',
    'group',
    'both',
    'one',
    'advised',
  ]);
  expect(search.related()?.getSummary()).toBe("6 BÚSQUEDAS RELACIONADAS CON 'Mesa de silla Mesa'");
});

it('looks for nothing related to stop words', async () => {
  shop.on(PROXY, answer([hit('a')], { facets: [{ title: 'families_id', items: [{ key: 'f1' }] }] }));
  await type('de la');
  expect([shop.requests.length, search.related()?.status()]).toEqual([1, 'ended']);
});

it('waits for each related request, and shows what it has when one never answers', async () => {
  shop.on(PROXY, answer([hit('a')]), answer([hit('b'), hit('c')])).on(RECOMMENDATIONS, never);
  await type('mesa silla');
  await vi.advanceTimersByTimeAsync(30_000);
  expect([shop.requests.length, codes(search.related()?.list())]).toEqual([3, ['b', 'c']]);
});

it.each([down, { success: false }, null])("falls back to the shop's own search after %o", async (failure) => {
  shop.on(PROXY, failure).on(LEGACY, rows('a', 'b')).on(SIMILAR, rows('c'), rows('c', 'd'), down);
  await type('mesa');
  expect([codes(search.list()), search.subtitle()]).toEqual([['a', 'b'], "80 resultados con 'mesa'"]);
  expect(shop.sent(LEGACY)).toMatchObject([{ criterio: 'mesa', pagina: '1', precio_fin: '5000000' }]);

  await search.related()?.fetch();
  await search.related()?.fetch();
  expect([codes(search.related()?.list()), search.related()?.status()]).toEqual([['c', 'd'], 'ended']);
  expect(shop.sent(SIMILAR).map(({ pagina, id_busqueda }) => [pagina, id_busqueda])).toEqual([
    ['1', ''],
    ['2', '9'],
    ['3', '9'],
  ]);
});

it.each([
  ['empty', answer([]), down],
  ['empty', answer([hit('')]), down],
  ['empty', down, [{ articulo: '' }]],
  ['failed', down, down],
  ['failed', never, never],
])('ends as %s without related products (case %#)', async (status, proxy, legacy) => {
  shop.on(PROXY, proxy).on(LEGACY, legacy);
  await type('mesa');
  await vi.advanceTimersByTimeAsync(80_000);
  expect([search.status(), search.related()]).toEqual([status, undefined]);
});

it.each([answer([hit('old')], { queryID: 'old' }), down])(
  'ignores the late answer to an earlier text (case %#)',
  async (late) => {
    const first = lateResponse();
    shop.on(PROXY, first.response, answer(many(100), { queryID: 'new' }));
    await type('mesa');
    await type('silla');
    first.give(late);
    await settle();
    expect([search.list().length, localStorage.getItem('algQueryId'), shop.requests.length]).toEqual([
      100,
      'new',
      2,
    ]);
  },
);

it('stops gathering related products once the text is cleared', async () => {
  const byWord = lateResponse();
  shop.on(PROXY, answer([hit('a')]), byWord.response);
  await type('mesa silla');
  await type('  ');
  byWord.give(answer([hit('b')]));
  await settle();
  expect([search.status(), shop.requests.length]).toEqual(['idle', 2]);
});

it('keeps the applied filters for a picked word, never later ticks, and drops them for a typed text', async () => {
  shop.on(PROXY, answer(many(100), brandFacet('Acme')), answer(many(100), brandFacet('Other')));
  await type('mesa');
  const { filters } = search;
  if (!filters) throw new Error('There are no filters');
  at(at(filters.facets, 0).items, 0).checked = true;
  search.applySearchFilters({ ...filters, isOrderNew: false });
  await settle();
  at(filters.sort.options, 0).checked = true;
  search.replaceText('mesas');
  await settle();
  expect([search.filters, search.isRefined()]).toEqual([filters, false]);
  await type('silla');

  const brands = { values: ['Acme'], operator: 'OR' };
  expect(shop.sent(PROXY).map(({ q, brands, sortBy }) => ({ q, brands, sortBy }))).toEqual([
    { q: 'mesa' },
    { q: 'mesa', brands },
    { q: 'mesas', brands },
    { q: 'silla' },
  ]);
  expect(search.filters?.facets[0]?.items).toEqual([{ key: 'Other', value: 1, checked: false }]);
});

it('says so without a network, and searches for the same text at the retry', async () => {
  shop.on(PROXY, answer(many(100)));
  vi.spyOn(NetUtils, 'isOffline').mockReturnValueOnce(true);
  await type('mesa');
  expect([search.status(), shop.requests, app.dialogs.toasts]).toEqual([
    'failed',
    [],
    ['No tienes conexión de Internet.'],
  ]);
  search.search();
  await settle();
  expect([search.status(), shop.sent(PROXY)]).toMatchObject(['listed', [{ q: 'mesa' }]]);
});
