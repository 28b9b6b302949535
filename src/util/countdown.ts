const two = (value: number) => String(Math.floor(value)).padStart(2, '0');

/** The time left until `end`: "26:04:59", "04:59", "EXPIRADO"; empty for what never ends. */
export function countdown(end: number | null | undefined, now: number): string {
  if (!end || end < 0) return '';
  const seconds = (end - now) / 1000;
  if (seconds < 0) return 'EXPIRADO';
  const hours = seconds >= 3600 ? `${two(seconds / 3600)}:` : '';
  return `${hours}${two((seconds / 60) % 60)}:${two(seconds % 60)}`;
}
