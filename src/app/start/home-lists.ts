import { inject, Injectable } from '@angular/core';
import {
  catchError,
  defer,
  firstValueFrom,
  forkJoin,
  Observable,
  of,
  retry,
  tap,
  throwError,
  timer,
} from 'rxjs';
import { AppConfig } from '@/config/config';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { RequestError } from '@/util/request-error';
import { growingPause } from '@/util/wait';

const { HOME_SECTIONS, PRODUCT_ATTRIBUTES, PRODUCT_CATEGORY } = AppConfig.session;

export class NoSectionsError extends Error {}

export type LoadLists = () => Observable<unknown>;

/** How a shop turns a request away that it may well answer a moment later. */
const BUSY = [429, 503];

const againWhenBusy = <T>() =>
  retry<T>({
    count: 2,
    delay: (failure: unknown, failures) =>
      failure instanceof RequestError && BUSY.includes(failure.status)
        ? timer(growingPause(1000, failures))
        : throwError(() => failure),
  });

/** The shop's lists without which no home opens. */
@Injectable({ providedIn: 'root' })
export class HomeLists {
  private readonly sessionManager = inject(SessionManagerService);

  /** Fails when one cannot be read, or when there are no sections. */
  read() {
    const { sessionManager } = this;
    const sections = sessionManager.refreshDataSet(HOME_SECTIONS).pipe(
      tap(({ length }) => {
        if (length === 0) throw new NoSectionsError();
      }),
    );
    return forkJoin([
      sections.pipe(againWhenBusy()),
      sessionManager.refreshDataSet(PRODUCT_CATEGORY).pipe(againWhenBusy()),
      sessionManager.refreshDataSet(PRODUCT_ATTRIBUTES).pipe(againWhenBusy()),
    ]);
  }

  /**
   * Reads the lists for a new home while the customer still uses the old one. Resolves to a function that gives the new
   * home these lists. If the customer has signed in or out by then, the function reads new lists, and uses these only
   * when that fails.
   */
  async readAhead(): Promise<LoadLists> {
    const isCurrent = this.sessionManager.getSession().watch();
    const [sections, categories, attributes] = await firstValueFrom(this.read());
    const handOver = defer(() => {
      this.sessionManager.setDataSet(HOME_SECTIONS, sections);
      this.sessionManager.setDataSet(PRODUCT_CATEGORY, categories);
      this.sessionManager.setDataSet(PRODUCT_ATTRIBUTES, attributes);
      return of(undefined);
    });
    return () => (isCurrent() ? handOver : this.read().pipe(catchError(() => handOver)));
  }
}
