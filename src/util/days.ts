export const MONTHS = ['ENE', 'FEB', 'MAR', 'ABR', 'MAY', 'JUN', 'JUL', 'AGO', 'SET', 'OCT', 'NOV', 'DIC'];

/** "17 ABR 1991". */
export const dayText = (day: Date): string =>
  `${day.getDate()} ${MONTHS[day.getMonth()]} ${day.getFullYear()}`;
