export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

/** As clocks show it in Costa Rica, which is six hours behind UTC all year: "2024-03-05T18:30:00". */
export const localTime = (time: number): string => new Date(time - 6 * HOUR).toISOString().slice(0, 19);

/** When the shop was started; the dates of its past count back from here. */
export const OPENED = Date.now();
