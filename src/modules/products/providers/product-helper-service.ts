import { inject, Injectable } from '@angular/core';
import type { ActionSheetButton } from '@ionic/angular';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { Product } from '@/modules/products/model/product';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Dialogs } from '@/platform/dialogs';
import { Navigation } from '@/platform/navigation/navigation';
import { ProductSimilarDataSet } from './product-data-sets';
import { ProductService } from './product-service';

const SIMILAR = 'Productos similares';
const FAILED = '¿Tienes conexión de internet?';

/** What the options button of a product tile offers. */
@Injectable({ providedIn: 'root' })
export class ProductHelperService {
  private readonly dialogs = inject(Dialogs);
  private readonly navigation = inject(Navigation);
  private readonly products = inject(ProductService);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly similar = inject(ProductSimilarDataSet);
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
    if (!this.sessionManager.isAuthenticated()) {
      const wanted = await this.viewUtils.showConfirm(this.texts.instant('messages.wishCreateAccount'));
      if (wanted) await this.viewUtils.goToRegistration();
      return;
    }
    const saved = await firstValueFrom(
      this.products.addSavedProducts({
        ...this.sessionManager.getSession().toModel(),
        article: product.productCode,
      }),
    ).catch(() => null);
    void this.viewUtils.presentToast(saved ? this.texts.instant('messages.itemSaved') : FAILED);
  }

  private async openSimilar(product: Product): Promise<void> {
    this.similar.clear();
    this.similar.setProduct(product);
    this.similar.setPreLoadMode(false);
    this.sessionManager.set(AppConfig.session.LOBBY_AUTOCHANGE_TO_DEFAULT_TAB_DISABLED, true);
    await this.navigation.push('ProductListingPage', { dataSet: this.similar, title: SIMILAR });
  }
}
