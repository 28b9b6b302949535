const months = [
  'Enero',
  'Febrero',
  'Marzo',
  'Abril',
  'Mayo',
  'Junio',
  'Julio',
  'Agosto',
  'Setiembre',
  'Octubre',
  'Noviembre',
  'Diciembre',
];
const days = ['Domingo', 'Lunes', 'Martes', 'Miércoles', 'Jueves', 'Viernes', 'Sábado'];

export const MONTH_LABELS = months.map((month) => month.slice(0, 3).toUpperCase());

export const DAY_MS = 24 * 60 * 60 * 1000;

/** Days, read and written in the phone's time zone unless another one is named. */
export const DateUtils = {
  /** "2024-09-05". */
  toISODate(date: Date): string {
    const [month, day] = [date.getMonth() + 1, date.getDate()].map((part) => String(part).padStart(2, '0'));
    return `${date.getFullYear()}-${month}-${day}`;
  },

  /** Midnight of the day that the text begins with; without year, month and day, no valid date. */
  parseISODate(text: string): Date {
    const [year = NaN, month = NaN, day = NaN] = text.match(/\d+/g)?.map(Number) ?? [];
    return new Date(year, month - 1, day);
  },

  /** Midnight in Costa Rica of the day that the date has on this phone: the shop keeps a day as that moment. */
  costaRicaMidnight(date: Date): number {
    const hour = (utc: number) => Date.UTC(date.getFullYear(), date.getMonth(), date.getDate(), utc);
    // In the summer time of some years, the day there had begun by five.
    const dayAtFive = new Date(hour(5)).toLocaleDateString('en', {
      timeZone: 'America/Costa_Rica',
      day: 'numeric',
    });
    return hour(Number(dayAtFive) === date.getDate() ? 5 : 6);
  },

  /** "5 Set 2024", or "5 Set" without the year. */
  simpleFormatDate(date: Date, withYear?: boolean): string {
    const day = `${date.getDate()} ${months[date.getMonth()]?.slice(0, 3)}`;
    return withYear ? `${day} ${date.getFullYear()}` : day;
  },

  /** "17 ABR 1991". */
  dayLabel(date: Date): string {
    return DateUtils.simpleFormatDate(date, true).toUpperCase();
  },

  /** "Jueves 5 de Setiembre". */
  getLongDateFormat(date: Date): string {
    return `${days[date.getDay()]} ${date.getDate()} de ${months[date.getMonth()]}`;
  },
};
