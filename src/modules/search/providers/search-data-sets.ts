import { Observable } from 'rxjs';
import { CarruselImage } from '@/modules/catalogue/model/carrusel-image';
import { Product } from '@/modules/catalogue/model/product';
import { CatalogueDataSet } from '@/modules/catalogue/providers/catalogue-data-set';
import { FamilyCodes, ProductPages } from '@/modules/catalogue/providers/product-pages';

/** The products of a category, family and subfamily, any of which may stay open. */
export class SearchFamilyDataSet extends CatalogueDataSet {
  constructor(
    pages: ProductPages,
    private readonly codes: FamilyCodes,
  ) {
    super(pages);
  }

  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.pages.family({ ...this.codes, pageId });
  }
}

/** The products behind a banner that leads to a brand, a list of the shop or a provider. */
export class SearchBannerDataSet extends CatalogueDataSet {
  constructor(
    pages: ProductPages,
    private readonly banner: CarruselImage,
  ) {
    super(pages);
  }

  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.pages.banner(this.banner, pageId);
  }
}
