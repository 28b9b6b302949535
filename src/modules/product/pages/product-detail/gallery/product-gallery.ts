import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
} from '@angular/core';
import { Picture } from '@/components/picture/picture';
import { Slide } from '@/components/slider/slide';
import { Slider } from '@/components/slider/slider';
import { AppConfig } from '@/config/config';
import { unavailableNotice } from '@/modules/catalogue/model/availability';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { MediaItem } from '@/modules/product/model/gallery';
import { ScreenOrientation } from '@/platform/display/screen-orientation';
import { Navigation } from '@/platform/navigation/navigation';
import { textOf } from '@/util/texts';
import { ProductRecord } from '../record/product-record';

/** The product's pictures, to swipe through; a tap shows them on the whole screen. */
@Component({
  selector: 'product-gallery',
  imports: [Picture, Slide, Slider],
  templateUrl: './product-gallery.html',
  styleUrl: './product-gallery.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductGallery {
  private readonly navigation = inject(Navigation);
  private readonly viewUtils = inject(ViewUtils);
  private readonly orientation = inject(ScreenOrientation);

  readonly record = input.required<ProductRecord>();

  /** Without pictures, the one of the list from which the product was opened. */
  protected readonly pictures = computed<MediaItem[]>(() => {
    const pictures = this.record().gallery.value()?.pictures ?? [];
    return pictures.length ? pictures : [{ type: 'image', url: this.record().product().image ?? '' }];
  });

  protected readonly perView = computed(() => (this.orientation.isLandscape() ? 2 : 1));
  /** Turning the phone leads back to the first picture. */
  protected readonly index = linkedSignal({ source: this.perView, computation: () => 0 });

  protected readonly seen = signal(false);
  protected readonly fallback = AppConfig.app.imageLoaderFallbackUrl;

  protected readonly unavailable = computed(() => unavailableNotice(this.record().product()));

  protected open(selectedImage: MediaItem): void {
    if (this.seen()) {
      void this.navigation.openModal(
        'ProductViewerPage',
        { selectedImage, collection: this.pictures },
        { htmlAttributes: { 'aria-label': 'Imágenes del producto' } },
      );
    } else {
      void this.viewUtils.presentToast(textOf('messages.downloadingImgs'), 1000);
    }
  }
}
