import { afterNextRender, DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, throttleTime } from 'rxjs';

/** What may serve as the anchor, best first: a block's own top moves when tiles are put into it. */
const CANDIDATES = ['app-product-tile', 'h2', 'app-tile-grid > .tiles'];

const MEASURE_EVERY_MS = 100;

/**
 * Keeps what the customer is looking at in its place while the content above it changes its height. It stands on
 * the one child of an `ion-content`. Safari has no scroll anchoring, so that of the other browsers is turned off.
 */
@Directive({ selector: '[appScrollAnchor]', host: { style: 'overflow-anchor: none' } })
export class ScrollAnchor {
  /** Emits the visible part of the screen's content while it scrolls and when it has stopped. */
  readonly scrolled = output<DOMRectReadOnly>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private scroller?: HTMLElement;
  /** `offset` is measured from the top of the content, so scrolling does not change it. */
  private anchor?: { element: Element; offset: number; scrollTop: number };

  constructor() {
    // A resize observer runs between layout and paint, so the shift is never seen.
    const observer = new ResizeObserver(() => this.hold());
    const destroyRef = inject(DestroyRef);
    destroyRef.onDestroy(() => observer.disconnect());
    const follow = async () => {
      const scroller = await this.element.closest('ion-content')?.getScrollElement();
      if (!scroller || destroyRef.destroyed) return;
      this.scroller = scroller;
      observer.observe(this.element);
      // Measuring at every scroll event would take much of every frame.
      fromEvent(scroller, 'scroll', { passive: true })
        .pipe(throttleTime(MEASURE_EVERY_MS, undefined, { trailing: true }), takeUntilDestroyed(destroyRef))
        .subscribe(() => {
          this.hold();
          this.scrolled.emit(scroller.getBoundingClientRect());
        });
    };
    afterNextRender(() => void follow());
  }

  /** Brings an element to the top of the view at once. */
  moveTo(element: Element): void {
    if (!this.scroller) return;
    this.anchor = undefined;
    this.scroller.scrollTop = this.offsetOf(element);
    this.hold();
  }

  private hold(): void {
    const { scroller, anchor } = this;
    // A screen that lies under another one has no layout.
    if (!scroller?.clientHeight) return;
    const shift = anchor?.element.isConnected ? this.offsetOf(anchor.element) - anchor.offset : 0;
    if (anchor && Math.abs(shift) >= 0.5) {
      // At the end of content that has shrunk, the browser has already moved the view by itself.
      const isAtEnd = scroller.scrollTop + scroller.clientHeight >= scroller.scrollHeight - 1;
      scroller.scrollTop = Math.max(scroller.scrollTop, isAtEnd ? anchor.scrollTop : 0) + shift;
    }
    const element = this.firstInView(scroller.getBoundingClientRect());
    this.anchor = element && { element, offset: this.offsetOf(element), scrollTop: scroller.scrollTop };
  }

  private firstInView(view: DOMRectReadOnly): Element | undefined {
    for (const selector of CANDIDATES) {
      for (const element of this.element.querySelectorAll(selector)) {
        const { top, bottom } = element.getBoundingClientRect();
        if (top >= view.bottom) break;
        if (bottom > view.top + 1) return element;
      }
    }
    return undefined;
  }

  private offsetOf(element: Element): number {
    return element.getBoundingClientRect().top - this.element.getBoundingClientRect().top;
  }
}
