import { maskitoTransform } from '@maskito/core';
import { expect, it } from 'vitest';
import { identificationError, identificationType } from './identification';
import { patternOf } from './masks';

it.each([
  ['F', '1-2345-6789', undefined],
  ['F', '1-2345-678', 'messages.enterValidCNA'],
  ['F', '1 2345 6789', undefined],
  ['F', null, 'messages.enterValidCNA'],
  ['J', '3-101-123456', undefined],
  ['J', '3-101-12345', 'messages.enterValidCJU'],
  ['R', '1234567890', 'messages.enterValidRES'],
  ['R', '12345678901', undefined],
  ['R', '1234567890123', undefined],
  ['R', '12345678901AB', 'messages.enterValidRES'],
  ['P', 'x', undefined],
  ['X', 'x', undefined],
])('type %s with the number %s: %s', (type, number, error) => {
  expect(identificationError(type, number)).toBe(error);
});

it.each(['01-1234-0567', '0112340567', '112340567'])(
  'an identity card typed as %s keeps its digits',
  (typed) => {
    const mask = patternOf(identificationType('F')?.mask ?? '');
    expect(maskitoTransform(typed, { mask })).toBe('1-1234-0567');
  },
);
