import { computed, Injector } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { filter, firstValueFrom } from 'rxjs';

/** Resolves once the signals that `holds` reads make it true, or the injector is destroyed. */
export async function until(holds: () => boolean, injector: Injector): Promise<void> {
  const states = toObservable(computed(holds), { injector });
  await firstValueFrom(states.pipe(filter(Boolean)), { defaultValue: false });
}
