import { HttpErrorResponse } from '@angular/common/http';
import { catchError, MonoTypeOperatorFunction, throwError, TimeoutError } from 'rxjs';
import { clean } from './clean';

/**
 * A failed request, through the web view or the native client. The status is 0 when no response came; the request
 * may have arrived all the same.
 */
export class RequestError extends Error {
  override readonly name = 'RequestError';

  /**
   * @param error The body of the response as text, or why there was none.
   * @param reported What stands for this failure in a log.
   */
  constructor(
    readonly status: number,
    readonly error: string,
    readonly reported: unknown = { status, error },
  ) {
    super(clean(error) || `Status ${status}`);
  }

  toJSON(): unknown {
    return this.reported;
  }
}

/**
 * Whether a failed request was turned down, and so has changed nothing. No answer, a time-out on the way or a
 * server's own error leave that open.
 */
export const wasTurnedDown = (failure: unknown): failure is RequestError =>
  failure instanceof RequestError && failure.status >= 400 && failure.status < 500 && failure.status !== 408;

/** Whether nothing came back at all, as without a connection. */
export const isUnreachable = (failure: unknown): boolean =>
  failure instanceof RequestError ? failure.status === 0 : failure instanceof TimeoutError;

/**
 * Whether a request failed without an answer of the shop itself. Only a 401 is the shop's own refusal. Other statuses
 * may come from a proxy or a firewall, and do not tell whether the session is still valid.
 */
export const isUnanswered = (failure: unknown): boolean =>
  failure instanceof RequestError ? failure.status !== 401 : failure instanceof TimeoutError;

/** A response's body, or the cause of a failure, as the text of a `RequestError`. */
export function errorText(error: unknown): string {
  if (error instanceof Error) return error.message;
  return typeof error === 'string' ? error : (JSON.stringify(error ?? undefined) ?? '');
}

/** Angular's `HttpErrorResponse` is no `Error`. */
export function asError(failure: unknown): Error {
  if (failure instanceof Error) return failure;
  return failure instanceof HttpErrorResponse
    ? new RequestError(failure.status, errorText(failure.error), failure)
    : new RequestError(0, errorText(failure), failure);
}

/** For a request that goes to `HttpClient` directly, because its failure does not belong in the error log. */
export const failWithError = <T>(): MonoTypeOperatorFunction<T> =>
  catchError((failure: unknown) => throwError(() => asError(failure)));
