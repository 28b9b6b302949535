import { afterNextRender, DestroyRef, Directive, ElementRef, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, throttleTime } from 'rxjs';

const TILE = 'app-product-tile';
const MEASURE_EVERY_MS = 100;
/** Nobody sees a smaller shift in a moving list, and an iPhone's scroll loses its momentum with each correction. */
const VISIBLE_PX = 2;

/** An element's place from the top of the content, which scrolling does not change. */
interface Mark {
  element: Element;
  top: number;
  bottom: number;
}

/**
 * Keeps what the customer is looking at in its place while the content above it changes its height. Put it on the only
 * child of an `ion-content`. Safari has no scroll anchoring of its own; `overflow-anchor: none` turns off that of the
 * other browsers. `position: relative` extends this to absolutely positioned children.
 */
@Directive({ selector: '[appScrollAnchor]', host: { style: 'overflow-anchor: none; position: relative' } })
export class ScrollAnchor {
  /** What may serve as the anchor, best first: a block's own top moves when tiles are put into it. */
  readonly anchors = input([TILE, 'h2', 'app-tile-grid > .tiles']);

  /** Emits the visible part of the screen's content while it scrolls and when it has stopped. */
  readonly scrolled = output<DOMRectReadOnly>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private scroller?: HTMLElement;
  /** What could serve as the anchor when the content was last measured. The view may have moved on since. */
  private marks: Mark[] = [];
  private anchorTile?: Element;
  private lastScrollTop = 0;

  constructor() {
    // A resize observer runs between layout and paint, so the shift is never seen.
    const resizes = new ResizeObserver(() => this.hold());
    // Tiles that fill a block of fixed height resize nothing, and may be the next anchor.
    const mutations = new MutationObserver(() => this.hold());
    const destroyRef = inject(DestroyRef);
    destroyRef.onDestroy(() => [resizes, mutations].forEach((observer) => observer.disconnect()));
    const follow = async () => {
      const scroller = await this.element.closest('ion-content')?.getScrollElement();
      if (!scroller || destroyRef.destroyed) return;
      this.scroller = scroller;
      resizes.observe(this.element);
      mutations.observe(this.element, { childList: true, subtree: true });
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
    this.marks = [];
    this.scroller.scrollTop = this.offsetOf(element);
    this.hold();
  }

  private hold(): void {
    const { scroller } = this;
    // A screen that lies under another one has no layout.
    if (!scroller?.clientHeight) return;
    const { scrollTop, clientHeight, scrollHeight } = scroller;
    // At the end of content that has shrunk, the browser has already moved the view by itself.
    const isAtEnd = scrollTop + clientHeight >= scrollHeight - 1;
    const top = Math.max(scrollTop, isAtEnd ? this.lastScrollTop : 0);
    const inView = this.marks.filter((mark) => mark.element.isConnected && isInView(mark, top, clientHeight));
    // Until the customer scrolls, the same tile stays the anchor, even if other tiles appear above it.
    const kept = scrollTop === this.lastScrollTop ? this.anchorTile : undefined;
    const anchor = inView.find(({ element }) => element === kept) ?? inView.at(0);
    this.anchorTile = anchor?.element.matches(TILE) ? anchor.element : undefined;
    const shift = anchor ? this.offsetOf(anchor.element) - anchor.top : 0;
    if (Math.abs(shift) >= VISIBLE_PX) scroller.scrollTop = top + shift;
    this.measure(scroller);
  }

  private measure({ scrollTop, clientHeight }: HTMLElement): void {
    const origin = this.element.getBoundingClientRect().top;
    this.lastScrollTop = scrollTop;
    this.marks = [];
    for (const selector of this.anchors()) {
      for (const element of this.element.querySelectorAll(selector)) {
        const { top, bottom } = element.getBoundingClientRect();
        this.marks.push({ element, top: top - origin, bottom: bottom - origin });
      }
      if (this.marks.some((mark) => isInView(mark, scrollTop, clientHeight))) return;
    }
  }

  private offsetOf(element: Element): number {
    return element.getBoundingClientRect().top - this.element.getBoundingClientRect().top;
  }
}

const isInView = (mark: Mark, top: number, height: number) =>
  mark.bottom > top + 1 && mark.top < top + height;
