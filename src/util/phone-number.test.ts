import { expect, it } from 'vitest';
import { withoutCountryCode } from './phone-number';

it.each([
  ['+506 8888 7777', '8888-7777'],
  ['00506-8888-7777', '8888-7777'],
  ['50688887777', '8888-7777'],
  ['5068-8887', '5068-8887'],
  ['88887777', '88887777'],
  ['+1 506 555 1234', '+1 506 555 1234'],
  [null, ''],
])('reads the stored phone %j as "%s"', (stored, phone) => {
  expect(withoutCountryCode(stored)).toBe(phone);
});
