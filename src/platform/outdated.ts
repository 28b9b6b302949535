import { effect, inject, signal, untracked, WritableSignal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Events } from '@/util/events';
import { NetUtils } from '@/util/net-utils';

/** After so long in the background, the shop, another phone or the web site may have changed what was read. */
const OUTDATED_MS = 60_000;

/** Becomes true when the app comes back after that time. Whoever reads anew sets it to false. */
export function outdatedWhenBack(): WritableSignal<boolean> {
  const isOutdated = signal(false);
  inject(Events)
    .on(AppConfig.event.APP_PLATFORM_RESUME)
    .pipe(takeUntilDestroyed())
    .subscribe((away) => {
      if (away > OUTDATED_MS) isOutdated.set(true);
    });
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
