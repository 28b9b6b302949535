import { computed, inject, linkedSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AppConfig } from '@/config/config';
import { Events } from '@/util/events';
import { canBeShown, DataSet, DataSetItem } from './data-set';

const CHUNK: number = AppConfig.app.defaultShrinkChunkSize;

/**
 * A data set as a screen shows it: a chunk more at each step. It follows its data set, whoever fetches, resets
 * or replaces that. Create it in a field of the screen, with which it ends.
 */
export class DataSetNavigator<T extends DataSetItem> {
  private readonly all = computed(() => this.dataSet()?.list().filter(canBeShown) ?? []);
  private readonly status = computed(() => this.dataSet()?.status() ?? 'ended');
  private readonly count = linkedSignal({
    source: () => [this.dataSet(), this.dataSet()?.generation()],
    computation: () => CHUNK,
  });

  readonly items = computed(() => this.all().slice(0, this.count()));
  /** Also before the first page has been requested. */
  readonly isLoading = computed(() => this.status() === 'loading' || this.isNew());
  readonly hasFailed = computed(() => this.status() === 'failed');
  /** Every item is shown, and the shop has no more. */
  readonly hasEnded = computed(() => this.status() === 'ended' && this.count() >= this.all().length);
  /** The shop has said that there is nothing; a list that is loading or has failed is not empty. */
  readonly isEmpty = computed(() => this.hasEnded() && this.all().length === 0);
  readonly summary = computed(() => this.dataSet()?.getSummary() ?? '');
  readonly isFilteringAllowed = computed(() => !!this.dataSet()?.isFilteringAllowed());

  /** @param dataSet An input or any other signal; without a data set the list is empty. */
  constructor(private readonly dataSet: () => DataSet<T> | undefined) {
    inject(Events)
      .on(AppConfig.event.SESSSION_RESET)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.dataSet()?.reset());
  }

  /** Fetches the first page, also one that has failed, unless the data set has it or is known to be empty. */
  begin(): void {
    if (this.all().length === 0 && !this.hasEnded()) void this.fetch();
  }

  /** Shows the next chunk, fetching a page when all is shown. After a failure it waits for `retry`. */
  next(): void {
    const shown = this.items().length;
    if (shown === this.all().length) {
      if (this.status() !== 'idle') return;
      void this.fetch();
    }
    this.count.set(shown + CHUNK);
  }

  /** Loads pages until `count` items are shown, for example as many as before the list started over. */
  async growTo(count: number): Promise<void> {
    this.count.update((shown) => Math.max(shown, count));
    while (this.all().length < count && this.status() === 'idle' && (await this.dataSet()?.fetch()));
  }

  /** Requests the page again that failed or was empty. */
  retry(): void {
    void this.fetch();
  }

  restart(): void {
    this.dataSet()?.reset();
    void this.fetch();
  }

  sortBy(order: string): void {
    this.dataSet()?.setSortBy(order);
    void this.fetch();
  }

  private isNew(): boolean {
    return this.status() === 'idle' && this.all().length === 0;
  }

  /** A page of which nothing can be shown is followed by the next one. */
  private async fetch(): Promise<void> {
    const { length } = this.all();
    while ((await this.dataSet()?.fetch()) && this.status() === 'idle' && this.all().length === length);
  }
}
