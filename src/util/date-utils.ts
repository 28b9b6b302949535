const twoDigits = (last: number): Readonly<Record<number, string>> =>
  Object.fromEntries(Array.from({ length: last }, (_, i) => [i + 1, String(i + 1).padStart(2, '0')]));

const DAYS_NUMBER = twoDigits(31);
const MONTH_NUMBER = twoDigits(12);
const DELIMITER = { DASH: '-', SLASH: '/' } as const;
/** The order of the three parts; the delimiter between them is chosen separately. */
const FORMAT = { DD_MM_YYYY: 'DD-MM-YYYY', YYYY_MM_DD: 'YYYY-MM-DD' } as const;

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

/** The local time that the first runs of digits name: year, month, day and on; without them all, no valid date. */
function readDate(text: string, parts: number): Date {
  const runs = text.match(/\d+/g)?.slice(0, parts).map(Number) ?? [];
  if (runs.length < parts) return new Date(NaN);
  const [year, month, day, hour = 0, minute = 0, second = 0] = runs;
  return new Date(year, month - 1, day, hour, minute, second);
}

export const DateUtils = {
  DAYS_NUMBER,
  MONTH_NUMBER,
  DELIMITER,
  FORMAT,

  dateFormatTo(date: Date, format?: string, delimiter?: string): string {
    return DateUtils.parseFormat(
      String(date.getFullYear()),
      MONTH_NUMBER[date.getMonth() + 1],
      DAYS_NUMBER[date.getDate()],
      DateUtils.setFormat(format),
      DateUtils.setDelimiter(delimiter),
    );
  },

  /** The same date in another order or with another delimiter; empty when the text cannot be read. */
  stringFormatTo(
    text: string,
    format: string,
    delimiter: string,
    newFormat?: string,
    newDelimiter?: string,
  ): string {
    const parts = text.split(delimiter);
    if (!DateUtils.isValidFormat(format) || !DateUtils.isValidDelimiter(delimiter) || parts.length < 3) {
      return '';
    }
    const [year, month, day] = format === FORMAT.YYYY_MM_DD ? parts : [parts[2], parts[1], parts[0]];
    return DateUtils.parseFormat(
      year,
      month,
      day,
      DateUtils.setFormat(newFormat),
      DateUtils.setDelimiter(newDelimiter),
    );
  },

  parseFormat(year: string, month: string, day: string, format: string, delimiter: string): string {
    return (format === FORMAT.YYYY_MM_DD ? [year, month, day] : [day, month, year]).join(delimiter);
  },

  parseISOString(text: string): Date {
    return readDate(text, 6);
  },

  parseISODate(text: string): Date {
    return readDate(text, 3);
  },

  setDelimiter(text?: string): string {
    return text && DateUtils.isValidDelimiter(text) ? text : DELIMITER.DASH;
  },

  isValidDelimiter(text: string): boolean {
    return text === DELIMITER.DASH || text === DELIMITER.SLASH;
  },

  setFormat(text?: string): string {
    return text && DateUtils.isValidFormat(text) ? text : FORMAT.DD_MM_YYYY;
  },

  isValidFormat(text: string): boolean {
    return text === FORMAT.DD_MM_YYYY || text === FORMAT.YYYY_MM_DD;
  },

  diffMinutes(first: Date, second: Date): number {
    return Math.abs(Math.round((first.getTime() - second.getTime()) / 60000));
  },

  /** "5 Set 2024", or "5 Set" without the year. */
  simpleFormatDate(date: Date, withYear?: boolean): string {
    const day = `${date.getDate()} ${months[date.getMonth()]?.slice(0, 3)}`;
    return withYear ? `${day} ${date.getFullYear()}` : day;
  },

  /** "Jueves 5 de Setiembre". */
  getLongDateFormat(date: Date): string {
    return `${days[date.getDay()]} ${date.getDate()} de ${months[date.getMonth()]}`;
  },
};
