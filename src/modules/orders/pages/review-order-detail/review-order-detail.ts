/*
 * Lists the lines of the order that the list screen has handed over, and leads from each line to
 * one of three screens: writing a review, reading the reviews, or the product itself. It sends no
 * request of its own through a service; the lines come from the shared ListedOrder, which may
 * still be loading them when this screen opens.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { Picture } from '@/components/picture/picture';
import { ListedOrder, ListedLine } from '@/modules/orders/model/listed-order';
import { productOf } from '@/modules/orders/model/purchase-order-detail';
import { OrderPlaceholder } from '@/modules/orders/pages/order-placeholder';
import { ProfileHeader } from '@/modules/profile/components/profile-header/profile-header';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';

/** The products of a delivered order, each to be rated. */
@Component({
  selector: 'page-review-order-detail',
  imports: [Icon, IonContent, ListState, OrderPlaceholder, Picture, ProfileHeader],
  templateUrl: './review-order-detail.html',
  styleUrl: './review-order-detail.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReviewOrderDetailPage {
  private readonly navigation = inject(Navigation);
  protected readonly sessionManager = inject(SessionManagerService);

  readonly order = input.required<ListedOrder>();

  constructor() {
    useScreen();
  }

  protected write(item: ListedLine): void {
    // The key has to be item, the name of the required input of ReviewOrderNotesPage.
    void this.navigation.push('ReviewOrderNotesPage', { item });
  }

  protected view(item: ListedLine): void {
    // Passes the order line itself as the product, unlike openProduct below.
    void this.navigation.push('ProductReviewsPage', { product: item });
  }

  protected openProduct(item: ListedLine): void {
    // The detail screen gets a product made from the line by productOf, just as it does from the
    // order's own detail page.
    void this.navigation.push('ProductDetailPage', { product: productOf(item) });
  }
}
