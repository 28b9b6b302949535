import { computed, signal } from '@angular/core';
import { AppConfig } from '@/config/config';
import { DataSet, DataSetState } from '@/modules/datasets/data-set';

const { defaultShrinkChunkSize: FIRST_CHUNK } = AppConfig.app;

/** Two rows: as many tiles as a slow phone draws without a pause in its scrolling. */
const CHUNK = 4;

/** A list as short as this is taken for complete. */
const SHORT_LIST = 5;

/**
 * What a listing shows of a data set. The data set belongs to the whole app: the listing borrows it while it
 * is in front, and goes on with its own list when it returns.
 */
export class ShownList {
  private readonly state = signal<DataSetState>({
    list: [],
    pageId: 0,
    isFetchingData: true,
    isTimeout: false,
    dataRetrievedForPageIsEmpty: false,
  });
  private readonly count = signal<number>(FIRST_CHUNK);
  /** What the data set says about this list; another list may have it say something else meanwhile. */
  readonly summary = signal('');

  readonly products = computed(() => this.state().list.slice(0, this.count()));
  readonly isLoading = computed(() => this.state().isFetchingData);
  readonly hasFailed = computed(() => this.state().isTimeout);
  readonly hasEnded = computed(() => {
    const { list, isFetchingData, isTimeout, dataRetrievedForPageIsEmpty } = this.state();
    if (isFetchingData || isTimeout || this.count() < list.length) return false;
    return dataRetrievedForPageIsEmpty || (list.length > 0 && list.length <= SHORT_LIST);
  });

  private giveBack?: () => void;
  private resume?: () => void;
  private listId?: symbol;

  constructor(readonly dataSet: DataSet) {}

  /** Shows the list, at first as the data set brings it along. */
  enter(): void {
    this.resume?.();
    if (this.resume && this.isOwn()) {
      if (this.isLoading()) this.fetch();
      return;
    }
    this.dataSet.turnOffPreviewCache();
    this.giveBack = this.dataSet.takeStateSnapshot();
    this.dataSet.finishProcessing();
    this.show({
      ...this.dataSet.getState(),
      dataRetrievedForPageIsEmpty: this.dataSet.isEmpty() && this.dataSet.isKeepEmpty(),
    });
  }

  /** Asks for the first page, unless the list has one or is known to be empty. */
  begin(): void {
    if (this.products().length === 0) this.more();
  }

  /** Leaves the data set as it was found, unless the next screen has begun a list of its own there. */
  leave(): void {
    if (!this.isOwn()) return;
    this.remember();
    this.giveBack?.();
  }

  more(): void {
    if (this.isLoading() || this.hasFailed() || this.hasEnded()) return;
    if (this.count() < this.state().list.length) this.count.update((count) => count + CHUNK);
    else this.fetch();
  }

  /** Asks for the next page, or again for one that has failed. */
  fetch(): void {
    if (!this.isOwn()) return;
    this.state.update((state) => ({ ...state, isFetchingData: true, isTimeout: false }));
    this.dataSet.fetchWithTimeoutCheck(this.show);
  }

  sortBy(order: string): void {
    this.dataSet.setSortBy(order);
    this.count.set(FIRST_CHUNK);
    this.show(this.dataSet.getState());
    this.fetch();
  }

  private readonly show = (state: DataSetState): void => {
    // Before its first page is there, a list in a new order still holds the old one.
    this.state.set(state.pageId > 0 ? state : { ...state, list: [] });
    this.summary.set(this.dataSet.getSummary());
    this.remember();
  };

  private remember(): void {
    this.resume = this.dataSet.takeStateSnapshot();
    this.listId = this.dataSet.listId;
  }

  private isOwn(): boolean {
    return this.dataSet.listId === this.listId;
  }
}
