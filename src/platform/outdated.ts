import { effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { filter, fromEvent, merge, Observable, startWith, switchMap, take, tap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Events } from '@/util/events';
import { NetUtils } from '@/util/net-utils';
import { succeeds } from '@/util/succeeds';

/** After so long in the background, the shop, another phone or the web site may have changed what was read. */
const OUTDATED_MS = 60_000;

/** Emits when the app comes back after that time. */
export function backAfterLong(): Observable<unknown> {
  return inject(Events)
    .on(AppConfig.event.APP_PLATFORM_RESUME)
    .pipe(filter((away) => away > OUTDATED_MS));
}

/**
 * For requests with a single response. Sends the request again when the app comes back after more than `OUTDATED_MS`
 * and the response is still missing. The response to the first request may be out of date, and is ignored.
 */
export function restartWhenBack(): <T>(request: Observable<T>) => Observable<T> {
  const starts = backAfterLong().pipe(startWith(null));
  return (request) =>
    starts.pipe(
      switchMap(() => request),
      take(1),
    );
}

/**
 * Calls `refresh` when the app comes back after more than `OUTDATED_MS`, so that a screen can read its data again. The
 * call waits until `isShown()` is true and there is a network: a phone that wakes up may have none yet. If `refresh`
 * rejects, it is called again at the next return to the app or the screen.
 */
export function refreshWhenBack(isShown: () => boolean, refresh: () => unknown): void {
  let isOutdated = false;
  const returns = inject(Events)
    .on(AppConfig.event.APP_PLATFORM_RESUME)
    .pipe(tap((away) => (isOutdated ||= away > OUTDATED_MS)));
  const moment = toSignal<unknown>(merge(returns, fromEvent(window, 'online')), { equal: () => false });
  effect(() => {
    moment();
    if (!isShown() || !isOutdated || NetUtils.isOffline()) return;
    isOutdated = false;
    void succeeds(untracked(async () => refresh())).then((isFresh) => (isOutdated ||= !isFresh));
  });
}
