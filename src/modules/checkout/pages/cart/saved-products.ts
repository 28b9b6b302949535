import { computed, inject, signal, Signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { catchError, EMPTY, map, Observable, retry, startWith, switchMap, timer } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { canBeShown } from '@/modules/datasets/data-set';
import { Events } from '@/util/events';
import { growingPause } from '@/util/wait';

/** What the customer has saved for later. Create it where the screen is constructed. */
export class SavedProducts {
  private readonly events = inject(Events);
  private readonly products = inject(ProductService);

  private readonly saved = rxResource({
    params: () => this.load(),
    stream: () =>
      this.events.on(AppConfig.event.ITEM_CHANGED_IN_SAVED_LIST).pipe(
        startWith(undefined),
        switchMap(() => this.read()),
        map((products) => products.filter(canBeShown)),
        startWith([]),
      ),
    defaultValue: [],
  });
  /** Records that are no longer saved. They go at once, not when the list has been read again. */
  private readonly removed = signal<readonly Product[]>([]);
  readonly list = computed(() => this.saved.value().filter((product) => !this.removed().includes(product)));

  /** The list is read anew whenever `load` changes, and is empty while that is undefined. */
  constructor(private readonly load: Signal<number | undefined>) {}

  /** Call it once the shop has removed the product from the saved ones. */
  drop({ key }: Product): void {
    const records = this.list().filter((product) => product.key === key);
    this.removed.update((removed) => [...removed, ...records]);
  }

  /** Repeats a failed request up to three times, because the list has no retry button. */
  private read(): Observable<Product[]> {
    return this.products.getSavedProducts().pipe(
      retry({ count: 3, delay: (_, failures) => timer(growingPause(2000, failures)) }),
      catchError(() => EMPTY),
    );
  }
}
