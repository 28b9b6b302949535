import { DestroyRef, effect, Injector } from '@angular/core';

/** Resolves once the signals that `holds` reads make it true, or the injector is destroyed. */
export function until(holds: () => boolean, injector: Injector): Promise<void> {
  return new Promise((resolve) => {
    const unregister = injector.get(DestroyRef).onDestroy(resolve);
    const watcher = effect(
      () => {
        if (!holds()) return;
        watcher.destroy();
        unregister();
        resolve();
      },
      { injector },
    );
  });
}
