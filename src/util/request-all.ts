import { asyncScheduler, forkJoin, Observable, subscribeOn } from 'rxjs';

/**
 * Sends them side by side, each in a task of its own, and emits all answers together. A dozen sent in one go would
 * keep a slow phone from answering a tap for a tenth of a second.
 */
export const requestAll = <T>(requests: readonly Observable<T>[]): Observable<T[]> =>
  forkJoin(requests.map((request) => request.pipe(subscribeOn(asyncScheduler))));
