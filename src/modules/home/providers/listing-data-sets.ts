import { Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { CatalogueDataSet } from '@/modules/catalogue/providers/catalogue-data-set';
import { ProductPages } from '@/modules/catalogue/providers/product-pages';

const { promoFeaturedOffersCode, promoRegularOffersCode } = AppConfig.app;

export class HomeFeaturedOffersDataSet extends CatalogueDataSet {
  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.pages.promotions(promoFeaturedOffersCode, { pageId });
  }
}

export class HomeRegularOffersDataSet extends CatalogueDataSet {
  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.pages.promotions(promoRegularOffersCode, { pageId });
  }
}

/** What the shop lists within one section of the home. */
abstract class SectionDataSet extends CatalogueDataSet {
  constructor(
    pages: ProductPages,
    protected readonly sectionId: number,
  ) {
    super(pages);
  }
}

export class HomeSectionDataSet extends SectionDataSet {
  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.pages.section({ sectionId: this.sectionId, pageId });
  }
}

export class HomePromosTemplateFeaturedOffersDataSet extends SectionDataSet {
  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.pages.sectionPromotions(this.sectionId, promoFeaturedOffersCode, { pageId, pageRows: 2 });
  }
}

export class HomePromosTemplateRegularOffersDataSet extends SectionDataSet {
  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.pages.sectionPromotions(this.sectionId, promoRegularOffersCode, { pageId });
  }
}
