import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ListState } from '@/components/list-state/list-state';
import { Near } from '@/components/near/near';
import { Skeleton } from '@/components/skeleton/skeleton';
import { Product } from '@/modules/catalogue/model/product';
import { DataSetNavigator } from '@/modules/datasets/data-set-navigator';
import { TileGrid } from '@/modules/product/components/tile-grid/tile-grid';

/** A list that grows as the customer scrolls. What stands between its tags shows when it is empty. */
@Component({
  selector: 'app-paged-products',
  imports: [ListState, Near, Skeleton, TileGrid],
  template: `
    @let products = list();
    @if (products.items().length) {
      <app-tile-grid
        [products]="products.items()"
        [expected]="products.hasEnded() || products.hasFailed() ? 0 : 2"
      />
      @if (!products.hasEnded()) {
        <!--
          More products load when the customer is 550 pixels from the last one. This marker stands below the
          placeholders, which add some 300 pixels.
        -->
        <div [appNear]="850" [again]="products.items()" (near)="products.next()"></div>
      }
    } @else if (products.isLoading()) {
      <div class="tiles"><app-skeleton /></div>
    } @else if (products.isEmpty()) {
      <ng-content />
    }
    @if (products.hasFailed()) {
      <app-list-state icon="sync" retry (retried)="products.retry()" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PagedProducts {
  readonly list = input.required<DataSetNavigator<Product>>();
}
