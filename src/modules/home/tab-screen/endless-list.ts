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
  /** `loading` the first products, `adding` more; `failed` can be tried again. */
  readonly state = signal<'loading' | 'ready' | 'adding' | 'failed' | 'ended'>('loading');

  constructor(
    dataSet: DataSet,
    private readonly navigator: DataSetNavigator,
  ) {
    navigator.setDataSet(dataSet);
    this.fetch();
    inject(Events)
      .on(AppConfig.event.ITEM_CHANGED_IN_WISHLIST_LIST)
      .pipe(takeUntilDestroyed())
      .subscribe(({ product }) => this.showHeart(product));
  }

  /** Has the list begin anew, also behind another tab or screen: it is there when the customer comes back. */
  restart(): void {
    this.products.set([]);
    this.state.set('loading');
    this.navigator.clear();
    this.fetch();
  }

  more(): void {
    if (this.state() !== 'ready' && this.state() !== 'failed') return;
    this.state.set('adding');
    this.navigator.next(this.add, this.add);
  }

  private fetch(): void {
    this.navigator.fetchWithTimeoutCheck(this.add, this.add, true);
  }

  /** The navigator tells all that it holds, which is not all that was shown once its limit is reached. */
  private readonly add = (told?: DataSetState): void => {
    if (!told) return;
    const shown = new Set(this.products().map(({ productCode }) => productCode));
    const added = told.list.filter(({ productCode }) => !shown.has(productCode));
    if (added.length > 0) this.products.update((products) => [...products, ...added]);
    this.state.set(told.isTimeout ? 'failed' : told.dataRetrievedForPageIsEmpty ? 'ended' : 'ready');
    // A chunk may repeat what is shown already.
    if (added.length === 0 && this.state() === 'ready') this.more();
  };

  private showHeart({ productCode, isInWishList }: Product): void {
    this.products.update((products) =>
      products.map((product) =>
        product.productCode === productCode ? { ...product, isInWishList } : product,
      ),
    );
  }
}
