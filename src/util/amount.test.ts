import { expect, it } from 'vitest';
import { formatPercentage, readAmount } from './amount';

it.each([
  [100 / 3, 0, '33%'],
  [100 / 3, 1, '33.3%'],
  [12.5, 1, '12.5%'],
  [10, 1, '10%'],
  [0.4, 0, ''],
  [null, 0, ''],
])('writes the percentage %d with up to %i decimals as "%s"', (percentage, decimals, text) => {
  expect(formatPercentage(percentage, decimals)).toBe(text);
});

it.each([
  ['10000', 10_000],
  ['10.000', 10_000],
  ['10,000', 10_000],
  ['10000,00', 10_000],
  ['10.000,00', 10_000],
  ['₡1 250 000,5', 1_250_000.5],
  ['5500.4', 5500.4],
  ['10.00', 10],
  ['10000.000', 0],
  ['1e6', 0],
  ['', 0],
])('reads the typed amount "%s" as %d', (typed, amount) => {
  expect(readAmount(typed)).toBe(amount);
});
