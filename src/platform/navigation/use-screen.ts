import { afterNextRender, DestroyRef, effect, ElementRef, inject, Signal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge } from 'rxjs';
import { Analytics, ScreenView } from '@/platform/analytics/analytics';
import { SystemBars } from '@/platform/display/system-bars';
import { BackButton } from './back-button';

export interface ScreenOptions {
  /**
   * The colour of a browser's bar while the screen shows; without it the standard blue, or in a tab or modal that of the
   * screen around. A phone's bar has none.
   */
  browserBar?: () => string;
  /** Runs in place of going back, for the phone's back button and the header's alike. */
  back?: () => unknown;
  /** Reported once, when the screen has first been rendered. A function may read inputs. */
  analytics?: ScreenView | (() => ScreenView | undefined);
}

/**
 * What a screen asks of the phone while it is in front. Call it where the component is constructed.
 * A screen in a tab is in front while its tab is selected and the screen around it is not covered.
 */
export function useScreen({ browserBar: color, back, analytics: view }: ScreenOptions = {}): {
  isShown: Signal<boolean>;
  /**
   * How often the screen has come to the front. A resource that reads this in its `params` loads again on each return.
   * If `params` returns the same value as before, the old data stays until the response, and the customer keeps their
   * place in a list. If `params` returns the count, the old data disappears at once.
   */
  visits: Signal<number>;
} {
  const analytics = inject(Analytics);
  const backButton = inject(BackButton);
  const bars = inject(SystemBars);
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  const isShown = signal(false);
  const visits = signal(0);
  let isEntered = false;
  let isCovered = false;
  let releaseBackButton: (() => void) | undefined;
  const update = () => {
    const shown = isEntered && !isCovered;
    if (shown === isShown()) return;
    isShown.set(shown);
    if (shown) visits.update((count) => count + 1);
    releaseBackButton?.();
    releaseBackButton = shown && back ? backButton.handle(back, host) : undefined;
    // The next screen may declare nothing.
    if (!shown && color) bars.setColor('customBlue');
  };

  const destroyRef = inject(DestroyRef);
  const follow = (element: Element, set: (inFront: boolean) => void) => {
    merge(fromEvent(element, 'ionViewWillEnter'), fromEvent(element, 'ionViewWillLeave'))
      .pipe(takeUntilDestroyed(destroyRef))
      .subscribe(({ type }) => {
        set(type === 'ionViewWillEnter');
        update();
      });
  };
  // A tab's own hooks do not run when the screen around it is covered.
  const followOuterScreen = () => {
    const outer = host.parentElement?.closest('ion-nav > *');
    if (!outer) return;
    isCovered = outer.classList.contains('ion-page-hidden');
    follow(outer, (inFront) => (isCovered = !inFront));
  };
  host.addEventListener('ionViewWillEnter', followOuterScreen, { once: true });
  follow(host, (inFront) => (isEntered = inFront));
  destroyRef.onDestroy(() => {
    isEntered = false;
    update();
  });

  effect(() => {
    if (!isShown() || (!color && host.closest('[role=tabpanel], ion-modal'))) return;
    bars.setColor(color?.() ?? 'customBlue');
  });
  afterNextRender(() => {
    const reported = typeof view === 'function' ? view() : view;
    if (reported) analytics.reportView(reported);
  });
  return { isShown: isShown.asReadonly(), visits: visits.asReadonly() };
}
