export const MONTHS = ['ENE', 'FEB', 'MAR', 'ABR', 'MAY', 'JUN', 'JUL', 'AGO', 'SET', 'OCT', 'NOV', 'DIC'];

/** The day of a stored birth date, at local midnight. The app stores that very moment; the shop's own are in UTC. */
export function birthDay(time: number | null | undefined): Date | null {
  const date = new Date(time || NaN);
  if (Number.isNaN(date.getTime())) return null;
  const isLocalMidnight = date.getTime() === new Date(date).setHours(0, 0, 0, 0);
  return isLocalMidnight ? date : new Date(date.getUTCFullYear(), date.getUTCMonth(), date.getUTCDate());
}

/** "17 ABR 1991". */
export function birthDateText(time: number | null | undefined): string | null {
  const day = birthDay(time);
  return day && `${day.getDate()} ${MONTHS[day.getMonth()]} ${day.getFullYear()}`;
}
