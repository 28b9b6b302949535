import { inject, Injectable } from '@angular/core';
import { CarruselImage } from '@/modules/catalogue/model/carrusel-image';
import { SearchBannerDataSet, SearchFamilyDataSet } from '@/modules/search/providers/search-data-sets';
import { Navigation } from '@/platform/navigation/navigation';
import { StringUtils } from '@/util/string-utils';

const KEEP_TAB = { keepHomeTab: true };

/** Where the pictures of the home lead. */
@Injectable({ providedIn: 'root' })
export class HomeUtils {
  private readonly bannerProducts = inject(SearchBannerDataSet);
  private readonly familyProducts = inject(SearchFamilyDataSet);
  private readonly navigation = inject(Navigation);

  /** Opens what a banner or carousel picture points to; the home keeps its tab meanwhile. */
  async showCarruselImageDetail(picture: CarruselImage): Promise<void> {
    const { showProductCode, showCategoryId, showFamilyId, showSubFamilyId } = picture;
    this.bannerProducts.setPreLoadMode(false);

    if (showProductCode?.trim()) {
      await this.navigation.push('ProductDetailPage', { productCode: showProductCode }, KEEP_TAB);
    } else if (this.chooseBanner(picture)) {
      this.bannerProducts.clear();
      await this.navigation.push(
        'ProductListingPage',
        { dataSet: this.bannerProducts, title: null },
        KEEP_TAB,
      );
    } else if ([showCategoryId, showFamilyId, showSubFamilyId].some(StringUtils.isNotEmpty)) {
      this.familyProducts.clear();
      this.familyProducts.setFilterData(showCategoryId, showFamilyId, showSubFamilyId);
      await this.navigation.push(
        'ProductListingPage',
        { dataSet: this.familyProducts, title: null },
        KEEP_TAB,
      );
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
