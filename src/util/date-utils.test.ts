import { describe, expect, it } from 'vitest';
import { DateUtils } from './date-utils';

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
