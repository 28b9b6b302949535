import { afterNextRender, DestroyRef, effect, ElementRef, inject, Signal, signal } from '@angular/core';
import { Analytics, ScreenView } from '@/platform/analytics';
import { StatusBar } from '@/platform/status-bar';
import { BackButton } from './back-button';

export interface ScreenOptions {
  /** The status bar's colour while the screen shows; the standard blue without it. */
  statusBar?: () => string;
  /** Runs in place of going back, for the phone's back button and the header's alike. */
  back?: () => unknown;
  /** Reported once, when the screen has first been rendered. A function may read inputs. */
  analytics?: ScreenView | (() => ScreenView | undefined);
}

/** What a screen asks of the phone while it is in front. Call it where the component is constructed. */
export function useScreen({ statusBar: color, back, analytics: view }: ScreenOptions = {}): {
  isShown: Signal<boolean>;
  /** How often the screen has come to the front. A resource that reads it loads again on each return. */
  visits: Signal<number>;
} {
  const analytics = inject(Analytics);
  const backButton = inject(BackButton);
  const statusBar = inject(StatusBar);
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  const isShown = signal(false);
  const visits = signal(0);
  let releaseBackButton: (() => void) | undefined;
  const leave = () => {
    // The next screen may declare nothing.
    if (color && isShown()) void statusBar.setColor('customBlue');
    isShown.set(false);
    releaseBackButton?.();
  };
  host.addEventListener('ionViewWillEnter', () => {
    releaseBackButton?.();
    isShown.set(true);
    visits.update((count) => count + 1);
    releaseBackButton = back && backButton.handle(back);
  });
  host.addEventListener('ionViewWillLeave', leave);
  inject(DestroyRef).onDestroy(leave);

  effect(() => {
    if (isShown()) void statusBar.setColor(color?.() ?? 'customBlue');
  });
  afterNextRender(() => {
    const reported = typeof view === 'function' ? view() : view;
    if (reported) analytics.reportView(reported);
  });
  return { isShown: isShown.asReadonly(), visits: visits.asReadonly() };
}
