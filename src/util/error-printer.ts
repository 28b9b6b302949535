import { ErrorHandler } from '@angular/core';
import { clean } from './clean';

/** Prints uncaught errors. One may be a failed request, whose address carries the session. */
export const errorPrinter: ErrorHandler = {
  handleError: (error: unknown) =>
    console.error('ERROR', clean(error instanceof Error ? `${error}\n${error.stack}` : error)),
};
