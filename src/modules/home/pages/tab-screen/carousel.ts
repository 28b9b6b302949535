import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Picture } from '@/components/picture/picture';
import { Slide } from '@/components/slider/slide';
import { Slider } from '@/components/slider/slider';
import { HomeUtils } from '@/modules/home/providers/home-utils';
import { TileActions } from '@/modules/product/providers/tile-actions';
import { CarruselImage } from '@/modules/catalogue/model/carrusel-image';

/** Pictures side by side that lead to a product or a list. */
@Component({
  selector: 'app-carousel',
  imports: [Picture, Slide, Slider],
  template: `
    @if (slides(); as slides) {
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
          aria-label="Ver promoción"
          (click)="open(picture)"
        >
          <img class="banner" [appPicture]="picture.image" alt="" />
        </button>
      </app-slider>
    } @else {
      <div class="banner to-come"></div>
    }
  `,
  styleUrl: './carousel.scss',
  host: { '[hidden]': 'pictures()?.length === 0' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Carousel {
  private readonly homeUtils = inject(HomeUtils);
  protected readonly actions = inject(TileActions);

  /** Their place is kept while they are still to come. */
  readonly pictures = input.required<readonly CarruselImage[] | undefined>();
  readonly perView = input(1);
  readonly pager = input(false, { transform: booleanAttribute });
  /** Milliseconds between turns. One that turns by itself goes round. */
  readonly interval = input(0);

  /** Lists that go round come with every picture four times, which only two pictures need. */
  protected readonly slides = computed(() => {
    const pictures = this.pictures();
    const different = [...new Set(pictures)];
    return pictures && different.length !== 2 ? different : pictures;
  });

  protected open(picture: CarruselImage): void {
    void this.actions.presses.run(() => this.homeUtils.showCarruselImageDetail(picture));
  }
}
