import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { Icon } from '@/components/icon/icon';
import { Skeleton } from '@/components/skeleton/skeleton';
import { Product } from '@/modules/catalogue/model/product';
import { TileGrid } from '@/modules/product/components/tile-grid/tile-grid';

/** A few products and the way to all of them. Its heading and picture stand between its tags. */
@Component({
  selector: 'app-product-shelf',
  imports: [Icon, Skeleton, TileGrid],
  template: `
    <header><ng-content /></header>
    @let shown = products();
    @if (shown === undefined) {
      <div class="tiles"><app-skeleton [count]="expected()" /></div>
    } @else if (shown?.length) {
      <app-tile-grid [products]="shown ?? []" [countdowns]="countdowns()" />
    }
    @if (hasMore()) {
      <button class="text-button" type="button" (click)="opened.emit()">
        VER MÁS <app-icon name="forward" />
      </button>
    }
  `,
  styleUrl: './product-shelf.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductShelf {
  /** Undefined while they load. */
  readonly products = input.required<readonly Product[] | null | undefined>();
  /** The places of those that are still to come. */
  readonly expected = input(2);
  readonly countdowns = input<Readonly<Record<string, string>>>();
  readonly hasMore = input(true);

  readonly opened = output();
}
