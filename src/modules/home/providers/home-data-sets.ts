import { inject, Injectable } from '@angular/core';
import { catchError, Observable, of, switchMap, tap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { DataSet } from '@/modules/datasets/data-set';
import { CarruselImage } from '@/modules/catalogue/model/carrusel-image';
import { Product, ProductRequest } from '@/modules/catalogue/model/product';
import { Storefront } from '@/modules/catalogue/providers/products/storefront';
import { SectionService } from '@/modules/catalogue/providers/section-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Events } from '@/util/events';
import { HomeSectionService } from '@/modules/catalogue/providers/home-section-service';

const {
  defaultPage,
  defaultPageSize: pageRows,
  promoFeaturedOffersCode,
  promoRegularOffersCode,
} = AppConfig.app;

const orNone = catchError<CarruselImage[], Observable<CarruselImage[]>>(() => of([]));

/** The products of the customer's interests, then those that the shop suggests to everyone, guests included. */
@Injectable({ providedIn: 'root' })
export class HomeSuggestedDataSet extends DataSet {
  private readonly products = inject(Storefront);
  private readonly sessionManager = inject(SessionManagerService);
  private switchToGeneralSuggestion = false;
  /** The next page of the general suggestions, which begin wherever the interests end. */
  private localFetchPageId = defaultPage;

  constructor() {
    super();
    inject(Events)
      .on(AppConfig.event.AUTH_SESSSION_STARTED)
      .subscribe(() => this.reset());
  }

  // The pictures among the products; a carousel that cannot be had is one without pictures.

  fetchMainCarrusel(): Observable<CarruselImage[]> {
    return this.products.getMainImageCarrusel().pipe(orNone);
  }

  fetchFeaturedCarrusel(): Observable<CarruselImage[]> {
    return this.products.getFeaturedImageCarrusel().pipe(orNone);
  }

  fetchNewProductsCarrusel(): Observable<CarruselImage[]> {
    return this.products.getNewProductsImageCarrusel().pipe(orNone);
  }

  protected retrievePage(pageId: number): Observable<Product[]> {
    const page = { pageId, pageRows };
    if (!this.sessionManager.isAuthenticated()) return this.products.getSuggestedProducts(page);
    if (this.switchToGeneralSuggestion) return this.generalSuggestions(page);
    return this.products.getMySuggestedProducts(page).pipe(
      switchMap((products) => {
        if (products.length > 0) return of(products);
        this.switchToGeneralSuggestion = true;
        return this.generalSuggestions(page);
      }),
    );
  }

  protected override onReset(): void {
    this.switchToGeneralSuggestion = false;
    this.localFetchPageId = defaultPage;
  }

  protected override onSnapshot(): () => void {
    const { switchToGeneralSuggestion, localFetchPageId } = this;
    return () => Object.assign(this, { switchToGeneralSuggestion, localFetchPageId });
  }

  private generalSuggestions(page: Partial<ProductRequest>): Observable<Product[]> {
    return this.products
      .getSuggestedProducts({ ...page, pageId: this.localFetchPageId })
      .pipe(tap(({ length }) => length && this.localFetchPageId++));
  }
}

/** The customer's favourites. */
@Injectable({ providedIn: 'root' })
export class HomeFavsDataSet extends DataSet {
  private readonly products = inject(Storefront);

  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.products.getFavoritedProducts({
      pageId,
      pageRows,
    });
  }
}

/** What the shop lists within one section of the home. */
abstract class SectionDataSet extends DataSet {
  protected sectionId = 0;

  setSectionId(sectionId: number): void {
    this.sectionId = sectionId;
  }

  protected override onSnapshot(): () => void {
    const { sectionId } = this;
    return () => Object.assign(this, { sectionId });
  }
}

/** The products of a section. */
@Injectable({ providedIn: 'root' })
export class HomeSectionDataSet extends SectionDataSet {
  private readonly sections = inject(HomeSectionService);

  protected retrievePage(page: number): Observable<Product[]> {
    return this.sections.getSectionsProducts({
      sectionId: this.sectionId,
      page,
      records: pageRows,
    });
  }
}

/** The shop's promotions of one kind. */
abstract class PromotionsDataSet extends DataSet {
  protected abstract readonly promoType: string;
  private readonly products = inject(Storefront);

  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.products.getPromoProducts(this.promoType, pageId, pageRows);
  }
}

@Injectable({ providedIn: 'root' })
export class HomeFeaturedOffersDataSet extends PromotionsDataSet {
  protected readonly promoType = promoFeaturedOffersCode;
}

@Injectable({ providedIn: 'root' })
export class HomeRegularOffersDataSet extends PromotionsDataSet {
  protected readonly promoType = promoRegularOffersCode;
}

/** The promotions of one kind within a section. */
abstract class SectionPromotionsDataSet extends SectionDataSet {
  protected abstract readonly promoType: string;
  protected readonly pageRows: number = pageRows;
  private readonly sections = inject(SectionService);

  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.sections.getProductsBySectionTypeResume(
      this.sectionId,
      this.promoType,
      pageId,
      this.pageRows,
    );
  }
}

@Injectable({ providedIn: 'root' })
export class HomePromosTemplateFeaturedOffersDataSet extends SectionPromotionsDataSet {
  protected readonly promoType = promoFeaturedOffersCode;
  protected override readonly pageRows = 2;
}

@Injectable({ providedIn: 'root' })
export class HomePromosTemplateRegularOffersDataSet extends SectionPromotionsDataSet {
  protected readonly promoType = promoRegularOffersCode;
}
