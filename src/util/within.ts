import {
  firstValueFrom,
  from,
  interval,
  MonoTypeOperatorFunction,
  skip,
  takeUntil,
  tap,
  TimeoutError,
} from 'rxjs';

const STEPS = 10;

/** The outcome of the work; rejects when there is none in time. */
export const within = <T>(ms: number, work: Promise<T>): Promise<T> =>
  firstValueFrom(from(work).pipe(timeLimit(ms)));

/**
 * Fails with a `TimeoutError` when the source has not ended in time. Only the time counts in which the app runs: after
 * a phone's sleep, one long timer would ring before the answer that has come meanwhile.
 */
export function timeLimit<T>(ms: number): MonoTypeOperatorFunction<T> {
  const end = interval(ms / STEPS).pipe(
    skip(STEPS - 1),
    tap(() => {
      throw new TimeoutError();
    }),
  );
  return takeUntil(end);
}
