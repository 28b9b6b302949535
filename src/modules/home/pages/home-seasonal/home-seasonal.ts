/*
 * Shows each season with a short shelf of its products and opens the full listing of a season on a
 * press. The data set holds the seasons and their products, and the page only derives from it what
 * the template draws. It is begun on entering the view and whenever the customer changes, and on
 * leaving it is cleared and loads ahead for the next visit.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ListState } from '@/components/list-state/list-state';
import { Picture } from '@/components/picture/picture';
import { ProductShelf } from '@/modules/home/pages/tab-screen/product-shelf';
import { TabScreen } from '@/modules/home/pages/tab-screen/tab-screen';
import { HomeSeasonsDataSet, ListedSeason } from '@/modules/home/providers/home-seasons-data-set';
import { TileActions } from '@/modules/product/providers/tile-actions';
import { Navigation } from '@/platform/navigation/navigation';

/** A season with fewer products shows only its picture. */
const FEWEST = 4;
/**
 * The number of products on a shelf; a season with more of them also gets a button to its listing.
 */
const MOST = 6;

/** The shop's seasons, one under the other. */
@Component({
  selector: 'page-home-seasonal',
  imports: [IonContent, ListState, Picture, ProductShelf],
  templateUrl: './home-seasonal.html',
  styleUrl: './home-seasonal.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeSeasonalPage extends TabScreen {
  private readonly actions = inject(TileActions);
  private readonly navigation = inject(Navigation);
  protected readonly dataSet = inject(HomeSeasonsDataSet);

  /**
   * Undefined products stay undefined, which keeps a shelf that is still loading apart from one
   * with too few. Three products give an empty shelf, six show in full, and seven show six with
   * `hasMore` set.
   */
  protected readonly seasons = computed(() =>
    this.dataSet.shelves().map(({ entry: season, products }) => ({
      season,
      featureProducts: products && (products.length >= FEWEST ? products.slice(0, MOST) : []),
      hasMore: !!products && products.length > MOST,
    })),
  );

  constructor() {
    super();
    this.onCustomerChanged().subscribe(() => this.dataSet.begin());
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.dataSet.begin();
  }

  override ionViewWillLeave(): void {
    super.ionViewWillLeave();
    // Called on leaving, so that the next visit can find the seasons already requested.
    this.dataSet.clearAndPreload();
  }

  protected fireOpenProductListing(season: ListedSeason): void {
    void this.actions.presses.run(() =>
      this.navigation.push('ProductListingPage', {
        dataSet: this.dataSet.listOf(season),
        title: season.description,
        activateTimers: false,
      }),
    );
  }
}
