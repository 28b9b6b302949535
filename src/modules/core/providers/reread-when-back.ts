import { inject, ResourceRef } from '@angular/core';
import { firstValueFrom, Observable } from 'rxjs';
import { refreshWhenBack } from '@/platform/outdated';
import { ViewUtils } from './view-utils';

/**
 * Reads a screen's list again once the app comes back after a long time. What shows stays until the response, and when
 * there is none.
 */
export function rereadWhenBack<T>(
  isShown: () => boolean,
  resource: ResourceRef<T[] | undefined>,
  read: () => Observable<T[]>,
): void {
  const viewUtils = inject(ViewUtils);
  let latest: symbol | undefined;
  // The refresh waits while the list is still loading. That request began before the app was left, so its response may
  // be out of date, and the list is read again.
  const isSettled = () => isShown() && !resource.isLoading();
  refreshWhenBack(isSettled, async () => {
    if (!resource.hasValue()) {
      resource.reload();
      return;
    }
    const shown = resource.value();
    const reading = (latest = Symbol());
    // Another choice, visit, customer or return may come meanwhile.
    const isCurrent = () => reading === latest && resource.hasValue() && resource.value() === shown;
    try {
      const value = await firstValueFrom(read());
      if (isCurrent()) resource.set(value);
    } catch (error) {
      if (isCurrent() && isShown()) viewUtils.tell('messages.noAnswer');
      throw error;
    }
  });
}
