import { computed, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, defaultIfEmpty, map, Observable, of, Subscription, switchMap, tap } from 'rxjs';
import { Product } from '@/modules/catalogue/model/product';
import { canBeShown } from '@/modules/datasets/data-set';
import { Events } from '@/util/events';
import { requestAll } from '@/util/request-all';
import { customerChanges } from './customer-changes';

/** A category, a group or a season with its first products. */
export interface Shelf<T> {
  entry: T;
  /** Undefined while they load, null when their request has failed. */
  products?: readonly Product[] | null;
}

/**
 * A list of the shop and the first products of each entry, which are all requested at once and arrive together.
 * A reload replaces the shelves only when it has ended. They end with the session, whose hearts they show.
 */
export abstract class ShelfSet<T> {
  protected readonly events = inject(Events);
  private readonly held = signal<readonly Shelf<T>[]>([]);
  private readonly status = signal<'idle' | 'loading' | 'loaded' | 'failed'>('idle');
  private loading?: Subscription;

  readonly shelves = this.held.asReadonly();
  /** Also before the first load has begun. */
  readonly isLoading = computed(() => this.status() === 'idle' || this.status() === 'loading');
  /** There are no products, because the list could not be read, or those of none of its entries. */
  readonly hasFailed = computed(() => this.status() === 'failed' && !this.hasProducts());

  /** Whether the shelves show before their products have arrived. */
  protected readonly showsEarly: boolean = false;

  constructor() {
    customerChanges(this.events)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.clear());
    inject(DestroyRef).onDestroy(() => this.loading?.unsubscribe());
  }

  protected abstract retrieveEntries(): Observable<T[]>;
  protected abstract retrieveProducts(entry: T): Observable<Product[]>;

  /** Runs once at the end of every load, whatever its outcome. */
  protected onLoaded(): void {}

  /** Loads everything again, unless a load is running. */
  load(): void {
    if (this.status() === 'loading') return;
    this.status.set('loading');
    if (!this.hasProducts()) this.held.update((shelves) => shelves.map(({ entry }) => ({ entry })));
    this.loading = this.retrieveEntries()
      .pipe(
        tap((entries) => {
          if (this.showsEarly && this.held().length === 0) this.held.set(entries.map((entry) => ({ entry })));
        }),
        switchMap((entries) => requestAll(entries.map((entry) => this.fill(entry)))),
        defaultIfEmpty([]),
      )
      .subscribe({
        next: (shelves) => {
          const hasFailed = shelves.length > 0 && shelves.every(({ products }) => products === null);
          if (!hasFailed || !this.hasProducts()) this.held.set(shelves);
          this.end(hasFailed ? 'failed' : 'loaded');
        },
        error: () => this.end('failed'),
      });
  }

  /** Loads unless there are products to show. */
  begin(): void {
    if (!this.hasProducts()) this.load();
  }

  /** Empties the shelves and drops the load that is running. */
  clear(): void {
    this.loading?.unsubscribe();
    this.held.set([]);
    this.status.set('idle');
  }

  /** Makes fresh shelves ready for the next visit. What was empty or has failed is left to that visit. */
  clearAndPreload(): void {
    if (!this.hasProducts()) return;
    this.clear();
    this.load();
  }

  hasProducts(): boolean {
    return this.held().some(({ products }) => products?.length);
  }

  private fill(entry: T): Observable<Shelf<T>> {
    return this.retrieveProducts(entry).pipe(
      map((products) => products.filter(canBeShown)),
      catchError(() => of(null)),
      map((products) => ({ entry, products })),
    );
  }

  private end(status: 'loaded' | 'failed'): void {
    this.status.set(status);
    this.onLoaded();
  }
}
