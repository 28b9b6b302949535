import { afterEach, expect, it, vi } from 'vitest';
import { boundsOf, lastSixMonths, rangeLabel } from './date-range';

afterEach(() => vi.useRealTimers());

it.each([
  ['2023-08-31', '2023-03-03'],
  ['2024-08-31', '2024-03-02'],
  ['2024-02-10', '2023-08-10'],
])('late on %s the last six months begin on %s', (today, first) => {
  vi.useFakeTimers({ now: new Date(`${today}T23:30`) });
  expect(boundsOf(lastSixMonths())).toEqual({
    startDate: Date.parse(`${first}T01:01:01.001`),
    finishDate: Date.parse(`${today}T23:59:01.001`),
  });
});

it.each([
  [new Date(2024, 2, 3), new Date(2024, 8, 15), 'Pedidos del 3 Mar al 15 Set'],
  [new Date(2023, 11, 28), new Date(2024, 0, 5), 'Pedidos del 28 Dic 2023 al 5 Ene 2024'],
])('names the years only where they differ', (from, to, label) => {
  expect(rangeLabel({ from, to })).toBe(label);
});
