import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import type { IonContent } from '@ionic/angular/ion-content';
import { AppConfig } from '@/config/config';
import { Events } from '@/util/events';

const { event } = AppConfig;

export interface ScrollHideConfig {
  /** A length, such as "margin-top". */
  cssProperty: string;
  /** The largest shift in pixels; the element's height unless given. */
  maxValue?: number;
}

/** Slides its element out of view as the content scrolls down, and back as it scrolls up. */
@Directive({ selector: '[scrollHide]' })
export class ScrollHideDirective {
  readonly scrollHide = input.required<ScrollHideConfig>();
  readonly scrollContent = input.required<Pick<IonContent, 'getScrollElement'>>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly events = inject(Events);
  private height?: number;
  private lastValue = 0;
  private lastScrollPosition = 0;

  constructor() {
    effect((onCleanup) => {
      const stop = new AbortController();
      onCleanup(() => stop.abort());
      void this.scrollContent()
        .getScrollElement()
        .then((scroller) => this.follow(scroller, stop.signal));
    });
  }

  private follow(scroller: HTMLElement, signal: AbortSignal): void {
    this.lastScrollPosition = Math.max(scroller.scrollTop, 0);
    const adjust = () => signal.aborted || this.adjustElementOnScroll(Math.max(scroller.scrollTop, 0));
    scroller.addEventListener('scroll', () => requestAnimationFrame(adjust), { passive: true, signal });
  }

  private adjustElementOnScroll(offset: number): void {
    const { cssProperty, maxValue = (this.height ??= this.element.offsetHeight) } = this.scrollHide();
    const value = Math.min(Math.max(this.lastValue + offset - this.lastScrollPosition, 0), maxValue);
    this.lastScrollPosition = offset;
    this.lastValue = value;
    this.element.style.setProperty(cssProperty, `-${value}px`);

    if (value === 0) this.events.publish(event.SCROLL_NORMAL_POSITION);
    else if (value === maxValue) this.events.publish(event.SCROLL_MIN_POSITION);
    else this.events.publish(event.SCROLL_TRANSITION_POSITION);
  }
}
