import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it } from 'vitest';
import { settings } from '@/config/settings';
import { SearchHit } from '@/modules/catalogue/model/search-proxy';
import { ProductSearchProvider } from './product-search-provider';

const hit = { objectID: '77', name: 'Silla', price: 2000.5 };

let provider: ProductSearchProvider;

beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideHttpClient()] });
  provider = TestBed.inject(ProductSearchProvider);
});

describe('a hit as a product', () => {
  it.each<[Partial<SearchHit>, object]>([
    [{}, { price: 2000.5, realPrice: 2000.5, discountPercentage: 0, isPromo: 'N', icon: null, image: '' }],
    [
      { discountPrice: 0, gallery: [] },
      { price: 2000.5, realPrice: 2000.5, image: '' },
    ],
    [
      { discountPrice: 1500.25, gallery: ['a', 'b'] },
      { price: 1500.25, realPrice: 2000.5, image: 'a' },
    ],
    [{ discountPercentage: 0.4 }, { discountPercentage: 0, isPromo: 'S', showDropboxGif: false }],
    [{ discountPercentage: 29.5 }, { discountPercentage: 30, icon: settings.promotionBadge }],
    [{ discountPercentage: 30.5 }, { discountPercentage: 31, icon: null, showDropboxGif: false }],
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
