import { Directive, ElementRef, inject, input } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import type { IonContent } from '@ionic/angular/ion-content';
import { animationFrameScheduler, fromEvent, map, observeOn, switchMap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Events } from '@/util/events';

const { SCROLL_NORMAL_POSITION, SCROLL_MIN_POSITION, SCROLL_TRANSITION_POSITION } = AppConfig.event;

export interface ScrollHide {
  /** What moves the element: `top`, say, for one that is sticky. */
  cssProperty: string;
  /** How far it moves, in pixels. Left out, it becomes the element's height with the first scroll. */
  maxValue?: number;
}

/** Slides its element up and away while the customer scrolls down, and back in while they scroll up. */
@Directive({ selector: '[scrollHide]' })
export class ScrollHideDirective {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly events = inject(Events);

  readonly scrollHide = input.required<ScrollHide>();
  /** The `ion-content` whose scrolling moves the element. */
  readonly scrollContent = input.required<Pick<IonContent, 'getScrollElement'>>();

  private lastValue = 0;
  private lastScrollPosition = 0;

  constructor() {
    toObservable(this.scrollContent)
      .pipe(
        switchMap((content) => content.getScrollElement()),
        switchMap((scroller) => fromEvent(scroller, 'scroll', { passive: true }).pipe(map(() => scroller))),
        observeOn(animationFrameScheduler),
        takeUntilDestroyed(),
      )
      .subscribe((scroller) => this.adjustElementOnScroll(scroller));
  }

  private adjustElementOnScroll({ scrollTop, scrollHeight, clientHeight }: HTMLElement): void {
    const config = this.scrollHide();
    const max = (config.maxValue ??= this.element.offsetHeight);
    // An iPhone's list bounces: it goes past both ends and comes back by itself.
    const position = Math.max(0, Math.min(scrollTop, scrollHeight - clientHeight));
    const value = Math.max(0, Math.min(this.lastValue + position - this.lastScrollPosition, max));
    this.lastScrollPosition = position;
    this.lastValue = value;

    const isAway = value > 0 && value === max;
    this.element.style.setProperty(config.cssProperty, `-${value}px`);
    // Out of reach for the keyboard and for screen readers, too.
    this.element.style.visibility = isAway ? 'hidden' : '';
    this.events.publish(
      value === 0 ? SCROLL_NORMAL_POSITION : isAway ? SCROLL_MIN_POSITION : SCROLL_TRANSITION_POSITION,
    );
  }
}
