import { DateUtils } from '@/util/date-utils';

const FIRST_YEAR = 1950;
/** In every time zone, midnight is a whole number of quarters of an hour away from midnight in UTC. */
const QUARTER_MS = 15 * 60 * 1000;

/**
 * The day of a stored birth date, at local midnight. It is stored as midnight on this phone, in Costa Rica or in UTC.
 * Any other moment is no birthday: an account that was made with Google, Facebook or Apple has the moment of its
 * registration as its birth date.
 */
function birthDay(time: number | null | undefined): Date | null {
  const date = new Date(time || NaN);
  if (Number.isNaN(date.getTime()) || date.getTime() % QUARTER_MS) return null;
  const isLocalMidnight = date.getTime() === new Date(date).setHours(0, 0, 0, 0);
  return isLocalMidnight ? date : new Date(date.getUTCFullYear(), date.getUTCMonth(), date.getUTCDate());
}

/** "17 ABR 1991". */
export function birthDateText(time: number | null | undefined): string | null {
  const day = birthDay(time);
  return day && DateUtils.dayLabel(day);
}

/** Between 1950 and today. */
export function birthDayChoice(time: number | null | undefined): { day: Date; first: Date; last: Date } {
  const today = new Date(new Date().setHours(0, 0, 0, 0));
  return { day: birthDay(time) ?? today, first: new Date(FIRST_YEAR, 0, 1), last: today };
}
