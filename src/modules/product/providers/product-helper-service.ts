import { inject, Injectable } from '@angular/core';
import type { ActionSheetButton } from '@ionic/angular';
import { TranslateService } from '@ngx-translate/core';
import { AppConfig } from '@/config/config';
import { NO_CONNECTION } from '@/config/messages';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { CartManagerService } from '@/modules/cart/providers/cart-manager-service';
import { Product } from '@/modules/catalogue/model/product';
import { Dialogs } from '@/platform/dialogs';
import { Navigation } from '@/platform/navigation/navigation';
import { Events } from '@/util/events';
import { ProductSimilarDataSet } from '@/modules/listings/providers/product-data-sets';
import { ProductPages } from '@/modules/listings/providers/product-pages';
import { ProductService } from '@/modules/catalogue/providers/product-service';

const SIMILAR = 'Productos similares';

/** What the options button of a product tile offers; the product's own screen offers some of it too. */
@Injectable({ providedIn: 'root' })
export class ProductHelperService {
  private readonly cart = inject(CartManagerService);
  private readonly dialogs = inject(Dialogs);
  private readonly events = inject(Events);
  private readonly navigation = inject(Navigation);
  private readonly pages = inject(ProductPages);
  private readonly products = inject(ProductService);
  private readonly texts = inject(TranslateService);
  private readonly viewUtils = inject(ViewUtils);

  async showProductMenu(product: Product, { withoutSimilar = false } = {}): Promise<void> {
    const buttons: ActionSheetButton[] = [
      { text: 'Guardar para luego', handler: () => void this.addItemToSavedList(product) },
    ];
    if (!withoutSimilar) buttons.push({ text: SIMILAR, handler: () => void this.openSimilar(product) });
    await this.dialogs.actionSheet({ buttons });
  }

  async addItemToSavedList(product: Product): Promise<void> {
    if (await this.viewUtils.requireSignIn('wishCreateAccount')) await this.saveForLater(product.productCode);
  }

  /** What is kept for later is no longer in the cart. */
  async saveForLater(productCode: string): Promise<void> {
    const saved = await this.products.addSavedProducts({ article: productCode }).catch(() => null);
    if (saved) {
      this.events.publish(AppConfig.event.ITEM_CHANGED_IN_SAVED_LIST);
      await this.cart.removeOrderDetail({ productCode });
    }
    void this.viewUtils.presentToast(saved ? this.texts.instant('messages.itemSaved') : NO_CONNECTION);
  }

  private async openSimilar(product: Product): Promise<void> {
    const dataSet = new ProductSimilarDataSet(this.pages, product.productCode);
    await this.navigation.push('ProductListingPage', { dataSet, title: SIMILAR }, { keepHomeTab: true });
  }
}
