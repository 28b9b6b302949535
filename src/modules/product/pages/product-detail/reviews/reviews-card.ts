/*
 * Shows up to four reviews under a heading with their total, and nothing while there are none.
 * From the fifth on, a button opens the reviews page and hands it the whole list already loaded
 * here.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { TitledCard } from '@/components/titled-card/titled-card';
import { Review } from '@/modules/product/components/review/review';
import { Navigation } from '@/platform/navigation/navigation';
import { ProductRecord } from '../record/product-record';

/** The first reviews of the product, and the way to the others. */
@Component({
  selector: 'product-reviews-card',
  imports: [Review, TitledCard],
  template: `
    @if (reviews().length) {
      <app-titled-card [heading]="'RECOMENDACIONES (' + reviews().length + ')'">
        @for (review of reviews().slice(0, 4); track $index) {
          <app-review [review]="review" />
        }
        @if (reviews().length > 4) {
          <button class="button quiet" type="button" (click)="openAll()">Ver más</button>
        }
      </app-titled-card>
    }
  `,
  styles: '.button { width: 100% }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReviewsCard {
  private readonly navigation = inject(Navigation);

  readonly record = input.required<ProductRecord>();
  /** Emits before the other reviews cover the screen. */
  readonly opened = output();

  /**
   * Empty until the reviews have loaded. They belong to the opened product, so choosing one of its
   * variants does not change them.
   */
  protected readonly reviews = computed(() => this.record().variantSet.reviews.value() ?? []);

  /**
   * The code is that of the variant shown, while the reviews are shared by the whole set.
   */
  protected openAll(): void {
    this.opened.emit();
    void this.navigation.push('ProductReviewsPage', {
      product: { productCode: this.record().code },
      reviews: this.reviews(),
    });
  }
}
