import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { ListState } from '@/components/list-state/list-state';
import { AppConfig } from '@/config/config';
import { DataSetNavigator } from '@/modules/datasets/data-set-navigator';
import { PagedProducts } from '@/modules/home/pages/tab-screen/paged-products';
import { TabBanner } from '@/modules/home/pages/tab-screen/tab-banner';
import { TabScreen } from '@/modules/home/pages/tab-screen/tab-screen';
import { HomeFavsDataSet } from '@/modules/home/providers/home-data-sets';
import { TileActions } from '@/modules/product/providers/tile-actions';

const { event } = AppConfig;

/** The customer's favourites. The home refreshes them when they change, and this tab takes that list over. */
@Component({
  selector: 'page-home-favs',
  imports: [IonContent, ListState, PagedProducts, TabBanner],
  template: `
    <ion-content>
      <app-tab-banner [keepPlace]="list.items().length > 0" />
      <app-paged-products [list]="list">
        <app-list-state icon="heart" retry (retried)="list.restart()"
          >No has seleccionado ningún producto como favorito.</app-list-state
        >
      </app-paged-products>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeFavsPage extends TabScreen {
  private readonly dataSet = inject(HomeFavsDataSet);
  protected readonly list = new DataSetNavigator(() => this.dataSet);

  /**
   * The list's generation when another screen covered the home. If it is still the same on return, this tab reloads the
   * list.
   */
  private outdated?: number;
  private isProductOpening = false;
  /**
   * The number of tiles when the customer opened a product from this tab, else 0. On return the list keeps its place.
   * If the list is reloaded while the product is open, it grows back to this length.
   */
  private keptLength = 0;

  constructor() {
    super();
    inject(TileActions)
      .productOpened.pipe(takeUntilDestroyed())
      .subscribe(() => (this.isProductOpening = this.isChosen));
    this.on(event.FLEX_HOME_CURRENT_TAB_LOST_FOCUS).subscribe(() => {
      this.outdated = this.dataSet.generation();
      this.keptLength = this.isProductOpening ? this.list.items().length : 0;
    });
    this.on(event.FLEX_HOME_CURRENT_TAB_GAIN_FOCUS).subscribe(() => {
      const keepsPlace = this.keptLength > 0;
      this.isProductOpening = false;
      this.keptLength = 0;
      if (keepsPlace) return;
      if (this.outdated === this.dataSet.generation()) this.list.restart();
      this.scrollToTop();
    });
    // If this is the home's first tab and already chosen, a return to the first tab does not run `ionViewWillEnter`.
    // This event replaces it.
    this.on(event.FLEX_HOME_TAB_CHANGED).subscribe(() => this.scrollToTop());
    this.on(event.FLEX_HOME_RESPONSE_TO_FAVS_CHANGE).subscribe(() => {
      void this.list.growTo(this.keptLength);
      // While another screen covers the home, this has no effect, and the customer keeps their place.
      this.scrollToTop();
    });
    this.onCustomerChanged().subscribe(() => this.list.begin());
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.list.begin();
  }

  override ionViewWillLeave(): void {
    super.ionViewWillLeave();
    this.isProductOpening = false;
    this.keptLength = 0;
    this.dataSet.reset();
  }
}
