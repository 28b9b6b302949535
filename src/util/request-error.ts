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
    private readonly reported: unknown = { status, error },
  ) {
    super(clean(error) || `Status ${status}`);
  }

  toJSON(): unknown {
    return this.reported;
  }
}

/** A response's body, or the cause of a failure, as the text of a `RequestError`. */
export function errorText(error: unknown): string {
  if (error instanceof Error) return error.message;
  return typeof error === 'string' ? error : (JSON.stringify(error ?? undefined) ?? '');
}
