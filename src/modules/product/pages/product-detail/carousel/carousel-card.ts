import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { Skeleton } from '@/components/skeleton/skeleton';
import { Slide } from '@/components/slider/slide';
import { Slider } from '@/components/slider/slider';
import { TitledCard } from '@/components/titled-card/titled-card';
import { Product } from '@/modules/catalogue/model/product';
import { ProductTile } from '@/modules/product/components/product-tile/product-tile';
import { ProductActions } from '../product-actions';
import { ProductCarousel } from '../record/product-carousel';

/** Products that lead on from the one shown. */
@Component({
  selector: 'product-carousel-card',
  imports: [ProductTile, Skeleton, Slide, Slider, TitledCard],
  templateUrl: './carousel-card.html',
  styleUrl: './carousel-card.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CarouselCard {
  protected readonly actions = inject(ProductActions);

  readonly heading = input.required<string>();
  readonly carousel = input.required<ProductCarousel>();
  /** The product shown, to which a guest comes back after signing in. */
  readonly shownCode = input.required<string>();
  readonly opened = output<Product>();

  protected readonly products = computed(() => this.carousel().products.value());
  protected readonly loading = computed(() => this.carousel().products.state() !== 'failed');

  protected open(product: Product, place: number): void {
    this.carousel().place.set(place);
    this.opened.emit(product);
  }
}
