import { inject } from '@angular/core';
import {
  catchError,
  defaultIfEmpty,
  defer,
  map,
  merge,
  Observable,
  of,
  share,
  Subject,
  Subscription,
  take,
  tap,
  timer,
} from 'rxjs';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { Events } from '@/util/events';
import { StringUtils } from '@/util/string-utils';

const PREFETCH_DELAY = 1000;
const PREVIEW_PAGE_SIZE = 50;

/** What a list holds: the shop answers "nothing" with rows whose code is blank. */
export type DataSetItem = Pick<Product, 'productCode'>;

export interface DataSetState<T = Product> {
  isTimeout: boolean;
  isFetchingData: boolean;
  list: T[];
  /** The last page in the list; 0 before the first. */
  pageId: number;
  /** The page last asked for was empty: the list has ended. */
  dataRetrievedForPageIsEmpty: boolean;
}

export type StateCallback<T> = (state: DataSetState<T>) => void;

/**
 * A list that the shop delivers page by page.
 *
 * There is only ever one page to come, the one after `pageId`. It is under way (`request`), then parked
 * (`nextPage`), and a fetch moves it to the end of `list`. Whatever makes the list go on elsewhere, a reset
 * above all, goes through `continueAfter`, which drops both and ends all that still waits for them.
 */
export abstract class DataSet<T extends DataSetItem = Product> {
  private list: T[] = [];
  /** Names the list for a view over it; each page 1 begins a new one. */
  listId = Symbol();
  private pageId = 0;
  private isFetchingData = true;
  private isTimeout = false;

  private request?: Observable<T[] | null>;
  private nextPage: T[] = [];
  /** All that waits for a page, and the timers. */
  private pending = new Subscription();
  private timeoutTimer = Subscription.EMPTY;
  private readonly timedOut = new Subject<null>();

  /** What the next fetches show of a long first page, the whole page last. */
  private previewSteps: T[][] = [];
  private previewModeCacheOn = true;
  private preLoadMode = true;

  private keepEmpty = false;
  private sortBy = '';
  private sessionNumber = 0;
  private onNextPageRetrieved?: (hasItems: boolean) => void;

  constructor() {
    inject(Events)
      .on(AppConfig.event.SESSSION_RESET)
      .subscribe(() => {
        this.sessionNumber++;
        this.reset();
      });
  }

  /** The items of a page, counted from 1; an empty page ends the list. */
  protected abstract retrievePage(pageId: number): Observable<T[]>;

  /** Here a subclass forgets what it has learnt from the pages, such as a search id. */
  protected onReset(): void {}

  /** Gives what puts back all that the subclass asks with, for when this moment's list is restored. */
  protected onSnapshot(): () => void {
    return () => undefined;
  }

  /** What a listing shows under its title. */
  getSummary(): string {
    return '';
  }

  /**
   * Adds the next page to the list: at once when it is parked, else when it arrives. The callback is told in
   * either case, and also when the list has ended or the page was given up, but not once the list started anew.
   */
  fetch(callback?: StateCallback<T>, skipNextPageFetching = false): void {
    if (this.isInFirstPagePreviewMode()) {
      this.finishProcessing();
      this.showPreviewStep();
      if (!this.isInFirstPagePreviewMode()) this.prepareNextPage();
      callback?.(this.getState());
      return;
    }
    this.isFetchingData = true;
    this.isTimeout = false;
    this.awaitNextPage((page) => {
      if (!page?.length) {
        this.finishProcessing();
        this.isTimeout = !page;
      } else if (this.nextPage.length) {
        // Of several fetches that waited for the page, the first one takes it.
        this.appendNextPage();
        if (!skipNextPageFetching) this.prepareNextPage();
      }
      callback?.({ ...this.getState(), dataRetrievedForPageIsEmpty: page?.length === 0 });
    });
  }

  /** Gives a page up that takes too long. The second callback is told as well when a page was given up. */
  fetchWithTimeoutCheck(
    successCallback?: StateCallback<T>,
    timeoutCallback?: StateCallback<T>,
    skipNextPageFetching = false,
  ): void {
    this.fetch((state) => {
      successCallback?.(state);
      if (state.isTimeout) timeoutCallback?.(state);
    }, skipNextPageFetching);
    this.timeoutTimer.unsubscribe();
    if (!this.isFetchingData) return;
    const { defaultDataLoadWaitVisualTimeout } = AppConfig.app;
    this.timeoutTimer = timer(defaultDataLoadWaitVisualTimeout).subscribe(() => this.timedOut.next(null));
    this.pending.add(this.timeoutTimer);
  }

  /** Has the next page parked a little later, ahead of the fetch that will want it. */
  prepareNextPage(): void {
    const prefetch = timer(PREFETCH_DELAY).subscribe(() =>
      this.awaitNextPage((page) => page && this.onNextPageRetrieved?.(page.length > 0)),
    );
    this.pending.add(prefetch);
  }

  /** Empties the list and has page 1 parked, so that the next visit finds it there. */
  clearAndPreset(callback?: StateCallback<T>): void {
    this.clear(callback);
    this.awaitNextPage((page) => page && this.finishProcessing());
  }

  reset(): void {
    this.continueAfter(0);
    this.beginList([]);
    this.keepEmpty = false;
    this.isFetchingData = true;
    this.isTimeout = false;
    this.onReset();
  }

  clear(callback?: StateCallback<T>): void {
    this.reset();
    callback?.(this.getState());
  }

  /** Shows the list as loading before it is fetched again. */
  prepare(callback?: StateCallback<T>): void {
    this.isFetchingData = true;
    this.isTimeout = false;
    callback?.(this.getState());
  }

  finishProcessing(): void {
    this.timeoutTimer.unsubscribe();
    this.isFetchingData = false;
    this.isTimeout = false;
  }

  getState(): DataSetState<T> {
    const { isTimeout, isFetchingData, list, pageId } = this;
    return { isTimeout, isFetchingData, list, pageId, dataRetrievedForPageIsEmpty: false };
  }

  isEmpty(): boolean {
    return this.list.length === 0;
  }

  setCurrentPageId(pageId: number): void {
    this.continueAfter(pageId);
  }

  /** The list stays until page 1 of the new order takes its place. */
  setSortBy(sortBy: string): void {
    this.sortBy = sortBy;
    this.continueAfter(0);
  }

  getSortBy(): string {
    return this.sortBy;
  }

  /**
   * Puts the list aside for a screen that borrows the data set. The screen calls what it is given when it
   * leaves, and the list goes on where it was; one of an earlier session stays forgotten.
   */
  takeStateSnapshot(): () => void {
    const { list, listId, pageId, nextPage, previewSteps, keepEmpty, sortBy, sessionNumber } = this;
    const restorePaging = this.onSnapshot();
    return () => {
      this.reset();
      this.finishProcessing();
      if (sessionNumber !== this.sessionNumber) return;
      Object.assign(this, { list, listId, pageId, nextPage, previewSteps, keepEmpty, sortBy });
      restorePaging();
    };
  }

  /** Whether a long first page shows whole before it is shown in steps. */
  setPreLoadMode(preLoadMode: boolean): void {
    this.preLoadMode = preLoadMode;
  }

  turnOffPreviewCache(): void {
    this.previewModeCacheOn = false;
    this.endPreview();
  }

  isInFirstPagePreviewMode(): boolean {
    return this.previewSteps.length > 0;
  }

  /** Marks a search that found nothing: a listing shows it empty without asking again. */
  setKeepEmpty(keepEmpty: boolean): void {
    this.keepEmpty = keepEmpty;
  }

  isKeepEmpty(): boolean {
    return this.keepEmpty;
  }

  /** Is told after each prefetch whether the page had items. */
  setOnNextPageRetrievedCallback(onNextPageRetrievedCallback?: (hasItems: boolean) => void): void {
    this.onNextPageRetrieved = onNextPageRetrievedCallback;
  }

  private continueAfter(pageId: number): void {
    this.pending.unsubscribe();
    this.pending = new Subscription();
    this.request = undefined;
    this.nextPage = [];
    this.endPreview();
    this.pageId = pageId;
  }

  private beginList(list: T[]): void {
    this.list = list;
    this.listId = Symbol();
  }

  /** Tells once the next page is parked, with its items; with null when it was given up. */
  private awaitNextPage(told: (page: T[] | null) => void): void {
    const page = this.nextPage.length ? of(this.nextPage) : (this.request ??= this.requestNextPage());
    this.pending.add(page.subscribe(told));
  }

  /** One request, whoever waits for it; a page that fails is given up like one that is late. */
  private requestNextPage(): Observable<T[] | null> {
    const page = defer(() => this.retrievePage(this.pageId + 1)).pipe(
      map((items) => items.filter((item) => StringUtils.isNotEmpty(item.productCode))),
      defaultIfEmpty([]),
      catchError(() => of(null)),
    );
    return merge(page, this.timedOut).pipe(
      take(1),
      tap((items) => {
        this.request = undefined;
        this.nextPage = items ?? [];
      }),
      share(),
    );
  }

  private appendNextPage(): void {
    this.finishProcessing();
    if (this.pageId === 0) this.beginList(this.nextPage);
    else this.list = [...this.list, ...this.nextPage];
    this.nextPage = [];
    this.pageId++;
    if (this.pageId === 1 && this.previewModeCacheOn && this.list.length > PREVIEW_PAGE_SIZE) {
      this.previewSteps = [this.list.slice(0, PREVIEW_PAGE_SIZE), this.list];
      if (!this.preLoadMode) this.showPreviewStep();
    }
  }

  private showPreviewStep(): void {
    [this.list, ...this.previewSteps] = this.previewSteps;
  }

  private endPreview(): void {
    this.list = this.previewSteps.at(-1) ?? this.list;
    this.previewSteps = [];
  }
}
