/*
 * Shows a promotions tab made of four blocks (titles, ending offers, daily offers and aisles) that
 * load and fail independently. The kind and the section select a `Promotions` source; a new source
 * restarts the blocks, whereas `refresh` repeats their requests and keeps what shows meanwhile.
 * The signals for loading, failure and emptiness are derived from the blocks for the template.
 * Presses lead to a listing whose data set comes from the same source, or to an aisle, which opens
 * in a different way on the template tab.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { map, Observable } from 'rxjs';
import { ListState } from '@/components/list-state/list-state';
import { ScrollHideDirective } from '@/components/scroll-hide/scroll-hide';
import { Skeleton } from '@/components/skeleton/skeleton';
import { AppConfig } from '@/config/config';
import { SectionService } from '@/modules/catalogue/providers/section-service';
import { AisleOpener } from '@/modules/home/pages/tab-screen/aisle-opener';
import { AisleTile } from '@/modules/home/pages/tab-screen/aisle-tile';
import { ProductShelf } from '@/modules/home/pages/tab-screen/product-shelf';
import { TabBanner } from '@/modules/home/pages/tab-screen/tab-banner';
import { TabScreen } from '@/modules/home/pages/tab-screen/tab-screen';
import { Aisles, HomeAisle } from '@/modules/home/providers/aisles';
import { customerChanges } from '@/modules/home/providers/customer-changes';
import { tabsInOrder } from '@/modules/listings/model/aisle';
import { TileActions } from '@/modules/product/providers/tile-actions';
import { Navigation } from '@/platform/navigation/navigation';
import { ParamsOf } from '@/platform/navigation/screens';
import { useScreen } from '@/platform/navigation/use-screen';
import { useCountdowns } from '@/util/use-countdowns';
import { Block, createBlock } from './block';
import { DailyOffers } from './daily-offers';
import { PromotionAisle, PromotionSources, PromotionsKind, Titles } from './promotions';

/** The rows that a block shows: undefined while the first ones load, none when they have failed. */
const rowsOf = <T>({ value, hasFailed }: Block<T[]>) =>
  computed(() => value() ?? (hasFailed() ? [] : undefined));

/**
 * True for undefined, for an empty list and for an object without keys, so that one test serves
 * both the titles and the rows.
 */
const isBlank = (value: object = {}) => Object.keys(value).length === 0;

/** The promotions that end soon, the offers of the day, and the aisles of all others. Each block loads by itself. */
@Component({
  selector: 'page-home-promos',
  imports: [
    AisleTile,
    DailyOffers,
    IonContent,
    ListState,
    ProductShelf,
    ScrollHideDirective,
    Skeleton,
    TabBanner,
  ],
  templateUrl: './home-promos.html',
  styleUrl: './home-promos.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomePromosPage extends TabScreen {
  readonly kind = input.required<PromotionsKind>();

  private readonly actions = inject(TileActions);
  private readonly aisleOpener = inject(AisleOpener);
  private readonly aisleListings = inject(Aisles);
  private readonly navigation = inject(Navigation);
  private readonly sections = inject(SectionService);
  private readonly sources = inject(PromotionSources);
  private readonly screen = useScreen();

  /** Rises with each sign-in and sign-out: prices and hearts are the customer's. */
  private readonly customer = signal(0);
  /**
   * Reading the counter ties the source to the customer. Every run builds a new source object, and
   * a block drops its old value when its source differs, so rows loaded for the previous customer
   * do not remain.
   */
  private readonly source = computed(() => {
    this.customer();
    return this.sources[this.kind()](this.section().sectionId);
  });
  private readonly blocks = {
    titles: createBlock(this.source, ({ titles }) => titles),
    featured: createBlock(this.source, ({ featured }) => featured),
    daily: createBlock(this.source, ({ daily }) => daily),
    aisles: createBlock(this.source, ({ aisles }) => aisles),
  };

  protected readonly isClassic = computed(() => this.kind() === 'classic');
  /** A block that a later response does not name keeps its title. */
  protected readonly titles = linkedSignal<Titles | undefined, Titles>({
    source: this.blocks.titles.value,
    // Merges by type: {1: 'Tipo 1', 3: 'Tipo 3'} followed by {1: 'Hoy'} gives {1: 'Hoy', 3: 'Tipo
    // 3'}. An undefined value, as after a change of source, clears the titles instead.
    computation: (latest, previous) => (latest ? { ...previous?.value, ...latest } : {}),
  });
  protected readonly featured = rowsOf(this.blocks.featured);
  protected readonly daily = rowsOf(this.blocks.daily);
  protected readonly aisles = rowsOf(this.blocks.aisles);
  protected readonly countdowns = useCountdowns(() => this.featured() ?? [], this.screen.isShown);

  /**
   * The titles are left out, so that a missing heading neither keeps the page loading nor shows an
   * error.
   */
  private readonly lists = [this.blocks.featured, this.blocks.daily, this.blocks.aisles];
  protected readonly isLoading = computed(() => this.lists.some((list) => list.isLoading()));
  /**
   * A failed refresh stays silent while the block still has rows to show. A failure counts when
   * there is no value or an empty one.
   */
  protected readonly hasFailed = computed(() =>
    this.lists.some(({ value, hasFailed }) => hasFailed() && !value()?.length),
  );
  /** The classic tab says so only when it has nothing at all. */
  protected readonly isEmpty = computed(
    () =>
      this.aisles()?.length === 0 && !(this.isClassic() && (this.featured()?.length || this.daily()?.length)),
  );

  constructor() {
    super();
    // The new count produces a new source and thereby restarts all four blocks, which a plain
    // refresh would not do.
    customerChanges(this.events)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.customer.update((count) => count + 1));
    // If this is the home's first tab and already chosen, a return to the first tab does not run `ionViewWillEnter`.
    // This event replaces it.
    this.on(AppConfig.event.FLEX_HOME_TAB_CHANGED).subscribe(() => {
      this.scrollToTop();
      this.refresh();
    });
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.refresh();
  }

  protected retryTimeout(): void {
    // Repeats the blocks that have nothing to show, the titles among them, and leaves the filled
    // ones alone. A block that answered with an empty list is asked again too.
    for (const block of Object.values(this.blocks)) if (isBlank(block.value())) block.refresh();
  }

  protected fireOpenProductListing(): void {
    // Key 1 is the type of the promotions that end soon. The classic tab's own heading for them
    // differs from the title its listing gets.
    const title = this.isClassic() ? 'Promos por tiempo limitado' : this.titles()[1];
    this.openListing({ dataSet: this.source().featuredList(), title, activateTimers: true });
  }

  protected fireOpenProductRegularListing(): void {
    this.openListing({
      dataSet: this.source().fullList(),
      title: 'Todas las promociones',
      showQuickAccessButton: true,
    });
  }

  /**
   * The aisle that stands for all promotions is tested first, since it opens the full listing on
   * whichever tab it appears. Other aisles of the template tab go to the opener with their tabs
   * still to load, and those of the remaining kinds to `Aisles`.
   */
  protected fireOpenGroupProductListing({ code, name: title, isAll }: PromotionAisle): void {
    if (isAll) this.fireOpenProductRegularListing();
    else if (this.kind() === 'template')
      this.aisleOpener.open(this.templateAisle(code, title), this.screen.isShown);
    else void this.actions.presses.run(() => this.aisleListings.open({ kind: 'promotion', code, title }));
  }

  protected fireOpenCategories(): void {
    void this.navigation.push('ProductCategorySetupPage');
  }

  /**
   * Builds the request without starting it. The colour is read when the tabs arrive.
   */
  private templateAisle(code: string, title: string): Observable<HomeAisle> {
    const { sectionId } = this.section();
    return this.sections.getSectionsByHallway(sectionId, code).pipe(
      map((rows) => tabsInOrder(rows, 'tabId')),
      map((tabs) => ({ kind: 'templatePromotion', sectionId, code, title, tabs, color: this.color() })),
    );
  }

  private openListing(listing: ParamsOf<'ProductListingPage'>): void {
    void this.actions.presses.run(() => this.navigation.push('ProductListingPage', listing));
  }

  private refresh(): void {
    const { titles, featured, daily, aisles } = this.blocks;
    for (const block of [titles, featured, aisles]) block.refresh();
    // The daily offers of the plain and classic tabs stay as they are between visits unless their
    // last request failed. On the template tab they are requested again like the rest. A block
    // whose request is still running ignores the call.
    if (this.kind() === 'template' || daily.hasFailed()) daily.refresh();
  }
}
