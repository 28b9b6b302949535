/*
 * Checks the in-memory product cache through its transient variant, with a new cache for each
 * test. Most products go to group `A`, section `milk`, with their codes counting up, so a joined
 * list of codes shows both order and duplicates.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Product } from '@/modules/products/model/product';
import { TransientCachingService } from './caching-service';

const product = (productCode: string | number) => ({ productCode: String(productCode) }) as Product;
const codes = (list: Product[]) => list.map(({ productCode }) => productCode).join();
const tab = (code: string, index: number) => ({ code, name: code, index, order: index + 1, reference: 'A' });

describe('CachingService', () => {
  let cache: TransientCachingService;
  const fill = (count: number) => {
    for (let code = 1; code <= count; code++) cache.add('A', 'milk', product(code));
  };

  beforeEach(() => (cache = new TransientCachingService()));

  it('files a product once in each section', () => {
    fill(2);
    // Product 2 is already in the section, so it is neither added nor moved to the top. Product 3
    // then goes before 1 and 2.
    cache.insertTop('A', 'milk', product(2));
    cache.insertTop('A', 'milk', product(3));
    // A plain object would find its inherited `constructor` under this key instead of an empty
    // place. Duplicates are sought within one section, so the group now holds product 2 twice.
    cache.add('A', 'constructor', product(2));
    expect(codes(cache.get('A', 'milk'))).toBe('3,1,2');
    expect(codes(cache.get('A'))).toBe('3,1,2,2');
    expect(cache.get()).toEqual([]);
  });

  // The counts lie on both sides of each limit. With 201 products, `shrink` removes the first 101
  // and keeps 102 to 201.
  it.each([
    { count: 20, trim: 'shrinkSection', kept: 20 },
    { count: 21, trim: 'shrinkSection', kept: 20 },
    { count: 200, trim: 'shrink', kept: 200 },
    { count: 201, trim: 'shrink', kept: 100 },
  ] as const)('$trim keeps the last $kept of $count', ({ count, trim, kept }) => {
    const onShrink = vi.fn();
    fill(count);
    // `shrinkSection` takes no callback and ignores the third argument.
    cache[trim]('A', 'milk', onShrink);
    const section = cache.getSection('A', 'milk');
    expect([section.length, section.at(-1)?.productCode]).toEqual([kept, String(count)]);
    expect(onShrink).toHaveBeenCalledTimes(kept === 100 ? 1 : 0);
  });

  it('gives an entry for each tab, by index, once the group is known', () => {
    const tabs = [tab('bread', 1), tab('milk', 0)];
    // An unknown group gives no entries at all, while a known group gives an empty list for a tab
    // without products.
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
    const copy = new TransientCachingService();
    copy.loadFrom(cache);
    // `clearCache` puts a new record in place instead of emptying the old one, so the copy keeps
    // its sections.
    cache.clearCache();
    expect([cache.get('A').length, cache.getPage('key')?.length]).toEqual([0, 1]);
    cache.clear();
    expect(cache.getPage('key')).toBeUndefined();
    expect([copy.get('A').length, copy.getPage('key')?.length]).toEqual([1, 1]);
  });
});
