import { computed, effect, Signal, signal } from '@angular/core';
import { countdown } from './countdown';

interface Promoted {
  key: string;
  promoExpiration: number | null;
}

/**
 * The time left of each promotion, by the products' keys. Its one timer runs only while `isShown` and while there is
 * something to count. Call it where the component is constructed.
 */
export function useCountdowns(
  products: () => readonly Promoted[],
  isShown: () => boolean,
): Signal<Record<string, string>> {
  const ticks = signal(0);
  const isRunning = computed(() => isShown() && products().some(({ promoExpiration }) => promoExpiration));

  effect((onCleanup) => {
    if (!isRunning()) return;
    const timer = setInterval(() => ticks.update((count) => count + 1), 1000);
    onCleanup(() => clearInterval(timer));
  });

  return computed(() => {
    ticks();
    isRunning();
    const now = Date.now();
    return Object.fromEntries(
      products().map(({ key, promoExpiration }) => [key, countdown(promoExpiration, now)]),
    );
  });
}
