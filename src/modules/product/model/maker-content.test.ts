import { expect, it } from 'vitest';
import { makerPart } from './maker-content';

it.each([
  [
    { Mpn: 'M1', Brand: { Description: 'Sol' }, InStock: 0 },
    { part: 'M1', brand: 'Sol' },
  ],
  [{ data: { INSTOCK: 2, MPN: 'M1', BRAND: 'Sol' } }, { part: 'M1', brand: 'Sol' }],
  [{ data: { INSTOCK: 0, MPN: 'M1', BRAND: 'Sol' } }, null],
  [{ status: 0, error: 'offline' }, null],
  [null, null],
])('finds the maker in %o', (record, maker) => expect(makerPart(record)).toEqual(maker));
