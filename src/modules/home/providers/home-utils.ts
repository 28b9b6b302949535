import { inject, Injectable } from '@angular/core';
import { CarruselImage } from '@/modules/catalogue/model/carrusel-image';
import { CatalogueDataSet } from '@/modules/catalogue/providers/catalogue-data-set';
import { ProductPages } from '@/modules/catalogue/providers/product-pages';
import { SearchBannerDataSet, SearchFamilyDataSet } from '@/modules/search/providers/search-data-sets';
import { Navigation } from '@/platform/navigation/navigation';
import { StringUtils } from '@/util/string-utils';

/** Where the pictures of the home lead. */
@Injectable({ providedIn: 'root' })
export class HomeUtils {
  private readonly navigation = inject(Navigation);
  private readonly pages = inject(ProductPages);

  /** Opens what a banner or carousel picture points to. */
  async showCarruselImageDetail(picture: CarruselImage): Promise<void> {
    const { showProductCode } = picture;
    if (showProductCode?.trim()) {
      await this.navigation.push('ProductDetailPage', { productCode: showProductCode });
      return;
    }
    const dataSet = this.productsOf(picture);
    if (dataSet) await this.navigation.push('ProductListingPage', { dataSet, title: null });
  }

  private productsOf(picture: CarruselImage): CatalogueDataSet | null {
    if (picture.showBrand || picture.showList || picture.showProvider) {
      return new SearchBannerDataSet(this.pages, picture);
    }
    const codes = {
      categoryCode: picture.showCategoryId,
      familyCode: picture.showFamilyId,
      subfamilyCode: picture.showSubFamilyId,
    };
    return Object.values(codes).some(StringUtils.isNotEmpty)
      ? new SearchFamilyDataSet(this.pages, codes)
      : null;
  }
}
