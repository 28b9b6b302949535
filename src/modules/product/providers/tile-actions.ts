import { computed, inject, Injectable, Injector } from '@angular/core';
import { Subject } from 'rxjs';
import { Product } from '@/modules/catalogue/model/product';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { WishListHelperService } from '@/modules/wish-lists/providers/wish-list-helper-service';
import { Navigation } from '@/platform/navigation/navigation';
import { PressGuard } from '@/util/press-guard';

/** What a tap on a product tile does. */
@Injectable({ providedIn: 'root' })
export class TileActions {
  private readonly injector = inject(Injector);
  private readonly navigation = inject(Navigation);
  private readonly viewUtils = inject(ViewUtils);
  private readonly wishLists = inject(WishListHelperService);

  /** One screen, menu or prompt opens at a time. A heart's requests do not hold this guard. */
  readonly presses = new PressGuard();
  /** The home's carousels pause meanwhile. */
  readonly isBusy = computed(() => this.presses.isBusy() || this.wishLists.isBusy());

  /** Emits as a product is about to open. */
  readonly productOpened = new Subject<Product>();

  openProduct(product: Product): void {
    void this.presses.run(() => {
      this.productOpened.next(product);
      return this.navigation.push('ProductDetailPage', { product }, { keepHomeTab: true });
    });
  }

  changeHeart(product: Product): void {
    void this.presses.run(async () => {
      if (await this.viewUtils.requireSignIn('registerToWishList'))
        void this.wishLists.performWishListAction(product);
    });
  }

  openMenu(product: Product): void {
    void this.presses.run(async () => {
      // The home shows tiles, and its start need not wait for the code of sharing.
      const code = await import('./product-helper-service').catch(() => null);
      if (code) await this.injector.get(code.ProductHelperService).showProductMenu(product);
      else this.viewUtils.tell('messages.noAnswer');
    });
  }
}
