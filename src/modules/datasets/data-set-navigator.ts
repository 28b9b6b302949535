import { inject, Injectable } from '@angular/core';
import { Observable, of } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/products/model/product';
import { Phone } from '@/platform/phone';
import { DataSet, DataSetItem, DataSetState, StateCallback } from './data-set';

const { defaultShrinkChunkSize, defaultShrinkChunkSizeIOS, defaultMaxItemsInView, defaultMaxItemsInViewIOS } =
  AppConfig.app;

/** How many items stay when those shown have reached the limit of the view. */
const KEPT_ITEMS = 18;

/** Receives no state when there is nothing new to show. */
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
  /** The generation of that list. */
  private generation = 0;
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
    this.dataSet.fetch(this.firstChunk(fetchCallback), skipNextPageFetching);
  }

  fetchWithTimeoutCheck(fetchCallback?: ChunkCallback<T>, TOCallback?: ChunkCallback<T>): void {
    this.fetchWithTOCheckAndPageControl(fetchCallback, TOCallback);
  }

  fetchWithTOCheckAndPageControl(
    fetchCallback?: ChunkCallback<T>,
    TOCallback?: ChunkCallback<T>,
    skipNextPageFetching = false,
  ): void {
    this.fetch(fetchCallback, skipNextPageFetching);
    this.handleTimeout(TOCallback);
  }

  handleTimeout(handleTimeoutCallback?: ChunkCallback<T>): void {
    this.dataSet.handleTimeout(
      this.whileBound((state) =>
        handleTimeoutCallback?.(this.nextChunk() ?? { ...state, list: this.dataNavigated }),
      ),
    );
  }

  /**
   * Adds the next chunk to the items shown. At the view's limit the oldest items go first, and `onShrink` is
   * told instead, because the screen has to find its place again.
   */
  next(nextCallback?: ChunkCallback<T>, onShrink?: ChunkCallback<T>): void {
    this.followDataSet();
    if (this.reachedFinal) nextCallback?.(this.finalState());
    else this.performNext(this.shrink() ? onShrink : nextCallback);
  }

  /** Drops the oldest items when the view's limit is reached. */
  gc(onShrink?: ChunkCallback<T>): void {
    this.followDataSet();
    if (this.shrink()) onShrink?.(this.nextChunk());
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
    clearCallback?.(this.getEmptyState());
  }

  clearAndPreset(clearCallback?: ChunkCallback<T>): void {
    this.dataSet.clearAndPreset();
    this.resetFlags();
    clearCallback?.(this.getEmptyState());
  }

  getEmptyState(): DataSetState<T> {
    return { ...this.dataSet.getState(), list: [], pageId: 1, dataRetrievedForPageIsEmpty: true };
  }

  /** Everything fetched and not dropped yet: what is still to be shown, then what is shown. */
  getSourceData(): T[] {
    return [...this.unseen(), ...this.dataNavigated];
  }

  private resetFlags(): void {
    this.dataNavigated = [];
    this.navigatorIndexPointer = 0;
    this.generation = this.dataSet.generation;
    this.reachedFinal = false;
  }

  /** A list that has begun anew is shown from its start. */
  private followDataSet(): void {
    if (this.generation !== this.dataSet.generation) this.resetFlags();
  }

  private performNext(callback?: ChunkCallback<T>): void {
    const chunk = this.nextChunk();
    if (chunk) {
      callback?.(chunk);
      return;
    }
    this.dataSet.fetchInfinite(
      this.whileBound((state) => {
        this.reachedFinal = state.dataRetrievedForPageIsEmpty;
        callback?.(this.reachedFinal ? this.finalState() : this.nextChunk());
      }),
    );
  }

  private firstChunk(callback?: ChunkCallback<T>): StateCallback<T> {
    return this.whileBound((state) => {
      const isEmpty = state.dataRetrievedForPageIsEmpty && state.list.length === 0;
      callback?.(isEmpty ? this.getEmptyState() : this.nextChunk());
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
    return { ...this.dataSet.getState(), list: this.dataNavigated };
  }

  private finalState(): DataSetState<T> {
    return { ...this.dataSet.getState(), list: this.dataNavigated, dataRetrievedForPageIsEmpty: true };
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
