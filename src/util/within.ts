import {
  delay,
  firstValueFrom,
  from,
  MonoTypeOperatorFunction,
  takeUntil,
  tap,
  TimeoutError,
  timer,
} from 'rxjs';

/** The outcome of the work; rejects when there is none in time. */
export const within = <T>(ms: number, work: Promise<T>): Promise<T> =>
  firstValueFrom(from(work).pipe(timeLimit(ms)));

/** Fails with a `TimeoutError` when the source has not ended in time. */
export function timeLimit<T>(ms: number): MonoTypeOperatorFunction<T> {
  // After a phone's sleep, a timer that has run out fires before the response that arrived meanwhile is handled. The
  // second timer, for the last tenth of the time, lets the response come first.
  const end = timer(ms * 0.9).pipe(
    delay(ms * 0.1),
    tap(() => {
      throw new TimeoutError();
    }),
  );
  return takeUntil(end);
}
