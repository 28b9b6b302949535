import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { AppConfig } from '@/config/config';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { CarruselImage } from '@/modules/products/model/carrusel-image';
import { Product } from '@/modules/products/model/product';
import { SearchBannerDataSet, SearchFamilyDataSet } from '@/modules/products/providers/search-data-sets';
import { WishListHelperService } from '@/modules/products/providers/wish-list-helper-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Navigation } from '@/platform/navigation/navigation';
import { StringUtils } from '@/util/string-utils';

/** Where the pictures of the home lead, and what its hearts do. */
@Injectable({ providedIn: 'root' })
export class HomeUtils {
  private readonly bannerProducts = inject(SearchBannerDataSet);
  private readonly familyProducts = inject(SearchFamilyDataSet);
  private readonly navigation = inject(Navigation);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly texts = inject(TranslateService);
  private readonly viewUtils = inject(ViewUtils);
  private readonly wishLists = inject(WishListHelperService);

  /** Opens what a banner or carousel picture points to; the home keeps its tab meanwhile. */
  async showCarruselImageDetail(picture: CarruselImage): Promise<void> {
    const { showProductCode, showCategoryId, showFamilyId, showSubFamilyId } = picture;
    this.bannerProducts.setPreLoadMode(false);
    this.sessionManager.set(AppConfig.session.LOBBY_AUTOCHANGE_TO_DEFAULT_TAB_DISABLED, true);

    if (StringUtils.isNotEmpty(showProductCode)) {
      await this.navigation.push('ProductDetailPage', { productCode: showProductCode });
    } else if (this.chooseBanner(picture)) {
      this.bannerProducts.clear();
      await this.navigation.push('ProductListingPage', { dataSet: this.bannerProducts, title: null });
    } else if ([showCategoryId, showFamilyId, showSubFamilyId].some(StringUtils.isNotEmpty)) {
      this.familyProducts.clear();
      this.familyProducts.setFilterData(showCategoryId, showFamilyId, showSubFamilyId);
      await this.navigation.push('ProductListingPage', { dataSet: this.familyProducts, title: null });
    }
  }

  /** The heart of a product: a guest is asked to sign in first. */
  async handleWishList(product: Product): Promise<void> {
    if (this.sessionManager.isAuthenticated()) {
      await this.wishLists.performWishListAction(product);
    } else if (await this.viewUtils.showAuthDialog(this.texts.instant('messages.registerToWishList'))) {
      await this.viewUtils.goToRegistration();
    }
  }

  private chooseBanner(picture: CarruselImage): boolean {
    if (picture.showBrand) this.bannerProducts.setBannerBrand(picture);
    else if (picture.showList) this.bannerProducts.setBannerList(picture);
    else if (picture.showProvider) this.bannerProducts.setBannerProvider(picture);
    else return false;
    return true;
  }
}
