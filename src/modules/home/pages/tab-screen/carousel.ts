import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  ElementRef,
  inject,
  input,
  signal,
} from '@angular/core';
import { Picture } from '@/components/picture/picture';
import { Slide } from '@/components/slider/slide';
import { Slider } from '@/components/slider/slider';
import { CarruselImage } from '@/modules/catalogue/model/carrusel-image';
import { HomeUtils } from '@/modules/home/providers/home-utils';
import { TileActions } from '@/modules/product/providers/tile-actions';

/** Pictures side by side that lead to a product or a list. */
@Component({
  selector: 'app-carousel',
  imports: [Picture, Slide, Slider],
  template: `
    @if (isEmpty()) {
      @if (!isCollapsed()) {
        <div class="banner stand-in">
          <img src="assets/images/general/logo-horizontal.png" alt="" width="208" height="60" />
        </div>
      }
    } @else if (slides(); as slides) {
      <app-slider
        [loop]="interval() > 0"
        [pager]="pager()"
        [perView]="perView()"
        [interval]="interval()"
        [playing]="!actions.isBusy()"
      >
        <button
          *appSlide="let picture of slides"
          type="button"
          [attr.aria-label]="nameOf(picture)"
          (click)="open(picture)"
        >
          <img class="banner" [appPicture]="picture.image" alt="" />
        </button>
      </app-slider>
    } @else {
      <div class="banner skeleton"></div>
    }
  `,
  styleUrl: './carousel.scss',
  host: { '[hidden]': 'isCollapsed()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Carousel {
  private readonly homeUtils = inject(HomeUtils);
  protected readonly actions = inject(TileActions);

  /** Undefined while they load, which shows a placeholder. */
  readonly pictures = input.required<readonly CarruselImage[] | undefined>();
  readonly perView = input(1);
  readonly pager = input(false, { transform: booleanAttribute });
  /** Milliseconds between turns. One that turns by itself goes round. */
  readonly interval = input(0);
  /** Set while there is something to tap below: a carousel that turns out empty must not pull it up. */
  readonly keepPlace = input(false);

  protected readonly isEmpty = computed(() => this.pictures()?.length === 0);
  protected readonly isCollapsed = signal(false);

  /** Two slides are too few for the slider to go round, so they are repeated. */
  protected readonly slides = computed(() => {
    const pictures = this.pictures();
    return pictures?.length === 2 && this.interval() > 0
      ? Array.from({ length: 4 }, () => pictures).flat()
      : pictures;
  });

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const isBelowView = () => element.getBoundingClientRect().top >= window.innerHeight;
    let hasPlace = false;
    effect(() => {
      hasPlace = !this.isEmpty() || (hasPlace && this.keepPlace() && !isBelowView());
      this.isCollapsed.set(!hasPlace);
    });
  }

  /**
   * Returns the picture's label for screen readers. Some descriptions are only file names. A description without a
   * space counts as such, and a general label replaces it.
   */
  protected nameOf({ description }: CarruselImage): string {
    return description && /\S\s+\S/.test(description) ? description : 'Ver promoción';
  }

  protected open(picture: CarruselImage): void {
    void this.actions.presses.run(() => this.homeUtils.showCarruselImageDetail(picture));
  }
}
