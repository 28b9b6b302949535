export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

/** When the shop was started; the dates of its past count back from here. */
export const OPENED = Date.now();
