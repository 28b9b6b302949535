/*
 * Opens the day picker with a start day and two bounds, makes choices in its selects, and compares
 * the day, month and year that they then show with the expected text.
 */
import { expect, it } from 'vitest';
import { openScreen, setUpApp } from '@/testing/app';
import { DateUtils } from '@/util/date-utils';
import { DayPickerPage } from './day-picker';

const birthday = ['1950-01-01', '2027-01-05'];
/**
 * Both ends can be chosen, so 29 December is valid in either year.
 */
const delivery = ['2026-12-29', '2027-12-29'];

// In the first row, 31 January 2027 lies after the last day, so the year drops to 2026. In the
// fourth, February shows 28 until 1992 is chosen, and then the wanted 29 returns.
it.each<[string, string[], Record<string, string>, string]>([
  ['2027-01-05', birthday, { Día: '31' }, '31 ENE 2026'],
  ['2027-01-05', birthday, { Día: '20', Mes: 'ABR', Año: '1990' }, '20 ABR 1990'],
  ['2027-01-05', birthday, { Día: '29', Mes: 'FEB' }, '28 FEB 2026'],
  ['2027-01-05', birthday, { Día: '29', Mes: 'FEB', Año: '1992' }, '29 FEB 1992'],
  ['1991-04-17', birthday, { Año: '2027' }, '17 ABR 2026'],
  ['1948-04-17', birthday, {}, '1 ENE 1950'],
  ['2026-12-29', delivery, { Mes: 'FEB' }, '28 FEB 2027'],
  ['2026-12-29', delivery, { Día: '14' }, '14 DIC 2027'],
  ['2026-12-29', delivery, { Día: '31' }, '31 DIC 2026'],
  ['2026-12-28', delivery, {}, '29 DIC 2026'],
  ['2026-12-29', delivery, { Año: '2027' }, '29 DIC 2027'],
])('from %s within %j, %j leads to %s', async (start, bounds, choices, expected) => {
  setUpApp();
  const [day, first, last] = [start, ...bounds].map(DateUtils.parseISODate);
  const screen = await openScreen(DayPickerPage, { heading: 'FECHA', day, first, last });
  // One choice at a time, in the order written, so the dates in between are corrected too.
  for (const [label, option] of Object.entries(choices)) await screen.fill({ [label]: option });
  const shown = ['Día', 'Mes', 'Año'].map(
    (label) => (screen.field(label) as unknown as HTMLSelectElement).selectedOptions[0]?.label,
  );
  expect(shown.join(' ')).toBe(expected);
});
