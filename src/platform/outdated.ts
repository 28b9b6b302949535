import { effect, inject, signal, untracked, WritableSignal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { filter, fromEvent, Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Events } from '@/util/events';
import { NetUtils } from '@/util/net-utils';

/** After so long in the background, the shop, another phone or the web site may have changed what was read. */
const OUTDATED_MS = 60_000;

/** Emits when the app comes back after that time. */
export function backAfterLong(): Observable<unknown> {
  return inject(Events)
    .on(AppConfig.event.APP_PLATFORM_RESUME)
    .pipe(filter((away) => away > OUTDATED_MS));
}

/** Becomes true at that moment. Whoever reads anew sets it to false. */
export function outdatedWhenBack(): WritableSignal<boolean> {
  const isOutdated = signal(false);
  backAfterLong()
    .pipe(takeUntilDestroyed())
    .subscribe(() => isOutdated.set(true));
  return isOutdated;
}

/** Runs `refresh` as soon as it is due and there is a network: a phone that wakes up may have none yet. */
export function refreshOnline(isDue: () => boolean, refresh: () => unknown): void {
  const onlineAgain = toSignal(fromEvent(window, 'online'));
  effect(() => {
    onlineAgain();
    if (isDue() && !NetUtils.isOffline()) untracked(refresh);
  });
}
