import { inject, Injectable } from '@angular/core';
import { Observable, of } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { Phone } from '@/platform/phone';
import { DataSet, DataSetItem, DataSetState, StateCallback } from './data-set';

const { defaultShrinkChunkSize, defaultShrinkChunkSizeIOS, defaultMaxItemsInView, defaultMaxItemsInViewIOS } =
  AppConfig.app;

/** How many items stay when those shown have reached the limit of the view. */
const KEPT_ITEMS = 18;

/** Receives no state when there is nothing to show, and nothing was asked for. */
export type ChunkCallback<T> = (state?: DataSetState<T>) => void;

/** What a navigator shows before a screen has bound it. */
class EmptyDataSet<T extends DataSetItem> extends DataSet<T> {
  protected retrievePage(): Observable<T[]> {
    return of([]);
  }
}

/**
 * Shows the list of a data set chunk by chunk, and asks for its next page once all of it is shown. A state
 * carries all items shown so far; what a screen takes out of that list stays out of it.
 */
export abstract class DataSetNavigator<T extends DataSetItem = Product> {
  private dataSet: DataSet<T> = new EmptyDataSet<T>();
  private dataNavigated: T[] = [];
  /** How far into the data set's list the items shown reach. */
  private navigatorIndexPointer = 0;
  private listId?: symbol;
  private reachedFinal = false;

  private readonly isIOS = inject(Phone).isIOS;
  private readonly chunkSize = this.isIOS ? defaultShrinkChunkSizeIOS : defaultShrinkChunkSize;
  private readonly maxItemsInView = this.isIOS ? defaultMaxItemsInViewIOS : defaultMaxItemsInView;

  /** Whether a rest of less than two chunks shows at once. */
  protected dispatchAllSizeLessThanChunkSize(): boolean {
    return false;
  }

  setDataSet(dataSet: DataSet<T>): void {
    this.dataSet = dataSet;
    dataSet.turnOffPreviewCache();
    this.resetFlags();
  }

  /** Shows the list from its start, after its next page has been added. */
  fetch(fetchCallback?: ChunkCallback<T>, skipNextPageFetching = false): void {
    this.resetFlags();
    this.dataSet.fetch(this.answer(fetchCallback), skipNextPageFetching);
  }

  fetchWithTimeoutCheck(
    fetchCallback?: ChunkCallback<T>,
    TOCallback?: ChunkCallback<T>,
    skipNextPageFetching = false,
  ): void {
    this.resetFlags();
    this.dataSet.fetchWithTimeoutCheck(
      this.answer(fetchCallback),
      this.whileBound((state) => TOCallback?.(this.shown(state))),
      skipNextPageFetching,
    );
  }

  /**
   * Adds the next chunk to the items shown. At the view's limit the oldest items go first, and `onShrink` is
   * told instead, because the screen has to find its place again.
   */
  next(nextCallback?: ChunkCallback<T>, onShrink?: ChunkCallback<T>): void {
    this.followDataSet();
    if (this.reachedFinal) {
      nextCallback?.(this.finalState());
      return;
    }
    const callback = this.shrink() ? onShrink : nextCallback;
    const chunk = this.nextChunk();
    if (chunk) callback?.(chunk);
    else this.dataSet.fetch(this.answer(callback));
  }

  /** Shows from its start what the data set already holds. */
  sync(fetchCallback?: ChunkCallback<T>): void {
    this.resetFlags();
    fetchCallback?.(this.nextChunk());
  }

  prepare(clearCallback?: ChunkCallback<T>): void {
    this.dataSet.prepare();
    this.sync(clearCallback);
  }

  clear(clearCallback?: ChunkCallback<T>): void {
    this.dataSet.clear();
    this.resetFlags();
    clearCallback?.(this.finalState());
  }

  clearAndPreset(clearCallback?: ChunkCallback<T>): void {
    this.dataSet.clearAndPreset();
    this.resetFlags();
    clearCallback?.(this.finalState());
  }

  /** Everything fetched and not dropped yet: what is still to be shown, then what is shown. */
  getSourceData(): T[] {
    return [...this.unseen(), ...this.dataNavigated];
  }

  private resetFlags(): void {
    this.dataNavigated = [];
    this.navigatorIndexPointer = 0;
    this.listId = this.dataSet.listId;
    this.reachedFinal = false;
  }

  /** A list that has begun anew is shown from its start. */
  private followDataSet(): void {
    if (this.listId !== this.dataSet.listId) this.resetFlags();
  }

  /** Tells what the data set has brought: the next chunk, or that there is none and why. */
  private answer(callback?: ChunkCallback<T>): StateCallback<T> {
    return this.whileBound((state) => {
      const chunk = this.nextChunk();
      this.reachedFinal = !chunk && state.dataRetrievedForPageIsEmpty;
      callback?.(chunk ?? this.shown(state));
    });
  }

  /** Drops the answers of a data set that another one has replaced since. */
  private whileBound(callback: StateCallback<T>): StateCallback<T> {
    const { dataSet } = this;
    return (state) => {
      if (dataSet === this.dataSet) callback(state);
    };
  }

  private unseen(): T[] {
    return this.dataSet.getState().list.slice(this.navigatorIndexPointer);
  }

  private nextChunk(): DataSetState<T> | undefined {
    this.followDataSet();
    const unseen = this.unseen();
    if (!unseen.length) return undefined;
    const all = unseen.length < 2 * this.chunkSize && this.dispatchAllSizeLessThanChunkSize();
    const chunk = all ? unseen : unseen.slice(0, this.chunkSize);
    this.dataNavigated = [...this.dataNavigated, ...chunk];
    this.navigatorIndexPointer += chunk.length;
    return this.shown(this.dataSet.getState());
  }

  private shown(state: DataSetState<T>): DataSetState<T> {
    return { ...state, list: this.dataNavigated, pageId: state.pageId || 1 };
  }

  private finalState(): DataSetState<T> {
    return { ...this.shown(this.dataSet.getState()), dataRetrievedForPageIsEmpty: true };
  }

  private shrink(): boolean {
    if (this.dataNavigated.length < this.maxItemsInView) return false;
    this.dataNavigated = this.dataNavigated.slice(-KEPT_ITEMS);
    return true;
  }
}

// The aisle listing pages three lists at a time.

@Injectable({ providedIn: 'root' })
export class TabbedDataSetNavigator extends DataSetNavigator {}

@Injectable({ providedIn: 'root' })
export class TabbedSectionDataSetNavigator extends DataSetNavigator {}

@Injectable({ providedIn: 'root' })
export class TabbedSectionBackwardDataSetNavigator extends DataSetNavigator {}
