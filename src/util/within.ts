import { firstValueFrom, from, timeout } from 'rxjs';

/** The outcome of the work; rejects when there is none in time. */
export const within = <T>(ms: number, work: Promise<T>): Promise<T> =>
  firstValueFrom(from(work).pipe(timeout(ms)));
