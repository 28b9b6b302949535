import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  OnDestroy,
  signal,
  viewChild,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { colorPalette, close, flag, pricetag, star, starOutline } from 'ionicons/icons';
import { firstValueFrom } from 'rxjs';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { Near } from '@/components/near/near';
import { QuickAccess } from '@/components/quick-access/quick-access';
import { Skeleton } from '@/components/skeleton/skeleton';
import { AppConfig } from '@/config/config';
import { settings } from '@/config/settings';
import { CartButton } from '@/modules/cart/components/cart-button/cart-button';
import { Product } from '@/modules/catalogue/model/product';
import { ProductSearch } from '@/modules/catalogue/model/product-search';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { DataSet } from '@/modules/datasets/data-set';
import { DataSetNavigator } from '@/modules/datasets/data-set-navigator';
import { FilterCriteria } from '@/modules/listings/model/filter-criteria';
import { TileGrid } from '@/modules/product/components/tile-grid/tile-grid';
import { Dialogs } from '@/platform/dialogs';
import { ScrollTopHandler } from '@/platform/display/scroll-top-handler';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { Phone } from '@/platform/phone';
import { PressGuard } from '@/util/press-guard';
import { textOf } from '@/util/texts';
import { useCountdowns } from '@/util/use-countdowns';
import { gatherFilters } from './filter-gathering';

const { sorting } = AppConfig;

/** The orders that the ordering sheet offers; the label under which a list then stands ends in "Label". */
const orders = [
  { code: sorting.COLOR, text: 'search.sortByColor', icon: colorPalette },
  { code: sorting.RATING_5_0, text: 'search.sortByRatingDesc', icon: star },
  { code: sorting.RATING_0_5, text: 'search.sortByRatingAsc', icon: starOutline },
  { code: sorting.PRICE, text: 'search.sortByPrice', icon: pricetag },
  { code: sorting.BRAND, text: 'search.sortByBrand', icon: flag },
] as const;
type Order = (typeof orders)[number];

/** With so few products the related ones show at once. */
const FEW = 6;

/**
 * The products of any data set. The filters and the name `ProductListingFilteredPage` are only for `SearchPage`, which
 * no screen opens: customers search and filter in `LiveSearchPage`.
 */
@Component({
  selector: 'page-product-listing',
  imports: [
    CartButton,
    Header,
    Icon,
    IonContent,
    ListState,
    Near,
    NgTemplateOutlet,
    QuickAccess,
    Skeleton,
    TileGrid,
  ],
  templateUrl: './product-listing.html',
  styleUrl: './product-listing.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductListingPage implements OnDestroy {
  /** This screen resets the data set when it closes, so no other screen may use the same one. */
  readonly dataSet = input.required<DataSet<Product>>();
  /** Further products, below those of `dataSet`. Only `SearchPage` sets it. */
  readonly dataSetSimilar = input<DataSet<Product>>();
  readonly title = input<string | null>();
  readonly activateTimers = input(false);
  /** Nothing sets it, so the app never sorts a list here. */
  readonly activateOrdering = input(false);
  readonly showQuickAccessButton = input(false);
  /** The search whose attributes the filters offer. Only `SearchPage` sets it. */
  readonly searchFilter = input<Partial<ProductSearch>>();
  /** For a list that is narrowed already: the way back to the filters, and how many are chosen. */
  readonly showBackFiltersButton = input(false);
  readonly showBackFiltersButtonQty = input<number>();
  /** The plainer look of such a list: each product with its own icon, and no animation. */
  readonly plain = input(false);

  private readonly dialogs = inject(Dialogs);
  private readonly navigation = inject(Navigation);
  private readonly phone = inject(Phone);
  private readonly productService = inject(ProductService);
  protected readonly viewUtils = inject(ViewUtils);

  protected readonly main = new DataSetNavigator(this.dataSet);
  protected readonly similar = new DataSetNavigator(this.dataSetSimilar);

  /** The list that grows at the end of the screen. */
  protected readonly paged = computed(() => {
    const { main } = this;
    const isDone = main.hasEnded() || (!main.isLoading() && !main.hasFailed() && main.items().length <= FEW);
    return isDone && this.dataSetSimilar() ? this.similar : main;
  });
  protected readonly badge = settings.promotionBadge;

  private readonly order = signal<Order | undefined>(undefined);
  protected readonly heading = computed(() => {
    const order = this.order();
    return order ? textOf(`${order.text}Label`) : this.main.summary();
  });

  private readonly screen = useScreen({
    back: () => (this.showBackFiltersButton() ? this.leaveSearch() : this.navigation.pop()),
  });
  protected readonly countdowns = useCountdowns(
    () => (this.activateTimers() ? this.main.items() : []),
    this.screen.isShown,
  );

  private readonly content = viewChild.required(IonContent);
  private scroller?: ScrollTopHandler;
  private readonly presses = new PressGuard();
  private filters: FilterCriteria[] = [];

  ionViewWillEnter(): void {
    // `appNear` at the end of the list may have requested the first page before this hook runs. If that request has
    // failed, `begin()` would at once repeat it.
    if (!this.main.hasFailed()) this.main.begin();
    // The related products are ready by the time the list ends.
    if (!this.main.isLoading()) this.similar.begin();
  }

  ionViewWillLeave(): void {
    this.dataSet().cancelPrefetch();
    this.dataSetSimilar()?.cancelPrefetch();
  }

  ngOnDestroy(): void {
    // Cancels the requests that are still running.
    this.dataSet().reset();
    this.dataSetSimilar()?.reset();
  }

  protected fireOpenCategories(): void {
    void this.navigation.push('ProductCategorySetupPage');
  }

  protected handleFiltersBack(): void {
    void this.navigation.pop({ animated: false });
  }

  protected triggerScrollTop(): void {
    void (this.scroller ??= new ScrollTopHandler(this.content(), this.phone)).scrollTop();
  }

  protected fireOrdering(): Promise<void> {
    return this.presses.run(async () => {
      const icon = (drawing: string) => (this.phone.isIOS ? undefined : drawing);
      const sheet = await this.dialogs.actionSheet({
        header: textOf('search.sortBy'),
        buttons: [
          ...orders.map((order) => ({
            text: textOf(order.text),
            icon: icon(order.icon),
            data: order,
          })),
          { text: 'Cancelar', icon: icon(close), role: 'cancel' },
        ],
      });
      const { data: order } = await sheet.onDidDismiss<Order>();
      if (!order) return;
      this.order.set(order);
      this.main.sortBy(order.code);
      await this.content().scrollToTop(0);
    });
  }

  /** The filters are gathered once, so that what is chosen there is still chosen the next time. */
  protected selectFilters(): Promise<void> {
    return this.presses.run(async () => {
      const searchPaginationId = this.main.items().at(0)?.searchPaginationId;
      const filter = { ...this.searchFilter(), searchPaginationId };
      try {
        if (this.filters.length === 0) {
          const gathering = gatherFilters(this.productService, filter);
          this.filters = await this.viewUtils.whileLoading(() => firstValueFrom(gathering), '');
        }
      } catch {
        this.viewUtils.tell('messages.noAnswer');
        return;
      }
      await this.navigation.push(
        'SearchFilterPage',
        { filter, filterCriterias: this.filters },
        { animated: false },
      );
    });
  }

  /** From the filtered list past the filters and the list before them. */
  private leaveSearch(): Promise<void> {
    return this.navigation.pop({ animated: false, screens: 3 });
  }
}
