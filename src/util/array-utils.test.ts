import { expect, it } from 'vitest';
import { ArrayUtils } from './array-utils';

it('orders records by a field, without regard to case', () => {
  const names = ['b', 'Á', 'A', 'ñu', 'Z'].map((name) => ({ name }));
  const sorted = (order?: string) =>
    [...names].sort(ArrayUtils.compareValues('name', order)).map((r) => r.name);
  expect(sorted()).toEqual(['A', 'b', 'Z', 'Á', 'ñu']);
  expect(sorted('desc')).toEqual(['ñu', 'Á', 'Z', 'b', 'A']);
});
