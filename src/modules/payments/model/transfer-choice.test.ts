import fc from 'fast-check';
import { expect, it } from 'vitest';
import { at } from '@/testing/at';
import { getPayments } from './transfer-choice';

const positions = (amounts: number[], total: number) =>
  getPayments(
    amounts.map((monto, position) => ({ monto, position })),
    total,
  ).map(({ position }) => position);

/** Tries the subsets with a transfer before those without it. Of equal sums, the first one found wins. */
function tryEverySubset(amounts: number[], total: number): number[] {
  let best = { sum: Infinity, chosen: [] as number[] };
  const visit = (position: number, sum: number, chosen: number[]) => {
    if (sum >= total && sum < best.sum) best = { sum, chosen };
    if (position === amounts.length) return;
    visit(position + 1, sum + at(amounts, position), [...chosen, position]);
    visit(position + 1, sum, chosen);
  };
  visit(0, 0, []);
  return best.chosen;
}

it.each([
  [
    [5000, 5000, 10_000],
    [0, 1],
  ],
  [[10_000, 5000, 5000], [0]],
  [
    [6000, 5000, 4000],
    [0, 2],
  ],
  [[3000, 4000], []],
  [
    [20_000, 9999.9, 0.1],
    [1, 2],
  ],
])('covers 10,000 out of %j with those at %j', (amounts, chosen) => {
  expect(positions(amounts, 10_000)).toEqual(chosen);
});

it('chooses what trying every subset chooses, ties included', () => {
  const amounts = fc.array(fc.integer({ min: 1, max: 30 }), { maxLength: 11, size: 'max' });
  fc.assert(
    fc.property(amounts, fc.integer({ min: 1, max: 150 }), (amounts, total) => {
      expect(positions(amounts, total)).toEqual(tryEverySubset(amounts, total));
    }),
    { seed: 7, numRuns: 2000 },
  );
});

it('answers for 40 transfers of which no choice is exact', () => {
  const amounts = fc
    .sample(fc.noBias(fc.integer({ min: 1000, max: 250_000 })), { seed: 7, numRuns: 40 })
    .map((half) => 2 * half);
  const total = 5_000_001;
  expect(positions(amounts, total).reduce((sum, position) => sum + at(amounts, position), 0)).toBe(total + 1);
});
