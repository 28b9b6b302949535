import fc from 'fast-check';
import { expect, it } from 'vitest';
import { sumOf } from '@/modules/ledger/model/charge';
import { Freight } from '@/modules/orders/model/freight';
import { totalsOf } from '@/modules/orders/model/order-choices';
import { groupsOf } from './amounts';

const card = { issuer: 'installment' };
const freight = { amount: 2260, amountWithNoTax: 2000, tax: 260 } as Freight;
const line = (key: string, price: number, installment = 'S') => ({
  key,
  price,
  quantity: 1,
  installment,
});

it('charges the delivery and the lines without installments at once, and the others by their months', () => {
  const details = [line('A', 1000), line('B', 200, 'N'), line('C', 30), line('D', 4)];
  expect(groupsOf({ details }, { card, freight }, { A: 12, B: 6, C: 3, D: 12 })).toEqual([
    { months: 0, amount: 2460 },
    { months: 3, amount: 30 },
    { months: 12, amount: 1004 },
  ]);
});

it.each([undefined, 25, -1, NaN])('charges nothing while a line has %s months', (months) => {
  expect(groupsOf({ details: [line('A', 1000)] }, { card }, { A: months })).toBeNull();
});

it('makes groups that add up to the total, however they round', () => {
  const lines = fc.array(
    fc.tuple(fc.integer({ min: 100_00, max: 900_000_00 }), fc.constantFrom(0, 3, 6, 24)),
    { minLength: 1 },
  );
  fc.assert(
    fc.property(lines, fc.boolean(), (lines, delivered) => {
      const order = { details: lines.map(([cents], code) => line(String(code), cents / 100)) };
      const choices = { card, freight: delivered ? freight : null };
      const groups = groupsOf(
        order,
        choices,
        Object.fromEntries(lines.map(([, months], code) => [code, months])),
      );
      expect(sumOf(groups ?? [])).toBe(totalsOf(order, choices).total);
      expect(groups?.every(({ amount }) => Number.isInteger(amount) && amount > 0)).toBe(true);
    }),
    { seed: 1 },
  );
});
