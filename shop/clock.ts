export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

/** Costa Rica is behind UTC by this all year. */
const BEHIND = 6 * HOUR;

/** As people write it in Costa Rica: "05/03/2024 06:30 PM". */
export function localTime(time: number): string {
  const [day, clock] = new Date(time)
    .toLocaleString('en-GB', {
      timeZone: 'America/Costa_Rica',
      dateStyle: 'short',
      timeStyle: 'short',
      hourCycle: 'h12',
    })
    .split(', ');
  return `${day} ${clock?.toUpperCase().padStart(8, '0')}`;
}

/** At this hour of that day in Costa Rica. */
export const atHour = (hour: number, time: number): number =>
  Math.floor((time - BEHIND) / DAY) * DAY + BEHIND + hour * HOUR;

/** The same hour so many working days later: all but Sundays. */
export function workingDaysAfter(time: number, days: number): number {
  if (days === 0) return time;
  const next = time + DAY;
  const isSunday = new Date(next - BEHIND).getUTCDay() === 0;
  return workingDaysAfter(next, isSunday ? days : days - 1);
}

/** When the shop was started; the dates of its past count back from here. */
export const OPENED = Date.now();
