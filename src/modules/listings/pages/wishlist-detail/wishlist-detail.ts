import { ChangeDetectionStrategy, Component, computed, inject, input, Signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { Picture } from '@/components/picture/picture';
import { Price } from '@/components/price/price';
import { unavailableNotice } from '@/modules/catalogue/model/availability';
import { Product } from '@/modules/catalogue/model/product';
import { FilledWishList, nameOf, WishList } from '@/modules/wish-lists/model/wish-list';
import { Hearts } from '@/modules/wish-lists/providers/hearts';
import { WishListHelperService } from '@/modules/wish-lists/providers/wish-list-helper-service';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';

/** All the products of one wish list. */
@Component({
  selector: 'page-wishlist-detail',
  imports: [Header, Icon, IonContent, ListState, Picture, Price],
  templateUrl: './wishlist-detail.html',
  styleUrl: './wishlist-detail.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WishlistDetailPage {
  private readonly hearts = inject(Hearts);
  private readonly helper = inject(WishListHelperService);
  private readonly navigation = inject(Navigation);

  /** All of the customer's lists: a product that is removed here leaves each of them. */
  readonly wishLists = input.required<readonly WishList[]>();
  /** A signal, because the list may still be read again after a change when it is opened. */
  readonly selectedWishList = input.required<Signal<FilledWishList>>();

  /** Without those that were removed since. A heart that is pressed again brings its product back. */
  protected readonly products = computed(() =>
    this.selectedWishList()().products?.filter((product) => this.hearts.has(product)),
  );
  protected readonly nameOf = nameOf;
  protected readonly unavailableNotice = unavailableNotice;

  constructor() {
    useScreen();
  }

  protected openProduct(product: Product): void {
    void this.navigation.push('ProductDetailPage', { product });
  }

  protected removeProduct(product: Product): void {
    void this.helper.removeProduct(product, this.wishLists());
  }
}
