import { expect, it } from 'vitest';
import { NumberUtils } from './number-utils';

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
