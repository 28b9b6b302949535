/*
 * Checks that capitals and blanks around a name do not matter and that others mean card.
 */
import { wayToPay } from './way-to-pay';

it.each([
  ['cash', 'cash'],
  [' SINPE ', 'sinpe'],
  ['Installment', 'installment'],
  ['Visa', 'card'],
  [null, 'card'],
])('the issuer %j stands for %s', (issuer, way) => {
  expect(wayToPay({ issuer })).toBe(way);
});
