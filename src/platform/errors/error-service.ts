import { inject, Injectable } from '@angular/core';
import { clean } from '@/util/clean';
import { textOf } from '@/util/texts';
import { ErrorLog } from './error-log';

/** The user's text of an error code, and the lines of the error log. */
@Injectable({ providedIn: 'root' })
export class ErrorService {
  private readonly errorLog = inject(ErrorLog);

  /** `reporter` is a class's name as text: a release build shortens the class's own. */
  handle(reporter: string, code: string, failure?: unknown): Error {
    const message = this.message(code);
    const cause = written(failure);
    if (cause !== null) {
      const line = `[ERROR] ${reporter} : ${message}${cause && ` [${cause}] `}`;
      console.log(`Error -> ${line}`);
      void this.errorLog.append(line);
    }
    return new Error(message);
  }

  /** For a failed request: returns the failure itself, so that the caller can inspect it. */
  handleWS(reporter: string, code: string, failure: unknown, url: string): unknown {
    const message = this.message(code);
    const cause = written(failure);
    if (cause !== null) {
      const address = url.split('?')[0];
      const line = `[ERROR] [${minute()}] ${reporter}: ${address}  [${message}] ${cause && ` ${cause} `}`;
      void this.errorLog.append(line);
    }
    return failure ?? new Error(message);
  }

  log(message: string): void {
    void this.errorLog.append(`[INFO] [${minute()}:${new Date().getSeconds()}] ${clean(message)}`);
  }

  private message(code: string): string {
    return textOf(`error.${code}`);
  }
}

/** The failure as JSON; empty when there is none, null when it cannot be written. */
function written(failure: unknown): string | null {
  return failure == null ? '' : (JSON.stringify(clean(failure)) ?? null);
}

function minute(): string {
  const now = new Date();
  return `${now.getDate()}/${now.getMonth() + 1}/${now.getFullYear()} ${now.getHours()}:${now.getMinutes()}`;
}
