import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { beforeEach, describe, expect, it } from 'vitest';
import { settings } from '@/config/settings';
import { SearchHit } from '@/modules/catalogue/model/search-proxy';
import { settle, setUpApp } from '@/testing/app';
import { lateResponse, TestShop } from '@/testing/shop';
import { ProductSearchProvider } from './product-search-provider';

const SEARCH = `${settings.shopWebBase}/api/search/v1`;
const hit = { objectID: '77', key: '77', name: 'Silla', price: 2000.5 };

let provider: ProductSearchProvider;
let shop: TestShop;

beforeEach(() => {
  ({ shop } = setUpApp());
  provider = TestBed.inject(ProductSearchProvider);
});

describe('a hit as a product', () => {
  it.each<[Partial<SearchHit>, object]>([
    [{}, { price: 2000.5, realPrice: 2000.5, discountPercentage: 0, isPromo: 'N', icon: null, image: '' }],
    [{}, { searchPaginationId: '0' }],
    [
      { discountPrice: 0, gallery: [] },
      { price: 2000.5, realPrice: 2000.5, image: '' },
    ],
    [
      { discountPrice: 1500.25, gallery: ['a', 'b'] },
      { price: 1500.25, realPrice: 2000.5, image: 'a' },
    ],
    [{ discountPercentage: 0.4 }, { discountPercentage: 0, isPromo: 'S' }],
    [{ discountPercentage: 29.5 }, { discountPercentage: 30, icon: settings.promotionBadge }],
    [{ discountPercentage: 30.5 }, { discountPercentage: 31, icon: null }],
    [
      { stock: 3, isGrouped: 'S' },
      { availableUnits: 3, isAvailable: 'S', isGroup: 'S' },
    ],
    [
      { stock: 0, isGrouped: '' },
      { availableUnits: 0, isAvailable: 'N', isGroup: 'N' },
    ],
  ])('with %o is %o', (found, product) => {
    expect(provider.formatSearchResult({ ...hit, ...found })).toMatchObject({
      productCode: '77',
      ...product,
    });
  });
});

it.each<[string, Partial<SearchHit>[], [number, number]]>([
  ['no hits', [], [0, 0]],
  [
    'the price to pay, discounted or not',
    [{ discountPrice: 1500, price: 9000 }, { price: 7000 }],
    [1500, 7000],
  ],
  ['a hit without any price', [{ discountPrice: 1500 }, {}], [0, 1500]],
  ['a price that is no number', [{ price: 1500 }, { discountPrice: 'x' as unknown as number }], [0, 0]],
])('takes the price range from %s', (_, hits, [min, max]) => {
  expect(provider.getMinMaxPrice(hits as SearchHit[])).toEqual({ min, max });
});

it('gives hits and facets their types, and skips the hits with an unreadable price', async () => {
  const hits = [
    { objectID: 77, name: 501, price: '2000.5', discountPrice: 'null', gallery: 'a.png', families_id: 4 },
    { objectID: '78', price: 'consultar' },
    { objectID: '79', price: 2000, discountPrice: '1.500,00' },
  ];
  const facets = [{ title: 'brand', items: [{ key: 3, value: '2' }] }];
  shop.on(`${SEARCH}/search`, { success: true, results: { hits, nbHits: '3', facets } });
  const search = provider.search({ q: 'silla', priceRange: { min: 0, max: 5000 }, hitsPerPage: 10 });
  expect((await firstValueFrom(search)).results).toMatchObject({
    hits: [{ objectID: '77', name: '501', price: 2000.5, gallery: [], families_id: ['4'] }],
    nbHits: 3,
    facets: [{ items: [{ key: '3', value: 2 }] }],
  });
});

it('lowers the stock of one product after the other, also after a failure', async () => {
  const first = lateResponse();
  shop.on(`${SEARCH}/decrease-stock`, first.response, { stock: 4 });
  const results = provider.algoliaDecreaseStock([{ objectID: '77' }, { objectID: '78' }]);
  await settle();
  expect(shop.sent(`${SEARCH}/decrease-stock`)).toEqual([{ objectID: '77' }]);
  first.give(new Error('Sin existencias'));
  expect(await results).toEqual([
    { success: false, product: '77', error: 'Sin existencias', status: 500 },
    { success: true, product: '78', response: { stock: 4 } },
  ]);
});

it('rejects with an Error when a request fails', async () => {
  const event = { userToken: '5', objectID: 'A1', queryID: null };
  await expect(provider.view(event)).rejects.toBeInstanceOf(Error);
});
