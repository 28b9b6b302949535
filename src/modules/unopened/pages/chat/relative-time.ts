import { Pipe, PipeTransform } from '@angular/core';

const DAY = 86_400;
const units = [
  ['year', 365 * DAY],
  ['month', 30 * DAY],
  ['day', DAY],
  ['hour', 3600],
  ['minute', 60],
] as const;
const format = new Intl.RelativeTimeFormat('es');

/** "hace 3 horas", from milliseconds since the epoch. */
@Pipe({ name: 'relativeTime' })
export class RelativeTime implements PipeTransform {
  transform(time: number): string {
    const seconds = (time - Date.now()) / 1000;
    const [unit, length] = units.find(([, length]) => Math.abs(seconds) >= length) ?? ['second', 1];
    // Nothing is younger than "hace 1 segundo".
    return format.format(Math.trunc(seconds / length) || -1, unit);
  }
}
