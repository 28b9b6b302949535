import { inject, Injectable } from '@angular/core';
import { albums, bookmark, close, repeat, shareSocial } from 'ionicons/icons';
import { AppConfig } from '@/config/config';
import { CartLines } from '@/modules/cart/providers/cart-lines';
import { Product } from '@/modules/catalogue/model/product';
import { ProductSimilarDataSet } from '@/modules/catalogue/providers/product-data-sets';
import { ProductPages } from '@/modules/catalogue/providers/product-pages';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { MenuEntry, ViewUtils } from '@/modules/core/providers/view-utils';
import { SessionService } from '@/modules/session/providers/session-service';
import { Navigation } from '@/platform/navigation/navigation';
import { Events } from '@/util/events';
import { KeyedPressGuard } from '@/util/press-guard';
import { ProductSharing } from './product-sharing';

const SIMILAR = 'Productos similares';

/** What the options button of a product tile offers; the product's own screen offers some of it too. */
@Injectable({ providedIn: 'root' })
export class ProductHelperService {
  private readonly cartLines = inject(CartLines);
  private readonly events = inject(Events);
  private readonly navigation = inject(Navigation);
  private readonly pages = inject(ProductPages);
  private readonly products = inject(ProductService);
  private readonly session = inject(SessionService);
  private readonly sharing = inject(ProductSharing);
  private readonly viewUtils = inject(ViewUtils);
  private readonly presses = new KeyedPressGuard();

  showProductMenu(product: Product): Promise<void> {
    return this.viewUtils.showMenu(this.entries(product));
  }

  /** The menu of a product on the wish-lists screen, which says how it is moved and removed. */
  showWishlistProductMenu(
    product: Product,
    { move, remove }: Record<'move' | 'remove', MenuEntry['run']>,
  ): Promise<void> {
    return this.viewUtils.showMenu([
      { text: 'Mover a otra lista', icon: repeat, run: move },
      { text: 'Eliminar de la lista', icon: close, run: remove },
      ...this.entries(product),
    ]);
  }

  addItemToSavedList(product: Product): Promise<void> {
    return this.presses.run(product.key, async () => {
      if (await this.viewUtils.requireSignIn('wishCreateAccount')) await this.saveForLater(product);
    });
  }

  /** What is kept for later is no longer in the cart. The shop is told which search has found the product. */
  async saveForLater(product: Product): Promise<void> {
    const { productCode: article, searchPaginationId } = product;
    const isCurrent = this.session.watch();
    const saved = await this.products.addSavedProducts({ article, searchPaginationId }).catch(() => null);
    // By now the cart may be the next customer's.
    if (!isCurrent()) return;
    if (saved) {
      this.events.publish(AppConfig.event.ITEM_CHANGED_IN_SAVED_LIST);
      await this.cartLines.removeOrderDetail(product);
    }
    this.viewUtils.tell(saved ? 'messages.itemSaved' : 'messages.noAnswer');
  }

  private entries(product: Product): MenuEntry[] {
    return [
      { text: 'Guardar para luego', icon: bookmark, run: () => this.addItemToSavedList(product) },
      { text: 'Compartir', icon: shareSocial, run: () => this.sharing.share(product) },
      { text: SIMILAR, icon: albums, run: () => this.openSimilar(product) },
    ];
  }

  private async openSimilar(product: Product): Promise<void> {
    const dataSet = new ProductSimilarDataSet(this.pages, product.productCode);
    await this.navigation.push('ProductListingPage', { dataSet, title: SIMILAR }, { keepHomeTab: true });
  }
}
