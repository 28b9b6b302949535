import { computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { Events } from '@/util/events';
import { DataSet, DataSetState } from './data-set';

const { defaultShrinkChunkSize: CHUNK } = AppConfig.app;

/** A list as short as this is taken for complete. */
const SHORT_LIST = 5;

/**
 * The products of a data set as a screen shows them: a chunk more at a time, each product once, with the
 * hearts that change meanwhile. It is made with its screen.
 *
 * A data set belongs to the whole app. A listing borrows it while it is in front (`enter`, `leave`), and goes
 * on with its own list when it returns; a tab of the home begins its list anew (`restart`).
 */
export class ShownList {
  private readonly state = signal<DataSetState>({
    list: [],
    pageId: 0,
    isFetchingData: true,
    isTimeout: false,
    dataRetrievedForPageIsEmpty: false,
  });
  private readonly count = signal<number>(CHUNK);
  /** The products whose hearts have changed since they came, as they are now. */
  private readonly changed = signal<ReadonlyMap<Product, Product>>(new Map());
  private readonly all = computed(() => {
    const { list } = this.state();
    const changed = this.changed();
    const codes = new Set<string>();
    return list
      .filter(({ productCode }) => codes.size < codes.add(productCode).size)
      .map((product) => changed.get(product) ?? product);
  });

  /** What the data set says about this list; another list may have it say something else meanwhile. */
  readonly summary = signal('');
  readonly products = computed(() => this.all().slice(0, this.count()));
  readonly isLoading = computed(() => this.state().isFetchingData);
  readonly hasFailed = computed(() => this.state().isTimeout);
  readonly hasEnded = computed(() => {
    const { list, isFetchingData, isTimeout, dataRetrievedForPageIsEmpty } = this.state();
    if (isFetchingData || isTimeout || this.count() < this.all().length) return false;
    return dataRetrievedForPageIsEmpty || (list.length > 0 && list.length <= SHORT_LIST);
  });

  private giveBack?: () => void;
  private resume?: () => void;
  private listId?: symbol;

  /** The data set may come later than the screen, as its parameter, or not at all. */
  constructor(private readonly dataSet: () => DataSet | undefined) {
    inject(Events)
      .on(AppConfig.event.ITEM_CHANGED_IN_WISHLIST_LIST)
      .pipe(takeUntilDestroyed())
      .subscribe(({ product }) => this.changeHeart(product));
  }

  /** Shows the list, at first as the data set brings it along. */
  enter(): void {
    this.resume?.();
    if (this.resume && this.isOwn()) {
      if (this.isLoading()) this.fetch();
      return;
    }
    const dataSet = this.dataSet();
    if (!dataSet) return;
    dataSet.turnOffPreviewCache();
    this.giveBack = dataSet.takeStateSnapshot();
    dataSet.finishProcessing();
    this.show({
      ...dataSet.getState(),
      dataRetrievedForPageIsEmpty: dataSet.isEmpty() && dataSet.isKeepEmpty(),
    });
  }

  /** Leaves the data set as it was found, unless the next screen has begun a list of its own there. */
  leave(): void {
    if (!this.isOwn()) return;
    this.remember();
    this.giveBack?.();
  }

  /** Asks for the first page, unless the list has one or is known to be empty. */
  begin(): void {
    if (this.products().length === 0) this.more();
  }

  /** Has the list begin anew, also behind another screen: it is there when the customer comes back. */
  restart(): void {
    this.count.set(CHUNK);
    this.dataSet()?.clear(this.show);
    this.fetch(true);
  }

  sortBy(order: string): void {
    const dataSet = this.dataSet();
    if (!dataSet) return;
    dataSet.setSortBy(order);
    this.count.set(CHUNK);
    this.show(dataSet.getState());
    this.fetch();
  }

  more(): void {
    if (this.isLoading() || this.hasFailed() || this.hasEnded()) return;
    if (this.count() < this.all().length) this.count.update((count) => count + CHUNK);
    else this.fetch();
  }

  /** Asks for the next page, or again for one that has failed; the page after it is asked for ahead. */
  fetch(skipNextPageFetching = false): void {
    if (!this.isOwn()) return;
    this.state.update((state) => ({ ...state, isFetchingData: true, isTimeout: false }));
    this.dataSet()?.fetchWithTimeoutCheck(this.show, undefined, skipNextPageFetching);
  }

  /** Whether the data set still holds this list, and not one that another screen has begun. */
  isOwn(): boolean {
    return this.dataSet()?.listId === this.listId;
  }

  private readonly show = (state: DataSetState): void => {
    // Before its first page is there, a list in a new order still holds the old one.
    this.state.set(state.pageId > 0 ? state : { ...state, list: [] });
    this.summary.set(this.dataSet()?.getSummary() ?? '');
    this.remember();
  };

  private remember(): void {
    this.resume = this.dataSet()?.takeStateSnapshot();
    this.listId = this.dataSet()?.listId;
  }

  private changeHeart({ productCode, isInWishList }: Product): void {
    const changed = new Map(this.changed());
    for (const product of this.state().list) {
      if (product.productCode === productCode) changed.set(product, { ...product, isInWishList });
    }
    this.changed.set(changed);
  }
}
