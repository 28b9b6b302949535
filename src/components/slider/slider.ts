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
  model,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import type { Swiper } from 'swiper';
import type { SwiperOptions } from 'swiper/types';
import { Slide } from './slide';

const TURN_MS = 700;

/**
 * Slides side by side: `<app-slider><img *appSlide="let image of images()" ... /></app-slider>`.
 *
 * They stand in their places before the code that moves them has arrived. With one item there is nothing to
 * move. It turns by itself only while it can be seen.
 */
@Component({
  selector: 'app-slider',
  imports: [NgTemplateOutlet],
  templateUrl: './slider.html',
  styleUrl: './slider.scss',
  host: { '[style.--per-view]': 'perView()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Slider {
  readonly perView = input(1);
  readonly loop = input(false, { transform: booleanAttribute });
  readonly pager = input(false, { transform: booleanAttribute });
  /** Milliseconds between turns; 0 for a slider that only the customer moves. */
  readonly interval = input(0);
  readonly playing = input(true);
  /** What else Swiper is to do with the slides; it then moves a single one too. */
  readonly options = input<SwiperOptions>();

  /** The item in front; another index moves the slider there. */
  readonly index = model(0);

  protected readonly slide = contentChild.required(Slide);
  protected readonly items = computed(() => this.slide().appSlideOf());

  /** The places where the slider can stand. */
  protected readonly stops = computed(() =>
    this.loop() ? this.items() : this.items().slice(Math.ceil(this.perView()) - 1),
  );

  private readonly frame = viewChild<ElementRef<HTMLElement>>('frame');
  private readonly swiper = signal<Swiper | undefined>(undefined);
  private readonly seen = signal(false);

  constructor() {
    const observer = new IntersectionObserver(([entry]) => this.seen.set(entry.isIntersecting));
    observer.observe(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
    inject(DestroyRef).onDestroy(() => observer.disconnect());

    const moving = computed(() => this.items().length > 1 || !!this.options());
    afterRenderEffect((onCleanup) => {
      const frame = this.frame()?.nativeElement;
      if (!frame || !moving()) return;
      const loop = this.loop();
      const options = this.options();
      const initialSlide = untracked(this.index);
      let gone = false;
      import('swiper').then(({ Swiper }) => {
        if (gone) return;
        const swiper = new Swiper(frame, { slidesPerView: 'auto', loop, initialSlide, ...options });
        swiper.on('realIndexChange', () => this.index.set(swiper.realIndex));
        this.swiper.set(swiper);
      });
      onCleanup(() => {
        gone = true;
        this.swiper()?.destroy();
        this.swiper.set(undefined);
      });
    });

    afterRenderEffect(() => {
      this.items();
      this.perView();
      this.swiper()?.update();
    });

    afterRenderEffect(() => {
      const index = this.index();
      const swiper = this.swiper();
      if (!swiper || index === swiper.realIndex) return;
      if (this.loop()) swiper.slideToLoop(index, TURN_MS);
      else swiper.slideTo(index, TURN_MS);
    });

    // Every move, the customer's too, gives the next slide its whole time.
    afterRenderEffect((onCleanup) => {
      this.index();
      const swiper = this.swiper();
      if (!swiper || !this.interval() || !this.playing() || !this.seen()) return;
      const timer = setInterval(() => {
        if (!document.hidden && !swiper.touchEventsData.isTouched) this.next();
      }, this.interval());
      onCleanup(() => clearInterval(timer));
    });
  }

  next(): void {
    this.swiper()?.slideNext(TURN_MS);
  }
}
