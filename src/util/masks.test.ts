import { maskitoTransform } from '@maskito/core';
import { expect, it } from 'vitest';
import { identificationMask } from './masks';

it.each([
  ['1-0000-0000', '01-1234-0567', '1-1234-0567'],
  ['1-0000-0000', '0112340567', '1-1234-0567'],
  ['1-0000-0000', '112340567', '1-1234-0567'],
  ['1-0000-0000', '1558 2012 3456', '155820123456'],
  ['1-000-000000', '3-101-123456-7', '31011234567'],
])('with the mask %s, %s becomes %s', (mask, entered, shown) => {
  expect(maskitoTransform(entered, identificationMask(mask))).toBe(shown);
});
