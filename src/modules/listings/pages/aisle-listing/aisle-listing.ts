import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  OnDestroy,
  OnInit,
  signal,
  viewChild,
  viewChildren,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { ListState } from '@/components/list-state/list-state';
import { Near } from '@/components/near/near';
import { QuickAccess } from '@/components/quick-access/quick-access';
import { Skeleton } from '@/components/skeleton/skeleton';
import { TabStrip } from '@/components/tab-strip/tab-strip';
import { CartButton } from '@/modules/cart/components/cart-button/cart-button';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { AisleSource, ListingTab } from '@/modules/listings/model/aisle';
import { ScrollAnchor } from '@/modules/product/components/tile-grid/scroll-anchor';
import { TileGrid } from '@/modules/product/components/tile-grid/tile-grid';
import { ScrollTopHandler } from '@/platform/display/scroll-top-handler';
import { Navigation } from '@/platform/navigation/navigation';
import { takeFocus } from '@/platform/navigation/screen-focus';
import { useScreen } from '@/platform/navigation/use-screen';
import { Phone } from '@/platform/phone';
import { textOf } from '@/util/texts';
import { Aisle } from './aisle';
import { AisleSection } from './aisle-section';
import { OnDemandAisle } from './on-demand-aisle';
import { SingleSectionAisle, WholeAisle } from './simple-aisles';

const NONE_IN_SECTION = 'No hay productos disponibles para esta sección por el momento.';

const layouts = {
  onDemand: { model: OnDemandAisle, emptyText: NONE_IN_SECTION },
  whole: { model: WholeAisle, emptyText: NONE_IN_SECTION },
  singleSection: { model: SingleSectionAisle, emptyText: 'No encontramos información de productos.' },
};

/** The strip marks the section that reaches below this share of the view. */
const READING_LINE = 0.25;

/**
 * The sections of an aisle under a strip that follows the scroll. Customers see it as
 * `ProductTabbedVornOnDemandListingPage`. No screen opens `ProductTabbedListingPage` and
 * `ProductTabbedVornListingPage`, which alone use `SingleSectionAisle` and `WholeAisle`.
 */
@Component({
  selector: 'page-aisle-listing',
  imports: [
    CartButton,
    Header,
    Icon,
    IonContent,
    IonSpinner,
    ListState,
    Near,
    QuickAccess,
    ScrollAnchor,
    Skeleton,
    TabStrip,
    TileGrid,
  ],
  templateUrl: './aisle-listing.html',
  styleUrl: './aisle-listing.scss',
  host: { class: 'ion-page', '[style.--header-background]': 'navbarColor()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AisleListingPage implements OnInit, OnDestroy {
  readonly layout = input.required<keyof typeof layouts>();
  readonly source = input.required<AisleSource>();
  readonly tabs = input<readonly ListingTab[]>();
  readonly title = input<string | null>();
  readonly subtitle = input<string | null>();
  readonly navbarColor = input<string>();

  private readonly injector = inject(Injector);
  private readonly navigation = inject(Navigation);
  private readonly phone = inject(Phone);
  protected readonly viewUtils = inject(ViewUtils);

  protected readonly aisle = computed<Aisle>(
    () => new layouts[this.layout()].model(this.source(), this.tabs() ?? []),
  );
  protected readonly emptyText = computed(() => layouts[this.layout()].emptyText);
  protected readonly names = computed(() => this.aisle().tabs.map(({ name }) => name));
  protected readonly selected = signal(0);
  /** The earlier sections load only once the customer has scrolled up from the one that they jumped to. */
  protected readonly hasTurnedBack = signal(false);

  private readonly content = viewChild.required(IonContent);
  private readonly anchor = viewChild.required(ScrollAnchor);
  /** One for each section that shows. */
  private readonly elements = viewChildren<ElementRef<HTMLElement>>('element');
  private scroller?: ScrollTopHandler;

  constructor() {
    useScreen({ browserBar: () => this.navbarColor() ?? 'customBlue' });
    // A listener in the template would have the whole list checked at every step.
    afterNextRender(() => this.anchor().scrolled.subscribe((view) => this.followScroll(view)));
  }

  ngOnInit(): void {
    void this.open();
  }

  ngOnDestroy(): void {
    this.aisle().close();
  }

  protected selectSection(index: number): void {
    if (index !== this.selected()) void this.open(index);
  }

  protected async open(tapped?: number): Promise<void> {
    this.selected.set(tapped ?? 0);
    this.hasTurnedBack.set(false);
    if (!(await this.aisle().open(tapped))) return;
    if (tapped === undefined) this.selected.set(this.aisle().shown().at(0)?.index ?? 0);
    else afterNextRender(() => this.moveTo(tapped), { injector: this.injector });
  }

  protected async next(section: AisleSection): Promise<void> {
    if (!(await this.aisle().next(section)) || this.layout() !== 'whole') return;
    void this.viewUtils.presentToast(textOf('messages.updatingSectionsData'), this.phone.isIOS ? 1000 : 2200);
  }

  private followScroll(view: DOMRectReadOnly): void {
    if (this.aisle().status() !== 'open') return;
    const line = view.top + READING_LINE * view.height;
    const sections = this.elements().map(({ nativeElement }) => nativeElement);
    const current = sections.find((section) => section.getBoundingClientRect().bottom > line);
    if (current) this.selected.set(indexOf(current));

    const tapped = this.elementOf(this.aisle().tapped());
    if (tapped && tapped.getBoundingClientRect().top > view.top + 2) this.hasTurnedBack.set(true);
  }

  protected triggerScrollTop(): void {
    void (this.scroller ??= new ScrollTopHandler(this.content(), this.phone)).scrollTop();
  }

  protected openSearch(): void {
    void this.navigation.push('LiveSearchPage');
  }

  protected fireOpenCategories(): void {
    void this.navigation.push('ProductCategorySetupPage');
  }

  private moveTo(index: number): void {
    const element = this.elementOf(index);
    if (!element) return;
    this.anchor().moveTo(element);
    // Otherwise a keyboard and a screen reader would go on with the sections above it.
    takeFocus(element.querySelector('h2'));
  }

  private elementOf(index: number | undefined): HTMLElement | undefined {
    return this.elements().find(({ nativeElement }) => indexOf(nativeElement) === index)?.nativeElement;
  }
}

const indexOf = (section: Element): number => Number(section.getAttribute('tab-index'));
