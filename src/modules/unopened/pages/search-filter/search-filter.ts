/*
 * Lets the customer pick attribute values and one order, then searches again with them. The picked
 * values live as `selected` flags on the records in `filterCriterias`, the order in `sortBy`, and
 * `filterQty` counts both. `apply` uses that count to choose between a search and a plain step
 * back. A search loads its data set first and then hands it to the listing.
 */
import { UpperCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { ProductSearch } from '@/modules/catalogue/model/product-search';
import { ProductPages } from '@/modules/catalogue/providers/product-pages';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { FilterCriteria } from '@/modules/listings/model/filter-criteria';
import { attributeFilter, orderByChoices, selectedValues } from '@/modules/unopened/model/attribute-filter';
import { SearchFilterDataSet } from '@/modules/unopened/providers/keyword-data-sets';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { PressGuard } from '@/util/press-guard';

/**
 * Filters and orders the results of the classic search. It opens only from the results of `SearchPage`. Not in use:
 * customers filter in `FilterModalPage`.
 */
@Component({
  selector: 'page-search-filter',
  imports: [Header, Icon, IonContent, UpperCasePipe],
  templateUrl: './search-filter.html',
  styleUrl: './search-filter.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchFilterPage {
  readonly filter = input.required<Partial<ProductSearch>>();
  /** The listing's own records: what is selected on them is still selected at the next opening. */
  readonly filterCriterias = input.required<FilterCriteria[]>();

  private readonly navigation = inject(Navigation);
  private readonly pages = inject(ProductPages);
  private readonly viewUtils = inject(ViewUtils);
  private readonly screen = useScreen({ back: () => this.onBackButton() });

  protected readonly orderBy = orderByChoices;
  protected readonly sortBy = signal('');
  private readonly presses = new PressGuard();
  private backButtonApplies = true;

  /**
   * A method and not a `computed`, because `selected` is a plain property whose change no signal
   * announces. Rojo, Azul, Grande and one order give 4.
   */
  protected filterQty(): number {
    return selectedValues(this.filterCriterias()).length + (this.sortBy() ? 1 : 0);
  }

  /**
   * Pressing the chosen order again removes it, and another code replaces it.
   */
  protected selectOrderItem(code: string): void {
    this.sortBy.update((chosen) => (chosen === code ? '' : code));
  }

  protected reset(): void {
    this.sortBy.set('');
    // This changes the listing's own records, so the values are still cleared when the screen is
    // next opened.
    for (const value of selectedValues(this.filterCriterias())) value.selected = false;
  }

  protected apply(): Promise<void> {
    return this.presses.run(() =>
      this.filterQty() > 0 ? this.performSearch() : this.navigation.pop({ animated: false }),
    );
  }

  /**
   * The phone's back button applies the filters, which opens the results. When the customer comes back from there, the
   * next press closes this screen.
   */
  private onBackButton(): Promise<void> {
    if (!this.backButtonApplies) return this.navigation.pop();
    // Cleared before applying and never set again, so a second press closes the screen even if the
    // search failed. With nothing chosen, the first press already goes back.
    this.backButtonApplies = false;
    return this.apply();
  }

  private async performSearch(): Promise<void> {
    // Both parts of the filter may be absent, so they get defaults. The attribute text joins ids
    // and values, such as `12$Rojo$12$Azul$7$Grande$`.
    const dataSet = new SearchFilterDataSet(this.pages, {
      criteria: this.filter().criterion ?? '',
      searchId: this.filter().searchPaginationId ?? null,
      attribute: attributeFilter(this.filterCriterias()),
      sortBy: this.sortBy(),
    });
    await this.viewUtils.whileLoading(() => dataSet.fetch(), '');
    // The customer may have left during the load. The listing must not then open over another
    // screen, so the data set is reset instead.
    if (!this.screen.isShown()) return dataSet.reset();

    await this.navigation.push(
      'ProductListingFilteredPage',
      {
        dataSet,
        showBackFiltersButton: true,
        showBackFiltersButtonQty: this.filterQty(),
      },
      { animated: false },
    );
  }
}
