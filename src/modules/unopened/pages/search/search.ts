/*
 * Takes a term from the search field or the recent terms, fetches its first results and opens a
 * listing with them. `searchTerm` checks the network and trims the term, and `performSearch` then
 * loads, reports and navigates, in that order. Recent terms are read again on each entry, while
 * the categories load once with the page. The listing receives the loaded data set and an
 * unfetched one for related products.
 */
import { ChangeDetectionStrategy, Component, inject, signal, viewChild } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { catchError, EMPTY, map } from 'rxjs';
import { Header } from '@/components/header/header';
import { ListState } from '@/components/list-state/list-state';
import { QuickAccess } from '@/components/quick-access/quick-access';
import { TitledCard } from '@/components/titled-card/titled-card';
import { AppConfig } from '@/config/config';
import { ProductCategory } from '@/modules/catalogue/model/product-category';
import { ProductPages } from '@/modules/catalogue/providers/product-pages';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { SearchBar } from '@/modules/search/components/search-bar/search-bar';
import { SearchRows } from '@/modules/search/components/search-rows/search-rows';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { SearchDataSet, SearchSimilarDataSet } from '@/modules/unopened/providers/keyword-data-sets';
import { RecentTerms } from '@/modules/unopened/providers/recent-terms';
import { Analytics } from '@/platform/analytics/analytics';
import { FacebookAnalytics } from '@/platform/analytics/facebook-analytics';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { PressGuard } from '@/util/press-guard';

/**
 * The classic search: Enter opens a listing of the results. Below the field are recent terms and the categories. Not in
 * use: customers search in `LiveSearchPage`.
 */
@Component({
  selector: 'page-search',
  imports: [Header, IonContent, ListState, QuickAccess, SearchBar, SearchRows, TitledCard],
  templateUrl: './search.html',
  styleUrl: './search.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchPage {
  private readonly analytics = inject(Analytics);
  private readonly facebook = inject(FacebookAnalytics);
  private readonly navigation = inject(Navigation);
  private readonly pages = inject(ProductPages);
  private readonly recentTerms = inject(RecentTerms);
  private readonly sessionManager = inject(SessionManagerService);
  protected readonly viewUtils = inject(ViewUtils);
  private readonly screen = useScreen({
    analytics: { name: 'Pantalla de Buscar de Productos' },
  });

  protected readonly searchQueryText = signal('');
  protected readonly localTermsList = signal<{ description: string }[]>([]);
  protected readonly categories = rxResource({
    stream: () => this.sessionManager.getDataSet(AppConfig.session.PRODUCT_CATEGORY),
  });

  /**
   * A required view child throws when read before the view exists, so it is used in the Ionic
   * hooks and not in the constructor.
   */
  private readonly bar = viewChild.required(SearchBar);
  private readonly presses = new PressGuard();

  /**
   * Runs on each entry, so a term added by the last search is there on return. If reading fails,
   * `EMPTY` leaves the present list as it is.
   */
  ionViewWillEnter(): void {
    this.recentTerms
      .list()
      .pipe(
        map((terms) => terms.map((description) => ({ description }))),
        catchError(() => EMPTY),
      )
      .subscribe((terms) => this.localTermsList.set(terms));
  }

  ionViewDidEnter(): void {
    // Focus is set on the first visit alone, so coming back from the results does not put the
    // cursor in the field again.
    if (this.screen.visits() === 1) this.bar().focus();
  }

  ionViewWillLeave(): void {
    this.bar().closeKeyboard();
  }

  protected searchTerm(term: string): Promise<void> {
    return this.presses.run(async () => {
      // Stops before the text is changed, so an attempt without a network leaves the screen as it
      // was.
      if (!this.viewUtils.requireNetwork()) return;
      // The trimmed term is both kept and searched: ' tv ' becomes 'tv'.
      this.searchQueryText.set(term.trim());
      await this.performSearch(term.trim());
    });
  }

  protected openCategory({ code, description }: ProductCategory): void {
    void this.navigation.push('SearchCategoriesFamilyPage', {
      categoryCode: code,
      categoryName: description,
    });
  }

  private async performSearch(criteria: string): Promise<void> {
    // Both data sets take this object, so the related products belong to the same term and order
    // as the results.
    const search = { criteria, sortBy: AppConfig.sorting.BRAND };
    const dataSet = new SearchDataSet(this.pages, search);
    await this.viewUtils.whileLoading(() => dataSet.fetch(), '');
    // If the customer left during the load, the search is dropped: no listing opens, and the term
    // is neither remembered nor reported.
    if (!this.screen.isShown()) return dataSet.reset();

    // Reported before navigating, and also when nothing was found.
    this.report(criteria, dataSet.list().length > 0);
    // `dataSet` is already filled, so the listing can show it without asking again.
    await this.navigation.push('ProductListingPage', {
      dataSet,
      dataSetSimilar: new SearchSimilarDataSet(this.pages, search),
      searchFilter: { criterion: criteria },
    });
  }

  /**
   * An empty text is not remembered, even if it found products, but both analytics services still
   * hear of it. For 'xyz' without results, no term is added and `fb_success` is '0'.
   */
  private report(text: string, found: boolean): void {
    // Nothing waits for the term to be stored, so a slow store does not delay the listing.
    if (found && text) void this.recentTerms.add(text);
    this.analytics.trackEvent('Producto', 'Buscar', text, 0);
    this.facebook.log('fb_mobile_search', {
      fb_search_string: text,
      fb_content_type: 'Buscar',
      fb_success: found ? '1' : '0',
    });
  }
}
