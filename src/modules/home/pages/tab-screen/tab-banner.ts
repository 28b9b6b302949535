import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { BannerPictures } from './banner-pictures';
import { Carousel } from './carousel';

/** The shop's banner, the same at the top of every tab. */
@Component({
  selector: 'app-tab-banner',
  imports: [Carousel],
  template: `<app-carousel [pictures]="pictures()" [interval]="interval()" [keepPlace]="keepPlace()" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TabBanner {
  readonly interval = input(5000);
  /** See `Carousel.keepPlace`. */
  readonly keepPlace = input(false);

  protected readonly pictures = inject(BannerPictures).pictures;
}
