import { describe, expect, it } from 'vitest';
import { ArrayUtils } from './array-utils';
import { DateUtils } from './date-utils';
import { NumberUtils } from './number-utils';
import { ProductUtils } from './product-utils';

describe('DateUtils', () => {
  const day = new Date(2024, 8, 5, 17, 4, 9);

  it('writes dates', () => {
    expect(DateUtils.simpleFormatDate(day, true)).toBe('5 Set 2024');
    expect(DateUtils.simpleFormatDate(day)).toBe('5 Set');
    expect(DateUtils.getLongDateFormat(day)).toBe('Jueves 5 de Setiembre');
    expect(DateUtils.dateFormatTo(day, 'YYYY-MM-DD', '/')).toBe('2024/09/05');
    expect(DateUtils.dateFormatTo(day)).toBe('05-09-2024');
  });

  it('reorders date texts', () => {
    expect(DateUtils.stringFormatTo('05/09/2024', 'DD-MM-YYYY', '/', 'YYYY-MM-DD', '-')).toBe('2024-09-05');
    expect(DateUtils.stringFormatTo('2024-09-05', 'YYYY-MM-DD', '-', 'other', '.')).toBe('05-09-2024');
    expect(DateUtils.stringFormatTo('05.09.2024', 'DD-MM-YYYY', '.')).toBe('');
    expect(DateUtils.stringFormatTo('05/09', 'DD-MM-YYYY', '/')).toBe('');
  });

  it('reads dates in local time', () => {
    expect(DateUtils.parseISOString('2024-09-05T17:04:09.123Z')).toEqual(day);
    expect(DateUtils.parseISODate('2024-09-05T17:04')).toEqual(new Date(2024, 8, 5));
    expect(DateUtils.parseISODate('2024-09').getTime()).toBeNaN();
  });

  it('rounds the half minute upward before it drops the sign', () => {
    const later = new Date(day.getTime() + 90_000);
    expect(DateUtils.diffMinutes(later, day)).toBe(2);
    expect(DateUtils.diffMinutes(day, later)).toBe(1);
  });
});

it.each([
  [2.5, undefined, 3],
  [-2.5, undefined, -2],
  [12.3456, 2, 12.35],
  [1.005, 2, 1.01],
  [null, 2, 0],
  [NaN, 2, 0],
])('rounds %d to %d decimals: %d', (value, decimals, rounded) => {
  expect(NumberUtils.roundWithPrecision(value, decimals)).toBe(rounded);
});

it('orders records by a field, without regard to case', () => {
  const names = ['b', 'Á', 'A', 'ñu', 'Z'].map((name) => ({ name }));
  const sorted = (order?: string) =>
    [...names].sort(ArrayUtils.compareValues('name', order)).map((r) => r.name);
  expect(sorted()).toEqual(['A', 'b', 'Z', 'Á', 'ñu']);
  expect(sorted('desc')).toEqual(['ñu', 'Á', 'Z', 'b', 'A']);
});

it('fills the defaults of a product and leaves its amounts alone', () => {
  const product = { isPromo: 'S', isGroup: null, iconEffect: 'spin', iconColor: '', price: 1250.75 };
  ProductUtils.handleDefaults(product);
  expect(product).toEqual({
    isPromo: 'S',
    isGroup: 'N',
    isAvailable: 'N',
    isInWishList: 'N',
    discountPercentage: 0,
    availableInDays: 0,
    iconEffect: 'anim-spin',
    iconColor: '#ed2f51',
    imageShow: false,
    price: 1250.75,
  });
});
