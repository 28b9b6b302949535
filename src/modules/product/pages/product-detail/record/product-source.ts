/*
 * Turns the answers of the shop, the distributor and the payment provider into observables of the
 * model types that a record's sections load. Each method builds one request chain and keeps no
 * result here. The methods do not end their own requests: the records' sections do, with
 * `takeUntil(closed)`, once the injector that provides this class is destroyed. Absence is mostly
 * reported as a value, null or an empty list, so that the section becomes ready instead of
 * failing.
 */
import { DestroyRef, inject, Injectable } from '@angular/core';
import {
  catchError,
  combineLatest,
  concatWith,
  defer,
  EMPTY,
  map,
  Observable,
  of,
  startWith,
  Subject,
  switchMap,
  throwError,
} from 'rxjs';
import { AppConfig } from '@/config/config';
import { DetArtBanner } from '@/modules/catalogue/model/det-art-banner';
import { MakerContent } from '@/modules/catalogue/model/maker-content';
import { Product } from '@/modules/catalogue/model/product';
import { ProductRecommendation } from '@/modules/catalogue/model/product-recommendation';
import { IntcomexService } from '@/modules/catalogue/providers/intcomex-service';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { canBeShown } from '@/modules/datasets/data-set';
import { InstallmentMethod, Lender, withPlans } from '@/modules/orders/model/installments';
import { InstallmentPaymentProvider } from '@/modules/payments/providers/installment-payment-provider';
import {
  AttributeGroup,
  attributeGroups,
  InformationGroup,
  informationGroups,
} from '@/modules/product/model/attributes';
import { Gallery, galleryOf } from '@/modules/product/model/gallery';
import { withoutBlankReviews } from '@/modules/product/model/reviews';
import { VariantGroup, variantGroups } from '@/modules/product/model/variants';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { restartWhenBack } from '@/platform/outdated';
import { StringUtils } from '@/util/string-utils';
import { codeKey } from '@/util/wire';

const { app, session } = AppConfig;
const SIMILAR_ROWS = 4;

/** Reads a product's data from the shop, its maker and the lenders, in the form that the screen shows. */
@Injectable()
export class ProductSource {
  /** Emits when the screen is destroyed, which cancels its requests. */
  readonly closed = new Subject<void>();

  private readonly distributors = inject(IntcomexService);
  private readonly installments = inject(InstallmentPaymentProvider);
  private readonly products = inject(ProductService);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly asOfToday = restartWhenBack();

  constructor() {
    inject(DestroyRef).onDestroy(() => this.closed.next());
  }

  /** Null when the shop does not have it any more. */
  product(article: string): Observable<Product | null> {
    return this.products.findProduct(article).pipe(this.asOfToday);
  }

  /**
   * The caller passes the opener's or the shop's value of `external`; a missing one counts as the
   * shop's own product. A distributor's product gets pictures but no videos.
   */
  gallery(productCode: string, external?: string | null): Observable<Gallery> {
    if (external !== app.defaultYES) {
      return this.products.getProductMedia(productCode).pipe(map(galleryOf));
    }
    return this.products.getExternalProductMedia(productCode).pipe(
      map((urls) => ({
        pictures: urls.map((url) => ({ type: 'image', url })),
        videos: [],
      })),
    );
  }

  /** Only a product with variants needs the names of their attributes. */
  variants(productCode: string): Observable<VariantGroup[]> {
    const names = this.sessionManager.getDataSet(session.PRODUCT_ATTRIBUTES);
    return this.products.getProductGroups(productCode).pipe(
      switchMap((groups) => {
        // One row with an attribute id is enough to go on. Without any, the empty list completes
        // the request at once and the names are not subscribed to.
        if (!groups.some(({ attributeId }) => attributeId)) return of([]);
        // `codeKey` gives the code the same form as `ProductRecord.key`, under which a
        // `VariantSet` looks up its records.
        return names.pipe(map((attributes) => variantGroups(groups, attributes, codeKey(productCode))));
      }),
    );
  }

  attributes({ productCode }: Product): Observable<AttributeGroup[]> {
    return this.products.getProductAttributes(productCode).pipe(map((rows) => attributeGroups(rows)));
  }

  information({ productCode }: Product): Observable<InformationGroup[]> {
    return this.products.getProductAttributesInfo(productCode).pipe(map((rows) => informationGroups(rows)));
  }

  /** Null after a failure too: the screen then shows the shop's own attributes. */
  makerContent(product: Product): Observable<MakerContent | null> {
    // The distributor's answer supplies the part and the brand that the second request needs;
    // without one, null follows directly. `catchError` stands last so that it covers both
    // requests.
    return this.distributors.getFullProductDataIntComex(product).pipe(
      switchMap((maker) => (maker ? this.distributors.getProductIcecat(maker.part, maker.brand) : of(null))),
      catchError(() => of(null)),
    );
  }

  reasons(): Observable<DetArtBanner[]> {
    return this.products
      .getDetBanner()
      .pipe(map((tiles) => tiles.filter(({ Imagen }) => StringUtils.isNotEmpty(Imagen))));
  }

  reviews(article: string): Observable<ProductRecommendation[]> {
    return this.products.getProductRecommendations({ article }).pipe(map(withoutBlankReviews));
  }

  /**
   * Blank rows are removed after the fetch, so a page can hold fewer products than `pageRows`
   * without being the last one.
   */
  related(article: string, pageId: number): Observable<Product[]> {
    const page = { article, pageId, pageRows: app.defaultPageSize };
    return this.products.getRelatedProducts(page).pipe(map(withoutBlankRows));
  }

  similar(article: string, pageId: number): Observable<Product[]> {
    const page = { article, pageId, pageRows: SIMILAR_ROWS };
    return this.products.getSimilarProducts(page).pipe(map(withoutBlankRows));
  }

  /** Emits the lenders, and again with each response about their plans. Guests get none. */
  lenders({ productCode }: Product): Observable<Lender[]> {
    if (!this.sessionManager.isAuthenticated()) return of([]);
    // Plans are requested by `id_config`, so a lender without it is left out. If none remains,
    // `of([])` is needed: `combineLatest` of no requests would complete without a value, and the
    // section would count as failed.
    return this.installments.getInstallmentPayments().pipe(
      map((lenders) => lenders.filter((lender) => lender.id_config)),
      switchMap((lenders) => (lenders.length > 0 ? this.plans(lenders, productCode) : of([]))),
    );
  }

  /** A failed request is reported last, so that the other lenders' plans still arrive. */
  private plans(lenders: InstallmentMethod[], codarticulo: string): Observable<Lender[]> {
    // Shared by all the requests below; if several fail, the last error remains.
    let outcome: Observable<never> = EMPTY;
    // `startWith([])` lets `combineLatest` emit before the plans have come. Take three lenders, of
    // which the second fails and the others each answer once, later: there is one list without
    // plans, then one after each answer, three in all. The second lender stays in them without
    // plans, and the error follows.
    const requests = lenders.map((lender) =>
      this.installments.getInstallmentPaymentsDetails({ idConfig: lender.id_config, codarticulo }).pipe(
        catchError((error: unknown) => {
          outcome = throwError(() => error);
          return EMPTY;
        }),
        startWith([]),
        map((plans) => withPlans(lender, plans)),
      ),
    );
    // `defer` reads `outcome` when all the requests have ended. Passed directly, it would still be
    // `EMPTY` and the error would be lost. The section keeps the last list as its value although
    // its state becomes failed.
    return combineLatest(requests).pipe(concatWith(defer(() => outcome)));
  }
}

const withoutBlankRows = (products: Product[]) => products.filter(canBeShown);
