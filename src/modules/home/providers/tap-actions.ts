import { inject, Injectable } from '@angular/core';
import { AppConfig } from '@/config/config';
import { CarruselImage } from '@/modules/products/model/carrusel-image';
import { Product } from '@/modules/products/model/product';
import { ProductHelperService } from '@/modules/products/providers/product-helper-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Navigation, Params } from '@/platform/navigation/navigation';
import { PressGuard } from '@/util/press-guard';
import { HomeUtils } from './home-utils';

const KEEPS_TAB = AppConfig.session.LOBBY_AUTOCHANGE_TO_DEFAULT_TAB_DISABLED;

/** What a tap on a product or a picture opens. One thing at a time; the home's carousels rest meanwhile. */
@Injectable({ providedIn: 'root' })
export class TapActions {
  private readonly homeUtils = inject(HomeUtils);
  private readonly navigation = inject(Navigation);
  private readonly productHelper = inject(ProductHelperService);
  private readonly sessionManager = inject(SessionManagerService);

  private readonly presses = new PressGuard();
  readonly isBusy = this.presses.isBusy.asReadonly();

  openProduct(product: Product): void {
    this.open('ProductDetailPage', { product });
  }

  /** The home returns to the same tab, unless it is told to go back to its first one. */
  open(screen: string, params: Params = {}, keepsTab = true): void {
    void this.presses.run(() => {
      this.sessionManager.set(KEEPS_TAB, keepsTab);
      return this.navigation.push(screen, params);
    });
  }

  openPicture(picture: CarruselImage): void {
    void this.presses.run(() => this.homeUtils.showCarruselImageDetail(picture));
  }

  changeHeart(product: Product): void {
    void this.presses.run(() => this.homeUtils.handleWishList(product));
  }

  openMenu(product: Product): void {
    void this.presses.run(() => this.productHelper.showProductMenu(product));
  }
}
