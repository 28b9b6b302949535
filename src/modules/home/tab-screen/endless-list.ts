import { inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AppConfig } from '@/config/config';
import { DataSet, DataSetState } from '@/modules/datasets/data-set';
import { DataSetNavigator } from '@/modules/datasets/data-set-navigator';
import { Product } from '@/modules/products/model/product';
import '@/modules/products/providers/wish-list-helper-service';
import { Events } from '@/util/events';

/** The products of a tab, which come in chunks as the customer scrolls. It is created with its screen. */
export class EndlessList {
  readonly products = signal<Product[]>([]);
  /** Until the first products are there, or will not come. */
  readonly isLoading = signal(true);
  readonly hasEnded = signal(false);

  private isPending = true;

  constructor(
    dataSet: DataSet,
    private readonly navigator: DataSetNavigator,
  ) {
    navigator.setDataSet(dataSet);
    inject(Events)
      .on(AppConfig.event.ITEM_CHANGED_IN_WISHLIST_LIST)
      .pipe(takeUntilDestroyed())
      .subscribe(({ product }) => this.showHeart(product));
  }

  /** Shows the list from its start and returns true, unless it shows already. */
  show(): boolean {
    if (!this.isPending) return false;
    this.fetch();
    return true;
  }

  reload(): void {
    this.navigator.clear();
    this.fetch();
  }

  /** Leaves the list for a later `show`, which finds its first page waiting. */
  leave(): void {
    this.clear();
    this.isPending = true;
    this.navigator.clearAndPreset();
  }

  more(): void {
    this.navigator.next(this.add, this.add);
  }

  private fetch(): void {
    this.clear();
    this.isPending = false;
    this.navigator.fetchWithTimeoutCheck(this.add, this.add, true);
  }

  private clear(): void {
    this.products.set([]);
    this.isLoading.set(true);
    this.hasEnded.set(false);
  }

  /** The navigator tells all that it holds, which is not all that was shown once its limit is reached. */
  private readonly add = (state?: DataSetState): void => {
    if (!state) return;
    const shown = new Set(this.products().map(({ productCode }) => productCode));
    const added = state.list.filter(({ productCode }) => !shown.has(productCode));
    this.isLoading.set(false);
    this.hasEnded.set(state.dataRetrievedForPageIsEmpty);
    if (added.length > 0) this.products.update((products) => [...products, ...added]);
    else if (!state.dataRetrievedForPageIsEmpty && !state.isTimeout) this.more();
  };

  private showHeart({ productCode, isInWishList }: Product): void {
    this.products.update((products) =>
      products.map((product) =>
        product.productCode === productCode ? { ...product, isInWishList } : product,
      ),
    );
  }
}
