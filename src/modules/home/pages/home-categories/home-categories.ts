import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { filter, map, merge, Observable } from 'rxjs';
import { ListState } from '@/components/list-state/list-state';
import { Picture } from '@/components/picture/picture';
import { TextPipe } from '@/components/text/text';
import { AppConfig } from '@/config/config';
import { AisleOpener } from '@/modules/home/pages/tab-screen/aisle-opener';
import { ProductShelf } from '@/modules/home/pages/tab-screen/product-shelf';
import { TabBanner } from '@/modules/home/pages/tab-screen/tab-banner';
import { TabScreen } from '@/modules/home/pages/tab-screen/tab-screen';
import { HomeCategoriesDataSet } from '@/modules/home/providers/home-categories-data-set';
import { HomeCategoryService } from '@/modules/home/providers/home-category-service';
import { HomeCategoryTemplateService } from '@/modules/home/providers/home-category-template-service';
import { ShelfSet } from '@/modules/home/providers/shelf-set';
import { ListingTab, tabsInOrder } from '@/modules/listings/model/aisle';
import { useScreen } from '@/platform/navigation/use-screen';
import { Category, SectionGroups } from './section-groups';

const { event } = AppConfig;

/** The shop's categories, or the groups of a template section: two products of each, and the way to its aisle. */
@Component({
  selector: 'page-home-categories',
  imports: [IonContent, ListState, Picture, ProductShelf, TabBanner, TextPipe],
  templateUrl: './home-categories.html',
  styleUrl: './home-categories.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeCategoriesPage extends TabScreen {
  readonly isTemplate = input(false);

  private readonly aisles = inject(AisleOpener);
  private readonly categories = inject(HomeCategoriesDataSet);
  private readonly categoryService = inject(HomeCategoryService);
  private readonly templateService = inject(HomeCategoryTemplateService);
  private readonly screen = useScreen();
  private readonly groups = new SectionGroups(() => this.section().sectionId);

  protected readonly dataSet = computed((): ShelfSet<Category> =>
    this.isTemplate() ? this.groups : this.categories,
  );
  /**
   * Whether a message about a failed or an empty list shows. Categories that all lack products count as empty. Groups
   * of a template section do not: they may show without products.
   */
  protected readonly showsMessage = computed(() => {
    const dataSet = this.dataSet();
    if (dataSet.isLoading() || dataSet.hasProducts()) return false;
    return dataSet.hasFailed() || !this.isTemplate() || dataSet.shelves().length === 0;
  });

  constructor() {
    super();
    merge(this.onCustomerChanged(), this.on(event.FLEX_HOME_CURRENT_TAB_GAIN_FOCUS)).subscribe(() =>
      this.dataSet().begin(),
    );
    merge(this.on(event.FLEX_HOME_TAB_CHANGED), this.events.on(event.LOBBY_CATEGORIES_READY))
      .pipe(
        filter(() => this.isChosen && this.isTemplate()),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.groups.load());
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.dataSet().begin();
  }

  override ionViewWillLeave(): void {
    super.ionViewWillLeave();
    if (this.isTemplate()) this.groups.clear();
    else this.categories.clearAndPreload();
  }

  protected fireOpenProductListing({ code, description: title }: Category): void {
    const kind = this.isTemplate() ? 'templateCategory' : 'category';
    const aisle = this.tabsOf(code).pipe(
      map((tabs) => ({ kind, code, title, tabs, color: this.color() }) as const),
    );
    this.aisles.open(aisle, this.screen.isShown);
  }

  private tabsOf(code: string): Observable<ListingTab[]> {
    if (!this.isTemplate()) return this.categoryService.loadFamiliesForCategory(code);
    return this.templateService
      .getSectionsByGroup(code)
      .pipe(map((sections) => tabsInOrder(sections, 'sectionId')));
  }
}
