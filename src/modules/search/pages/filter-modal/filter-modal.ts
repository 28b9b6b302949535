/*
 * Shows the sections it is given and changes those very objects, so that choices survive a closing
 * that hands back nothing. Escape, the back action and the close button lead to `close`, which has
 * a result only after a clearing; `applyFilters` always passes on the current choices. The signals
 * hold just what the sections themselves cannot tell: whether the order was picked in this
 * instance, and whether the filters were cleared.
 */
import { NgTemplateOutlet, UpperCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input, signal } from '@angular/core';
import { Choice } from '@/components/form/choice';
import { Icon } from '@/components/icon/icon';
import { Sheet } from '@/components/sheet/sheet';
import {
  ChosenFilters,
  FILTERS_APPLIED,
  FilterSectionSet,
  FilterSortOption,
  resetFilters,
  SortSection,
} from '@/modules/search/model/filter-sections';
import { Overlay } from '@/platform/navigation/overlay';
import { useScreen } from '@/platform/navigation/use-screen';
import { PriceRange } from './price-range';

/** Sorts and narrows the results of the as-you-type search. */
@Component({
  selector: 'page-filter-modal',
  imports: [Choice, Icon, NgTemplateOutlet, PriceRange, Sheet, UpperCasePipe],
  templateUrl: './filter-modal.html',
  styleUrl: './filter-modal.scss',
  host: { '(document:keydown.escape)': 'close()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterModalPage {
  readonly filters = input<FilterSectionSet>();
  readonly overlay = new Overlay<ChosenFilters>();

  private readonly isOrderNew = signal(false);
  private readonly wasCleared = signal(false);
  /**
   * A shallow copy: the sections in it are the same objects as in the input, so later ticks show
   * in it without a new computation.
   */
  private readonly chosen = computed(() => {
    const filters = this.filters();
    return filters && { ...filters, isOrderNew: this.isOrderNew() };
  });
  /** Clearing takes effect also without "Aplicar filtros". */
  protected readonly resultOfClosing = computed(() => (this.wasCleared() ? this.chosen() : undefined));

  constructor() {
    useScreen({ back: () => this.close() });
  }

  protected close(): Promise<void> {
    return this.overlay.close(this.resultOfClosing());
  }

  protected onSortChange({ options }: SortSection, chosen: FilterSortOption): void {
    // Compares by identity, so `chosen` must be one of the objects in `options`; a copy would
    // leave them all unticked.
    for (const option of options) option.checked = option === chosen;
    this.isOrderNew.set(true);
  }

  protected applyFilters(): Promise<void> {
    localStorage.setItem(FILTERS_APPLIED, 'true');
    return this.overlay.close(this.chosen());
  }

  protected clearFilters(filters: FilterSectionSet): void {
    localStorage.setItem(FILTERS_APPLIED, 'false');
    resetFilters(filters);
    this.wasCleared.set(true);
  }
}
