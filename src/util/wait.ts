export const wait = (ms: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, ms));

/** How long a customer waits for something that may never end, before the app goes on without it. */
export const PATIENCE_MS = 10_000;

/** Resolves when the work does, but waits for it no longer than this. */
export const waitAtMost = (ms: number, work: Promise<unknown>): Promise<unknown> =>
  Promise.race([work, wait(ms)]);
