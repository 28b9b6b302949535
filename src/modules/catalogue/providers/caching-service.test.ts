import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Product } from '@/modules/catalogue/model/product';
import { CategoryCachingService } from './caching-service';

const product = (productCode: string | number) => ({ productCode: String(productCode) }) as Product;
const tab = (code: string, index: number) => ({ code, name: code, index, order: index + 1, reference: 'A' });

describe('CachingService', () => {
  let cache: CategoryCachingService;
  const fill = (count: number) => {
    for (let code = 1; code <= count; code++) cache.add('A', 'milk', product(code));
  };
  const codes = (section: string) =>
    cache.asTabEntrySet([tab(section, 0)], 'A')[0].list.map(({ productCode }) => productCode);

  beforeEach(() => (cache = new CategoryCachingService()));

  it('files a product once in each section', () => {
    fill(2);
    cache.insertTop('A', 'milk', product(2));
    cache.insertTop('A', 'milk', product(3));
    cache.add('A', 'bread', product(2));
    expect([codes('milk'), codes('bread')]).toEqual([['3', '1', '2'], ['2']]);
  });

  it.each([
    { count: 200, kept: 200, calls: 0 },
    { count: 201, kept: 100, calls: 1 },
  ])('keeps the last $kept of $count', ({ count, kept, calls }) => {
    const onShrink = vi.fn();
    fill(count);
    cache.shrink('A', 'milk', onShrink);
    expect([codes('milk').length, codes('milk').at(-1)]).toEqual([kept, String(count)]);
    expect(onShrink).toHaveBeenCalledTimes(calls);
  });

  it('gives an entry for each tab, by index, once the group is known', () => {
    const tabs = [tab('bread', 1), tab('milk', 0)];
    expect(cache.asTabEntrySet(tabs, 'A')).toEqual([]);
    fill(1);
    expect(cache.asTabEntrySet(tabs, 'A')).toEqual([
      { ...tab('milk', 0), group: 'A', list: [product(1)] },
      { ...tab('bread', 1), group: 'A', list: [] },
    ]);
  });

  it('keeps result pages until it is cleared as a whole', () => {
    fill(1);
    cache.addPage('key', [product(1)]);
    cache.clearCache();
    expect([cache.asTabEntrySet([tab('milk', 0)], 'A'), cache.getPage('key')]).toEqual([[], [product(1)]]);
    cache.clear();
    expect(cache.getPage('key')).toBeUndefined();
  });
});
