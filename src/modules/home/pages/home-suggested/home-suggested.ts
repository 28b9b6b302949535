import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { merge } from 'rxjs';
import { ListState } from '@/components/list-state/list-state';
import { Near } from '@/components/near/near';
import { Skeleton } from '@/components/skeleton/skeleton';
import { AppConfig } from '@/config/config';
import { DataSetNavigator } from '@/modules/datasets/data-set-navigator';
import { Carousel } from '@/modules/home/pages/tab-screen/carousel';
import { TabBanner } from '@/modules/home/pages/tab-screen/tab-banner';
import { TabScreen } from '@/modules/home/pages/tab-screen/tab-screen';
import { CarouselPreload } from '@/modules/home/providers/carousel-preload';
import { HomeSuggestedDataSet } from '@/modules/home/providers/home-data-sets';
import { TileGrid } from '@/modules/product/components/tile-grid/tile-grid';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Navigation } from '@/platform/navigation/navigation';

const { event } = AppConfig;

const IN_HEADER = 6;
const IN_FEATURED = 12;

/** The home's first tab: products for this customer between the shop's carousels. */
@Component({
  selector: 'page-home-suggested',
  imports: [Carousel, IonContent, ListState, Near, Skeleton, TabBanner, TileGrid],
  templateUrl: './home-suggested.html',
  styleUrl: './home-suggested.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeSuggestedPage extends TabScreen {
  private readonly navigation = inject(Navigation);
  private readonly dataSet = inject(HomeSuggestedDataSet);
  private readonly sessionManager = inject(SessionManagerService);

  protected readonly list = new DataSetNavigator(() => this.dataSet);
  protected readonly header = computed(() => this.list.items().slice(0, IN_HEADER));
  protected readonly featured = computed(() => this.list.items().slice(IN_HEADER, IN_HEADER + IN_FEATURED));
  protected readonly rest = computed(() => this.list.items().slice(IN_HEADER + IN_FEATURED));
  /** The places at the end for products that are still to come. */
  protected readonly expected = computed(() => (this.list.hasFailed() || this.list.hasEnded() ? 0 : 6));

  protected readonly mainCarrusel = toSignal(inject(CarouselPreload).takeMainCarrusel());
  protected readonly featuredCarrusel = toSignal(this.dataSet.fetchFeaturedCarrusel());
  protected readonly newProductsCarrusel = toSignal(this.dataSet.fetchNewProductsCarrusel());

  protected readonly authenticated = computed(() => this.sessionManager.isAuthenticated());

  /** False for the first 1.5 seconds, when no product opens: a tap may still be meant for the previous screen. */
  protected readonly isReady = signal(false);

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** The list began anew behind another screen, where nothing can be scrolled. */
  private isToScroll = false;

  constructor() {
    super();
    this.list.begin();
    merge(
      // A new customer or new interests need other suggestions.
      this.events.on(event.AUTH_SESSSION_STARTED),
      this.events.on(event.AUTH_SESSSION_FINISHED),
      this.events.on(event.MY_INTEREST_CATEGORY_CHANGED),
      // After a visit to the menu, the search or the cart, the list begins again at its top.
      this.events.on(event.SIDEBAR_MENU_OPTION_REQUESTED),
    )
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.restart());
    this.on(event.FLEX_HOME_CURRENT_TAB_GAIN_FOCUS).subscribe(() => this.catchUp());
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.events.publish(event.HOME_MAIN_TAB_WILL_ENTER);
    this.catchUp();
    setTimeout(() => this.isReady.set(true), 1500);
  }

  override ionViewWillLeave(): void {
    super.ionViewWillLeave();
    this.restart();
  }

  /** The home returns to its first tab, where the new interests show. */
  protected openCategories(): void {
    void this.navigation.push('ProductCategorySetupPage', {}, { keepHomeTab: false });
  }

  protected signUp(): void {
    void this.navigation.push('SignupFrontPage', { flags: 'hideRegisration' });
  }

  private restart(): void {
    this.list.restart();
    this.scrollToTop();
    this.isToScroll = this.element.offsetParent === null;
  }

  /** What failed or was lost out of sight is asked for again when the customer comes back. */
  private catchUp(): void {
    if (this.isToScroll) this.scrollToTop();
    this.isToScroll = false;
    this.list.begin();
  }
}
