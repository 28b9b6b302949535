import { MonoTypeOperatorFunction, of, switchMap } from 'rxjs';

/** Asks once more before a list counts as empty: one blank answer of the shop does not say that there is nothing. */
export const confirmEmpty =
  <T>(): MonoTypeOperatorFunction<T[]> =>
  (source) =>
    source.pipe(switchMap((list) => (list.length > 0 ? of(list) : source)));
