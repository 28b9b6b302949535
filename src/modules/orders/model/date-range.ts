import { DateUtils } from '@/util/date-utils';

/** The first and the last day, in the phone's time zone. Their time of day does not count. */
export interface DateRange {
  from: Date;
  to: Date;
}

/** A day that the earlier month lacks runs on into the next one: 31 August gives 3 March. */
export function lastSixMonths(): DateRange {
  const from = new Date();
  from.setMonth(from.getMonth() - 6);
  return { from, to: new Date() };
}

/** The two instants between which the shop is asked for orders. */
export function boundsOf({ from, to }: DateRange): { startDate: number; finishDate: number } {
  return {
    startDate: new Date(from).setHours(1, 1, 1, 1),
    finishDate: new Date(to).setHours(23, 59, 1, 1),
  };
}

export function rangeLabel({ from, to }: DateRange): string {
  const withYear = from.getFullYear() !== to.getFullYear();
  const [first, last] = [from, to].map((day) => DateUtils.simpleFormatDate(day, withYear));
  return `Pedidos del ${first} al ${last}`;
}
