import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { AppConfig } from '@/config/config';
import { CarruselImage } from '@/modules/catalogue/model/carrusel-image';
import { Product } from '@/modules/catalogue/model/product';
import { HomeSectionService } from '@/modules/catalogue/providers/home-section-service';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { SectionService } from '@/modules/catalogue/providers/section-service';

const { defaultPageSize } = AppConfig.app;

export interface Page {
  pageId: number;
  /** 50 unless given. */
  pageRows?: number;
}

export interface FamilyCodes {
  categoryCode?: string | null;
  familyCode?: string | null;
  subfamilyCode?: string | null;
}

export interface SearchPage extends Page {
  criterion?: string;
  sortBy?: string;
  searchPaginationId: string | null;
}

type Products = Observable<Product[]>;

/** How one page of each list of products is requested. */
@Injectable({ providedIn: 'root' })
export class ProductPages {
  private readonly homeSections = inject(HomeSectionService);
  private readonly products = inject(ProductService);
  private readonly sections = inject(SectionService);

  suggested(page: Page): Products {
    return this.products.getSuggestedProducts(this.sized(page));
  }

  interests(page: Page): Products {
    return this.products.getMySuggestedProducts(this.sized(page));
  }

  favourites(page: Page): Products {
    return this.products.getFavoritedProducts(this.sized(page));
  }

  history(page: Page): Products {
    return this.products.getRecentViewedProducts(this.sized(page));
  }

  promotions(type: string, { pageId, pageRows = defaultPageSize }: Page): Products {
    return this.products.getPromoProducts(type, pageId, pageRows);
  }

  sectionPromotions(sectionId: number, type: string, { pageId, pageRows = defaultPageSize }: Page): Products {
    return this.sections.getProductsBySectionTypeResume(sectionId, type, pageId, pageRows);
  }

  family(request: Page & FamilyCodes): Products {
    const { pageId: page, pageRows: records, ...codes } = this.sized(request);
    return this.products.searchByCategoryAndFamily({ ...codes, page, records });
  }

  section(request: Page & { sectionId?: number }): Products {
    const { pageId: page, pageRows: records, ...section } = this.sized(request);
    return this.homeSections.getSectionsProducts({ ...section, page, records });
  }

  season(page: Page & { seasonId?: string }): Products {
    return this.products.getSeasonProducts(this.sized(page));
  }

  similar(page: Partial<Page> & { article?: string }): Products {
    return this.products.getSimilarProducts({ ...this.sized(page), userId: null });
  }

  /** The shop decides how long these pages are. */
  banner(banner: CarruselImage, pageId: number): Products {
    const page = { pageId };
    if (banner.showBrand) return this.products.getBannerProductBrandList(page, banner);
    if (banner.showList) return this.products.getBannerProductList(page, banner);
    return this.products.getBannerProductProviderList(page, banner);
  }

  search(page: SearchPage): Products {
    return this.products.search(this.sized(page));
  }

  searchSimilar(page: SearchPage): Products {
    return this.products.searchSimilar(this.sized(page));
  }

  searchFiltered(page: SearchPage & { filterAttr: string }): Products {
    return this.products.searchFiltered(this.sized(page));
  }

  private sized<P extends Partial<Page>>(page: P) {
    return { ...page, pageRows: page.pageRows ?? defaultPageSize };
  }
}
