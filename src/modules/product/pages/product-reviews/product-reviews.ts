import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { map, Observable, of } from 'rxjs';
import { Header } from '@/components/header/header';
import { ListState } from '@/components/list-state/list-state';
import { Product } from '@/modules/catalogue/model/product';
import { ProductRecommendation } from '@/modules/catalogue/model/product-recommendation';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { Review } from '@/modules/product/components/review/review';
import { withoutBlankReviews } from '@/modules/product/model/reviews';
import { useScreen } from '@/platform/navigation/use-screen';

/** Everything that customers say about a product. */
@Component({
  selector: 'page-product-reviews',
  imports: [Header, IonContent, ListState, Review],
  templateUrl: './product-reviews.html',
  styleUrl: './product-reviews.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductReviewsPage {
  private readonly products = inject(ProductService);
  private readonly screen = useScreen();

  readonly product = input.required<Pick<Product, 'productCode'>>();
  /** What the opener has loaded already. */
  readonly reviews = input<ProductRecommendation[]>();

  protected readonly list = rxResource({
    params: () =>
      this.screen.visits() ? { loaded: this.reviews(), article: this.product().productCode } : undefined,
    stream: ({ params: { loaded, article } }) => (loaded?.length ? of(loaded) : this.fetchReviews(article)),
  });

  private fetchReviews(article: string): Observable<ProductRecommendation[]> {
    // This request carries the session's token but no user id.
    return this.products.getProductRecommendations({ article, userId: null }).pipe(map(withoutBlankReviews));
  }
}
