import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChild,
  DestroyRef,
  ElementRef,
  inject,
  input,
  linkedSignal,
  model,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import type { Swiper } from 'swiper';
import type { SwiperOptions } from 'swiper/types';
import { Slide } from './slide';

const TRANSITION_MS = 700;
/** On each side of the slide in front, so many have a dot in the pager and, in a loop, content. */
const NEIGHBOURS = 5;
const MOST_BULLETS = 2 * NEIGHBOURS + 1;

/**
 * Slides side by side: `<app-slider><img *appSlide="let image of images()" ... /></app-slider>`.
 *
 * The slides are laid out before Swiper's code has loaded, and a single one needs no Swiper. Autoplay runs
 * only while the slider is in view, and waits while the focus is in it.
 */
@Component({
  selector: 'app-slider',
  imports: [NgTemplateOutlet],
  templateUrl: './slider.html',
  styleUrl: './slider.scss',
  host: {
    '[style.--per-view]': 'perView()',
    '(focusin)': 'bringToFront($event.target)',
    // A tap would leave the focus in the slider, which then stands still. A mouse would mark its texts.
    '(mousedown)': '$event.preventDefault()',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Slider {
  readonly perView = input(1);
  readonly loop = input(false, { transform: booleanAttribute });
  readonly pager = input(false, { transform: booleanAttribute });
  /** Autoplay's delay in milliseconds; 0 for a slider that only the customer moves. */
  readonly interval = input(0);
  readonly playing = input(true);
  /** Further options for Swiper, which then runs for a single slide too. */
  readonly options = input<SwiperOptions>();

  /** The item in front; another index moves the slider there. */
  readonly index = model(0);

  protected readonly slide = contentChild.required<Slide<unknown>>(Slide);
  protected readonly items = computed(() => this.slide().appSlideOf());

  /** The positions at which the slider can stop. */
  private readonly stops = computed(() =>
    this.loop() ? this.items() : this.items().slice(Math.ceil(this.perView()) - 1),
  );

  /** The stops that the pager shows: of many, those around the one in front. */
  protected readonly bullets = computed(() => {
    const stops = [...this.stops().keys()];
    const first = Math.max(0, Math.min(this.index() - NEIGHBOURS, stops.length - MOST_BULLETS));
    return stops.slice(first, first + MOST_BULLETS);
  });

  private readonly frame = viewChild<ElementRef<HTMLElement>>('frame');
  private readonly swiper = signal<Swiper | undefined>(undefined);
  private readonly inView = signal(false);

  /**
   * Identifies the frame of a loop: the template creates a new frame when this list changes. Until Swiper runs, nothing
   * has reordered the slides, so a new list keeps the frame.
   */
  protected readonly firstList = linkedSignal<readonly unknown[], readonly unknown[]>({
    source: this.items,
    computation: (items, before) => (before && !untracked(this.swiper) ? before.value : items),
  });

  constructor() {
    // Without the margin, a slider in the next tab would touch the view and count as in it.
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const observer = new IntersectionObserver(
      (entries) => entries.forEach(({ isIntersecting }) => this.inView.set(isIntersecting)),
      { rootMargin: '-1px' },
    );
    observer.observe(host);
    inject(DestroyRef).onDestroy(() => observer.disconnect());

    const moving = computed(() => this.items().length > 1 || !!this.options());
    afterRenderEffect((onCleanup) => {
      const frame = this.frame()?.nativeElement;
      if (!frame || !moving()) return;
      const loop = this.loop();
      const options = this.options();
      // The list before this one may have been longer.
      if (loop) this.index.update((index) => Math.min(index, untracked(this.items).length - 1));
      const initialSlide = untracked(this.index);
      const disposal = new AbortController();
      void import('swiper').then(({ Swiper }) => {
        if (disposal.signal.aborted) return;
        const swiper = new Swiper(frame, {
          // Not 'auto', which would measure every slide again at each turn of a loop.
          slidesPerView: untracked(this.perView),
          // Otherwise every picture that loads makes Swiper snap back to its slide, even during a drag.
          lazyPreload: false,
          // Otherwise an iPhone neither scrolls nor taps where a finger has met a slide.
          touchStartPreventDefault: false,
          // Marks the slides in view.
          watchSlidesProgress: true,
          loop,
          initialSlide,
          ...options,
        });
        listenWithin(frame, swiper, disposal.signal);
        swiper.on('realIndexChange', () => this.index.set(swiper.realIndex));
        this.swiper.set(swiper);
        // Where the focus came before this code did.
        if (host.matches(':focus-within')) this.bringToFront(document.activeElement);
      });
      onCleanup(() => {
        disposal.abort();
        this.swiper()?.destroy();
        this.swiper.set(undefined);
      });
    });

    afterRenderEffect(() => {
      this.items();
      const perView = this.perView();
      const swiper = this.swiper();
      if (swiper) swiper.params.slidesPerView = perView;
      if (swiper?.touchEventsData.isTouched || swiper?.animating) {
        // A full update would snap back too.
        swiper.updateSlides();
        swiper.updateProgress();
      } else {
        swiper?.update();
      }
    });

    afterRenderEffect(() => {
      const index = this.index();
      const swiper = this.swiper();
      if (!swiper || index === swiper.realIndex) return;
      if (this.loop()) swiper.slideToLoop(index, TRANSITION_MS);
      else swiper.slideTo(index, TRANSITION_MS);
    });

    // Every move, the customer's too, restarts the autoplay timer.
    afterRenderEffect((onCleanup) => {
      this.index();
      const swiper = this.swiper();
      if (!swiper || !this.interval() || !this.playing() || !this.inView()) return;
      if (matchMedia('(prefers-reduced-motion: reduce)').matches) return;
      const timer = setInterval(() => {
        // A loop moves slides within the document. If the focus is in a moved slide, a screen reader jumps back there,
        // even while it reads another text.
        const isInUse = swiper.touchEventsData.isTouched || host.matches(':focus-within');
        if (!document.hidden && !isInUse) swiper.slideNext();
      }, this.interval());
      onCleanup(() => clearInterval(timer));
    });
  }

  /** The browser would scroll the page sideways to a slide that a keyboard or a screen reader has reached. */
  protected bringToFront(target: EventTarget | null): void {
    const part = target as HTMLElement;
    const slide = part.closest<HTMLElement>('.swiper-slide:not(.swiper-slide-fully-visible)');
    const swiper = this.swiper();
    // Not `slideToLoop`: it reorders the slides so that another one always follows, and neither the Tab key nor a
    // screen reader would get out of the slider.
    if (slide && part.matches(':focus-visible')) swiper?.slideTo(swiper.slides.indexOf(slide), 0);
  }

  /**
   * The slides of a loop have one height, so those far from the view can stay empty: there may be fifty. The first ones
   * show until Swiper has another in front.
   */
  protected isFilled(position: number): boolean {
    const isNear = (front: number) => {
      const distance = Math.abs(position - front);
      return Math.min(distance, this.items().length - distance) <= NEIGHBOURS;
    };
    return !this.loop() || isNear(this.index()) || isNear(0);
  }
}

/**
 * Moves Swiper's listeners for a drag from the document to the slider. On the document, they would make every scroll of
 * the page wait for JavaScript.
 */
function listenWithin(frame: HTMLElement, swiper: Swiper, signal: AbortSignal): void {
  document.removeEventListener('touchstart', swiper.onDocumentTouchStart);
  for (const type of ['touchmove', 'pointermove'] as const) {
    document.removeEventListener(type, swiper.onTouchMove);
    frame.addEventListener(type, swiper.onTouchMove, { signal });
  }
  // The browser sends the moves of a finger to the element where the touch began, even when the finger leaves the
  // slider. It does so for a mouse only after `setPointerCapture`.
  const hold = ({ pointerId, pointerType }: PointerEvent) => {
    if (pointerType === 'mouse' && swiper.touchEventsData.isTouched) frame.setPointerCapture(pointerId);
  };
  frame.addEventListener('pointerleave', hold, { signal });
}
