import { map, OperatorFunction } from 'rxjs';

/** The record that answers a write. A reply without a body is a failure: callers wait behind an indicator. */
export function written<T>(
  read: (row: unknown) => T,
  failure = 'Respuesta vacía',
): OperatorFunction<unknown, T> {
  return map((row) => {
    if (!row) throw failure;
    return read(row);
  });
}
