import { inject, Injectable } from '@angular/core';
import { AppConfig } from '@/config/config';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { SectionService } from '@/modules/catalogue/providers/section-service';
import { AisleSource, ListingTab, sectionValue } from '@/modules/listings/model/aisle';
import { Analytics } from '@/platform/analytics/analytics';
import { Navigation } from '@/platform/navigation/navigation';
import { codeKey } from '@/util/wire';
import { GroupedOffersDataSet } from './grouped-offers-data-set';
import { HomeCategoryTemplateService } from './home-category-template-service';
import { HomeMiSuperService } from './home-mi-super-service';
import { HomeOffersService } from './home-offers-service';

const pageRows = AppConfig.app.defaultPageSize;

interface Named {
  /** The code of the aisle, the category or the group. */
  code: string | number;
  title: string;
}

interface Tabbed extends Named {
  tabs: readonly ListingTab[];
  /** The colour of the home's tab. */
  color?: string;
}

type TabbedAisle =
  | (Tabbed & { kind: 'supermarket' | 'category' | 'templateCategory' })
  | (Tabbed & { kind: 'templatePromotion'; /** The home's section. */ sectionId: number });

/** What a tile of the home opens. An aisle of the plain promotions has no sections. */
export type HomeAisle = TabbedAisle | (Named & { kind: 'promotion' });

/** The lobby under which the view of an aisle is reported. */
const lobbies: Record<TabbedAisle['kind'], string> = {
  supermarket: 'RE ZIVOR',
  category: 'CATEGORIAS',
  templateCategory: 'CATEGORIAS',
  templatePromotion: 'PLANTILLA PROMOS',
};

/** Opens the aisles of the home's tabs, and knows for each kind how the shop is asked for its products. */
@Injectable({ providedIn: 'root' })
export class Aisles {
  private readonly analytics = inject(Analytics);
  private readonly groups = inject(HomeCategoryTemplateService);
  private readonly navigation = inject(Navigation);
  private readonly offers = inject(HomeOffersService);
  private readonly products = inject(ProductService);
  private readonly sections = inject(SectionService);
  private readonly supermarket = inject(HomeMiSuperService);

  /** Resolves once the listing covers the home. Reports the view to analytics if the aisle has sections. */
  async open(aisle: HomeAisle): Promise<void> {
    const { code, title } = aisle;
    if (aisle.kind === 'promotion') {
      const dataSet = new GroupedOffersDataSet(this.offers, String(code));
      await this.navigation.push('ProductListingPage', { dataSet, title, showQuickAccessButton: true });
      return;
    }
    const { kind, tabs, color: navbarColor } = aisle;
    setTimeout(
      () => this.analytics.reportView({ name: `Lobby de ${lobbies[kind]} - Pasillo ${title}` }),
      1000,
    );
    const source: AisleSource = { group: codeKey(String(code)), retrievePage: this.pagesOf(aisle) };
    await this.navigation.push('ProductTabbedVornOnDemandListingPage', { source, title, tabs, navbarColor });
  }

  private pagesOf(aisle: TabbedAisle): AisleSource['retrievePage'] {
    const code = String(aisle.code);
    switch (aisle.kind) {
      case 'supermarket':
        return (sections, pageId) => this.supermarket.getMiSuperProductSection(code, sections, pageId);
      case 'category':
        return (sections, page) =>
          this.products.searchByFamilyVorn({
            categoryCode: code,
            familyCode: sectionValue(sections),
            page,
            records: pageRows,
          });
      case 'templateCategory':
        return (sections, pageId) =>
          this.groups.getProductsByPage(parseInt(code, 10), sectionValue(sections), pageId, pageRows);
      case 'templatePromotion':
        return (sections, pageId) =>
          this.sections.getProductsByHallwaySection(
            aisle.sectionId,
            code,
            sectionValue(sections),
            pageId,
            pageRows,
          );
    }
  }
}
