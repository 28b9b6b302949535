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
  refreshWhenBack(isShown, async () => {
    if (!resource.hasValue()) {
      resource.reload();
      return;
    }
    const shown = resource.value();
    // Another choice, visit or customer may come meanwhile.
    const isCurrent = () => resource.hasValue() && resource.value() === shown;
    try {
      const value = await firstValueFrom(read());
      if (isCurrent()) resource.set(value);
    } catch (error) {
      if (isCurrent()) viewUtils.tell('messages.noAnswer');
      throw error;
    }
  });
}
