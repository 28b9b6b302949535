import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  OnInit,
  signal,
  viewChild,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { Price } from '@/components/price/price';
import { QuickAccess } from '@/components/quick-access/quick-access';
import { ShopHtml } from '@/components/shop-html/shop-html';
import { Product } from '@/modules/catalogue/model/product';
import { SearchEvents } from '@/modules/catalogue/providers/search-events';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { ScrollAnchor } from '@/modules/product/components/tile-grid/scroll-anchor';
import { VariantOption } from '@/modules/product/model/variants';
import { stopMomentum } from '@/platform/display/momentum';
import { ignoreSecondTap } from '@/platform/navigation/double-tap';
import { Navigation } from '@/platform/navigation/navigation';
import { takeFocus } from '@/platform/navigation/screen-focus';
import { useScreen } from '@/platform/navigation/use-screen';
import { refreshWhenBack } from '@/platform/outdated';
import { Phone } from '@/platform/phone';
import { textOf } from '@/util/texts';
import { CarouselCard } from './carousel/carousel-card';
import { ProductGallery } from './gallery/product-gallery';
import { InformationCard } from './information/information-card';
import { ProductActions } from './product-actions';
import { PurchaseCard } from './purchase/purchase-card';
import { ReasonsCard } from './reasons/reasons-card';
import { ProductHistory } from './record/product-history';
import { ProductSource } from './record/product-source';
import { ReviewsCard } from './reviews/reviews-card';
import { ProductSummary } from './summary/product-summary';
import { VariantsCard } from './variants/variants-card';
import { VideosCard } from './videos/videos-card';

/** A product, and inside it those that the customer goes on to. */
@Component({
  selector: 'page-product-detail',
  imports: [
    CarouselCard,
    Icon,
    InformationCard,
    IonContent,
    ListState,
    Price,
    ProductGallery,
    ProductSummary,
    PurchaseCard,
    QuickAccess,
    ReasonsCard,
    ReviewsCard,
    ScrollAnchor,
    ShopHtml,
    VariantsCard,
    VideosCard,
  ],
  providers: [ProductActions, ProductHistory, ProductSource],
  templateUrl: './product-detail.html',
  styleUrl: './product-detail.scss',
  host: { class: 'ion-page under-clock' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductDetailPage implements OnInit {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly navigation = inject(Navigation);
  private readonly phone = inject(Phone);
  private readonly searchEvents = inject(SearchEvents);
  protected readonly history = inject(ProductHistory);
  protected readonly viewUtils = inject(ViewUtils);

  /** The product as the opener knows it, or its code alone. */
  readonly product = input<Partial<Product> & Pick<Product, 'productCode'>>();
  readonly productCode = input<string>();

  /** Kept here, because a retry of what stands above takes the purchase card off the screen for a while. */
  protected readonly quantity = linkedSignal({ source: this.history.shown, computation: () => 1 });
  /**
   * Whether a screen reader is told the name and the price, because they change after it has read the heading: when the
   * customer chooses a variant, or when the screen was opened with a product code alone.
   */
  protected readonly isAnnounced = linkedSignal({
    source: () => this.history.shown()?.variantSet,
    computation: () => false,
  });
  /** What stays in its place when something above it changes: the variants, where one has just been chosen. */
  protected readonly anchors = ['product-variants-card', 'app-titled-card'];
  protected readonly reasonsFolded = signal(false);
  protected readonly informationFolded = signal(false);

  private readonly content = viewChild.required(IonContent);
  /** Set while the reviews screen is open. The return from it is not reported as another view of the product. */
  protected isReadingReviews = false;

  constructor() {
    const { isShown } = useScreen({
      back: () => this.goBack(),
      analytics: { name: 'Pantalla de Detalle de Producto' },
    });
    this.history.isScreenShown = isShown;
    refreshWhenBack(isShown, () => {
      const record = this.history.shown();
      return this.history.refresh().catch((failure: unknown) => {
        if (record && this.history.isInFront(record)) this.viewUtils.tell('messages.noAnswer');
        throw failure;
      });
    });
  }

  ngOnInit(): void {
    const product = this.product();
    if (product) this.history.open(product.productCode, product);
    else {
      const description = textOf('productDetail.defaultDescription');
      this.history.open(this.productCode() ?? '', { description });
    }
  }

  ionViewWillEnter(): void {
    if (!this.isReadingReviews) this.reportToSearch('view');
    this.isReadingReviews = false;
  }

  ionViewDidEnter(): void {
    if (!this.product() && !this.history.shown()?.current.value()) this.isAnnounced.set(true);
  }

  /** The search knows the product that this screen was opened with, whatever has been opened inside it since. */
  protected reportToSearch(event: 'view' | 'click'): void {
    const product = this.product();
    if (product) this.searchEvents.report(event, product.productCode);
  }

  protected async open(product: Product): Promise<void> {
    await this.keepScrollPosition();
    this.history.open(product.productCode, product);
    this.arriveAt(0);
  }

  protected choose(option: VariantOption, attribute: string): void {
    this.history.choose(option, attribute);
    this.isAnnounced.set(true);
  }

  protected async goBack(): Promise<void> {
    await stopMomentum(await this.content().getScrollElement(), this.phone);
    const left = this.history.shown()?.variantSet.opened.product().description;
    if (this.history.back()) this.arriveAt(this.history.shown()?.scrollTop ?? 0, left);
    else void this.navigation.pop({ keepHomeTab: true });
  }

  private async keepScrollPosition(): Promise<void> {
    const { scrollTop } = await this.content().getScrollElement();
    const shown = this.history.shown();
    if (shown) shown.scrollTop = scrollTop;
  }

  /** For a screen reader, the next product is a new screen, and the way back leads to the tile of the one it left. */
  private arriveAt(top: number, left?: string): void {
    // The close button stays where it is, and its second tap would close the next product, too.
    ignoreSecondTap();
    const show = async () => {
      (await this.content().getScrollElement()).scrollTop = top;
      const names = [...this.host.querySelectorAll('.face > .name')];
      const tile = names.find(({ textContent }) => textContent === left)?.closest('button');
      takeFocus(tile ?? this.host.querySelector('h1'));
    };
    afterNextRender(() => void show(), { injector: this.injector });
  }
}
