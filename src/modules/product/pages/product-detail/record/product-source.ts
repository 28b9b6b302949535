import { DestroyRef, inject, Injectable } from '@angular/core';
import {
  catchError,
  combineLatest,
  forkJoin,
  map,
  Observable,
  of,
  startWith,
  Subject,
  switchMap,
} from 'rxjs';
import { AppConfig } from '@/config/config';
import { IntcomexService } from '@/modules/catalogue/providers/intcomex-service';
import { InstallmentPaymentProvider } from '@/modules/payments/providers/installment-payment-provider';
import { DetArtBanner } from '@/modules/catalogue/model/det-art-banner';
import { Product } from '@/modules/catalogue/model/product';
import { ProductRecommendation } from '@/modules/catalogue/model/product-recommendation';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { StringUtils } from '@/util/string-utils';
import { AttributeGroup, attributeGroups, informationGroups } from './attributes';
import { Gallery, galleryOf } from './gallery';
import { Lender, withPlans } from './lenders';
import { contentIn, MakerContent, makerPart } from './maker-content';
import { VariantGroup, variantGroups } from './variants';

const { app, session } = AppConfig;
const SIMILAR_ROWS = 4;

/** What the shop, the makers and the lenders tell about a product, as the screen shows it. */
@Injectable()
export class ProductSource {
  /** Emits when the screen is gone: then nothing more is asked for. */
  readonly closed = new Subject<void>();

  private readonly distributors = inject(IntcomexService);
  private readonly installments = inject(InstallmentPaymentProvider);
  private readonly products = inject(ProductService);
  private readonly sessionManager = inject(SessionManagerService);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.closed.next());
  }

  product(article: string): Observable<Product> {
    return this.products.getProduct(article);
  }

  gallery({ productCode, external }: Product): Observable<Gallery> {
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

  variants({ productCode }: Product): Observable<VariantGroup[]> {
    return forkJoin([
      this.products.getProductGroups(productCode),
      this.sessionManager.getDataSet(session.PRODUCT_ATTRIBUTES),
    ]).pipe(map(([groups, attributes]) => variantGroups(groups, attributes, productCode)));
  }

  attributes({ productCode }: Product): Observable<AttributeGroup[]> {
    return this.products.getProductAttributes(productCode).pipe(map((rows) => attributeGroups(rows)));
  }

  information({ productCode }: Product): Observable<AttributeGroup[]> {
    return this.products.getProductAttributesInfo(productCode).pipe(map((rows) => informationGroups(rows)));
  }

  /** Without an answer there is nothing to tell: the shop's own data stand in its place. */
  makerContent({ sku, provider }: Product): Observable<MakerContent | null> {
    return this.distributors.getFullProductDataIntComex(sku ?? '', provider ?? '').pipe(
      map(makerPart),
      switchMap((maker) =>
        maker ? this.distributors.getProductIcecat(maker.part, maker.brand).then(contentIn) : of(null),
      ),
      catchError(() => of(null)),
    );
  }

  reasons(): Observable<DetArtBanner[]> {
    return this.products
      .getDetBanner()
      .pipe(map((tiles) => tiles.filter(({ Imagen }) => StringUtils.isNotEmpty(Imagen))));
  }

  reviews({ productCode: article }: Product): Observable<ProductRecommendation[]> {
    return this.products
      .getProductRecommendations({ article })
      .pipe(map((reviews) => reviews.filter((review) => StringUtils.isNotEmpty(review.article))));
  }

  related(article: string, pageId: number): Observable<Product[]> {
    const page = { article, pageId, pageRows: app.defaultPageSize };
    return this.products.getRelatedProducts(page).pipe(map(withoutBlankRows));
  }

  similar(article: string, pageId: number): Observable<Product[]> {
    const page = { article, pageId, pageRows: SIMILAR_ROWS };
    return this.products.getSimilarProducts(page).pipe(map(withoutBlankRows));
  }

  /** The lenders, and again with each answer about their plans. They answer to signed-in customers only. */
  lenders({ productCode: codarticulo }: Product): Observable<Lender[]> {
    if (!this.sessionManager.isAuthenticated()) return of([]);
    const { token, userId: idusuario } = this.credentials();
    return this.installments.getInstallmentPayments({ medio: 'app', token, idusuario }).pipe(
      map((lenders) => lenders.filter((lender) => lender.id_config)),
      switchMap((lenders) => {
        if (lenders.length === 0) return of([]);
        return combineLatest(
          lenders.map((lender) =>
            this.installments
              .getInstallmentPaymentsDetails({ idConfig: lender.id_config, token, idusuario, codarticulo })
              .pipe(
                catchError(() => of([])),
                startWith([]),
                map((plans) => withPlans(lender, plans)),
              ),
          ),
        );
      }),
    );
  }

  private credentials() {
    return this.sessionManager.getSession().toModel();
  }
}

const withoutBlankRows = (products: Product[]) =>
  products.filter(({ productCode }) => StringUtils.isNotEmpty(productCode));
