import {
  ChangeDetectionStrategy,
  Component,
  computed,
  input,
  linkedSignal,
  Signal,
  signal,
} from '@angular/core';
import type { Swiper } from 'swiper';
import { Zoom } from 'swiper/modules';
import type { SwiperOptions } from 'swiper/types';
import { Icon } from '@/components/icon/icon';
import { Picture } from '@/components/picture/picture';
import { Slide } from '@/components/slider/slide';
import { Slider } from '@/components/slider/slider';
import { MediaItem } from '@/modules/product/model/gallery';
import { Overlay } from '@/platform/navigation/overlay';

/** The pictures of a product on the whole screen, to look at closely. */
@Component({
  selector: 'page-product-viewer',
  imports: [Icon, Picture, Slide, Slider],
  templateUrl: './product-viewer.html',
  styleUrl: './product-viewer.scss',
  host: { class: 'under-clock' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductViewerPage {
  protected readonly overlay = new Overlay();

  readonly selectedImage = input.required<MediaItem>();
  /** A signal, because a tap may come before the shop has named the other pictures. */
  readonly collection = input.required<Signal<readonly MediaItem[]>>();

  protected readonly pictures = computed(() => this.collection()());
  protected readonly index = linkedSignal(() => Math.max(0, this.pictures().indexOf(this.selectedImage())));

  protected readonly swiper = signal<Swiper | undefined>(undefined);
  protected readonly zoomed = signal(false);
  protected readonly zooming: SwiperOptions = {
    modules: [Zoom],
    zoom: { maxRatio: 3 },
    on: {
      afterInit: (swiper) => this.swiper.set(swiper),
      zoomChange: (_swiper, scale) => this.zoomed.set(scale > 1),
      // A magnified picture would keep the place that it had before the phone was turned.
      resize: ({ zoom }) => zoom.out(),
    },
  };
}
