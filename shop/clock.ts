export const HOUR = 3_600_000;
export const DAY = 24 * HOUR;

/** When the shop was started; the dates of its past count back from here. */
export const OPENED = Date.now();
