import { ChangeDetectionStrategy, Component, computed, inject, OnDestroy } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { merge } from 'rxjs';
import { ListState } from '@/components/list-state/list-state';
import { AppConfig } from '@/config/config';
import { ProductPages } from '@/modules/catalogue/providers/product-pages';
import { DataSetNavigator } from '@/modules/datasets/data-set-navigator';
import { PagedProducts } from '@/modules/home/pages/tab-screen/paged-products';
import { TabBanner } from '@/modules/home/pages/tab-screen/tab-banner';
import { TabScreen } from '@/modules/home/pages/tab-screen/tab-screen';
import { HomeSectionDataSet } from '@/modules/home/providers/listing-data-sets';

const { event } = AppConfig;

/** The products that the shop has put into a section. Each such tab has a list of its own. */
@Component({
  selector: 'page-home-section',
  imports: [IonContent, ListState, PagedProducts, TabBanner],
  template: `
    <ion-content>
      <app-tab-banner [interval]="3000" [keepPlace]="list.items().length > 0" />
      <app-paged-products [list]="list">
        <app-list-state icon="albums" retry (retried)="list.restart()"
          >No encontramos información de productos.</app-list-state
        >
      </app-paged-products>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeSectionPage extends TabScreen implements OnDestroy {
  private readonly pages = inject(ProductPages);
  private readonly dataSet = computed(() => new HomeSectionDataSet(this.pages, this.section().sectionId));
  protected readonly list = new DataSetNavigator(this.dataSet);

  constructor() {
    super();
    // After the menu, the search and the cart the list begins anew.
    this.events
      .on(event.SIDEBAR_MENU_OPTION_REQUESTED)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.dataSet().reset());
    merge(this.on(event.FLEX_HOME_TAB_CHANGED), this.on(event.FLEX_HOME_CURRENT_TAB_GAIN_FOCUS)).subscribe(
      () => {
        if (this.list.items().length === 0) this.scrollToTop();
        this.list.begin();
      },
    );
    this.onCustomerChanged().subscribe(() => this.list.restart());
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.events.publish(event.HOME_MAIN_TAB_WILL_ENTER);
    this.list.begin();
  }

  override ionViewWillLeave(): void {
    super.ionViewWillLeave();
    this.dataSet().reset();
  }

  ngOnDestroy(): void {
    this.dataSet().reset();
  }
}
