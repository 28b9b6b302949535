import { describe, expect, it } from 'vitest';
import { DateUtils } from './date-utils';

describe('DateUtils', () => {
  const day = new Date(2024, 8, 5, 17, 4, 9);

  it('writes dates', () => {
    expect(DateUtils.simpleFormatDate(day, true)).toBe('5 Set 2024');
    expect(DateUtils.simpleFormatDate(day)).toBe('5 Set');
    expect(DateUtils.getLongDateFormat(day)).toBe('Jueves 5 de Setiembre');
    expect(DateUtils.dayLabel(day)).toBe('5 SET 2024');
    expect(DateUtils.toISODate(day)).toBe('2024-09-05');
  });

  it('reads dates in local time', () => {
    expect(DateUtils.parseISODate('2024-09-05T17:04')).toEqual(new Date(2024, 8, 5));
    expect(DateUtils.parseISODate('2024-09').getTime()).toBeNaN();
  });

  it.each([
    [new Date(2024, 8, 5), '2024-09-05T06:00:00.000Z'],
    [new Date(2024, 8, 5, 23, 59), '2024-09-05T06:00:00.000Z'],
    // Costa Rica had summer time, and on the day on which it began no midnight.
    [new Date(1991, 1, 28), '1991-02-28T05:00:00.000Z'],
    [new Date(1991, 0, 19), '1991-01-19T06:00:00.000Z'],
  ])('gives Costa Rica’s midnight of %s', (date, midnight) => {
    expect(new Date(DateUtils.costaRicaMidnight(date)).toISOString()).toBe(midnight);
  });
});
