export const wait = (ms: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, ms));

/** How long a customer waits for something that may never end, before the app goes on without it. */
export const PATIENCE_MS = 10_000;

/**
 * The pause before an attempt is repeated. It doubles each time and is partly chance, or all phones that a busy shop has
 * turned away would be back together.
 */
export const growingPause = (firstMs: number, failures: number): number =>
  firstMs * 2 ** (failures - 1) * (1 + Math.random());

/** Resolves once what has changed is drawn; soon also in a hidden page, which draws nothing. */
export const nextFrame = (): Promise<unknown> =>
  waitAtMost(100, new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve))));

/** Resolves when the work does, but waits for it no longer than this. */
export const waitAtMost = (ms: number, work: Promise<unknown>): Promise<unknown> =>
  Promise.race([work, wait(ms)]);
