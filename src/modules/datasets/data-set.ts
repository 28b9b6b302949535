import { signal } from '@angular/core';
import {
  catchError,
  defer,
  firstValueFrom,
  map,
  Observable,
  of,
  retry,
  Subject,
  takeUntil,
  timeout,
} from 'rxjs';
import { AppConfig } from '@/config/config';
import { StringUtils } from '@/util/string-utils';

const PREFETCH_DELAY = 1000;

export interface DataSetItem {
  /** Blank in the rows with which the shop says "nothing". */
  productCode: string;
  key: string;
  /** Not a number (NaN) when the shop's cannot be read. */
  price?: number;
}

/** False for a blank row, and for a product whose price nobody knows. */
export const canBeShown = ({ productCode, price }: DataSetItem): boolean =>
  StringUtils.isNotEmpty(productCode) && !Number.isNaN(price);

/** What became of the last fetch; `idle` before the first and after one that brought items. */
export type DataSetStatus = 'idle' | 'loading' | 'failed' | 'ended';

export interface FetchOptions {
  /** Whether the following page is requested a second after this one has arrived. It is by default. */
  prefetch?: boolean;
  /** How often a lost page is requested again, within the time that a page has. */
  retries?: number;
}

/**
 * A list that the shop delivers page by page, each item once. A subclass says how a page is requested; a screen
 * shows the list through a `DataSetNavigator`.
 */
export abstract class DataSet<T extends DataSetItem> {
  private readonly state = {
    list: signal<readonly T[]>([]),
    status: signal<DataSetStatus>('idle'),
    generation: signal(0),
  };

  readonly list = this.state.list.asReadonly();
  readonly status = this.state.status.asReadonly();
  /** Rises whenever the list starts over. */
  readonly generation = this.state.generation.asReadonly();

  /** The last page in the list; 0 before the first. */
  private pageId = 0;
  private sortBy = '';
  /** The page after `pageId`, under way or waiting for a fetch to take it. Null stands for a failure. */
  private nextPage?: Promise<T[] | null>;
  private fetching?: Promise<boolean>;
  private prefetchTimer?: ReturnType<typeof setTimeout>;
  private readonly startedOver = new Subject<void>();

  /** The items of a page, counted from 1. A page without a new item ends the list. */
  protected abstract retrievePage(pageId: number): Observable<T[]>;

  /** Here a subclass forgets what it has learnt from the pages, such as a search id. */
  protected onReset(): void {}

  /** Of the items with one key the list holds the first. */
  protected keyOf(item: T): string {
    return item.key;
  }

  /** A heading that describes the list. */
  getSummary(): string {
    return '';
  }

  /** Whether the list can be narrowed by the attributes of its items. */
  isFilteringAllowed(): boolean {
    return false;
  }

  /**
   * Appends the next page, or joins the fetch that is running; `status` has the outcome. It never rejects, and
   * resolves to false when the list has started over meanwhile.
   */
  fetch({ prefetch = true, retries = 0 }: FetchOptions = {}): Promise<boolean> {
    return (this.fetching ??= this.appendNextPage(prefetch, retries));
  }

  /** Empties the list and drops every request; the sort key stays. */
  reset(): void {
    this.startOver();
    this.onReset();
  }

  /** Resets the list and requests page 1 ahead of the fetch that will want it. */
  clearAndPreset(): void {
    this.reset();
    void this.requestNextPage();
  }

  cancelPrefetch(): void {
    clearTimeout(this.prefetchTimer);
  }

  /** Empties the list for the new order. Unlike a reset, this keeps what the subclass has learnt. */
  setSortBy(sortBy: string): void {
    this.sortBy = sortBy;
    this.startOver();
  }

  getSortBy(): string {
    return this.sortBy;
  }

  /** The items that have a code and are not in the list yet, each once. */
  protected newItems(page: T[]): T[] {
    const keys = new Set(this.list().map((item) => this.keyOf(item)));
    return page.filter((item) => {
      if (StringUtils.isEmpty(item.productCode) || keys.has(this.keyOf(item))) return false;
      keys.add(this.keyOf(item));
      return true;
    });
  }

  private startOver(): void {
    this.startedOver.next();
    this.cancelPrefetch();
    this.nextPage = this.fetching = undefined;
    this.pageId = 0;
    this.state.list.set([]);
    this.state.status.set('idle');
    this.state.generation.update((generation) => generation + 1);
  }

  private async appendNextPage(prefetch: boolean, retries: number): Promise<boolean> {
    const generation = this.generation();
    this.cancelPrefetch();
    this.state.status.set('loading');
    const page = await this.requestNextPage(retries);
    if (generation !== this.generation()) return false;

    this.nextPage = this.fetching = undefined;
    if (page?.length) {
      this.pageId++;
      this.state.list.update((list) => [...list, ...page]);
      this.state.status.set('idle');
      if (prefetch) this.prefetchTimer = setTimeout(() => void this.requestNextPage(), PREFETCH_DELAY);
    } else {
      this.state.status.set(page ? 'ended' : 'failed');
    }
    return true;
  }

  private requestNextPage(retries = 0): Promise<T[] | null> {
    if (this.nextPage) return this.nextPage;
    const response = defer(() => this.retrievePage(this.pageId + 1)).pipe(
      map((page) => this.newItems(page)),
      retry(retries),
      timeout({ first: AppConfig.app.defaultDataLoadWaitVisualTimeout }),
      catchError(() => of(null)),
      takeUntil(this.startedOver),
    );
    const request: Promise<T[] | null> = firstValueFrom(response, { defaultValue: [] }).then((page) => {
      // An empty or failed page is not kept for later: the next fetch requests it again.
      if (!page?.length && this.nextPage === request) this.nextPage = undefined;
      return page;
    });
    return (this.nextPage = request);
  }
}
