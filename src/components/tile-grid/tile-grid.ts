import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Near } from '@/components/near/near';
import { ProductTile } from '@/components/product-tile/product-tile';
import { Skeleton } from '@/components/skeleton/skeleton';
import { AppConfig } from '@/config/config';
import { TileActions } from '@/modules/product/providers/tile-actions';
import { Product } from '@/modules/catalogue/model/product';
import { Events } from '@/util/events';

/** Full rows of two and of three tiles. */
const BLOCK = 6;

/** As many tiles as a slow phone renders within a short frame. */
const AT_ONCE = 2;

/**
 * Products side by side, however many. They are grouped in blocks: only those around the visible part hold tiles,
 * which are rendered a few at a time; the others keep their height and nothing else.
 */
@Component({
  selector: 'app-tile-grid',
  imports: [Near, ProductTile, Skeleton],
  templateUrl: './tile-grid.html',
  styleUrl: './tile-grid.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TileGrid {
  protected readonly actions = inject(TileActions);

  readonly products = input.required<readonly Product[]>();
  /** Placeholders at the end for products that are still to come. */
  readonly expected = input(0);
  /** The time left of the promotions that run out, by the codes of their products. */
  readonly countdowns = input<Readonly<Record<string, string>>>();
  /** The picture beside the price of every product with an icon, in place of that icon. */
  readonly badge = input<string>();

  /** The hearts that have changed since the grid was created, by product code. */
  private readonly hearts = signal<ReadonlyMap<string, Product['isInWishList']>>(new Map());
  private readonly current = computed(() => {
    const hearts = this.hearts();
    return this.products().map((product) => {
      const isInWishList = hearts.get(product.productCode);
      return isInWishList ? { ...product, isInWishList } : product;
    });
  });

  /** The number of tiles in each near block. */
  private readonly rendered = signal<Readonly<Record<number, number | undefined>>>({ 0: AT_ONCE });
  private readonly heights: Record<number, number | undefined> = {};
  /** The assumed height of a block that has not been rendered yet. */
  private usualHeight = 870;

  protected readonly blocks = computed(() => {
    const rendered = this.rendered();
    const products = this.current();
    return Array.from({ length: Math.ceil(products.length / BLOCK) }, (_, index) => {
      const block = products.slice(index * BLOCK, (index + 1) * BLOCK);
      const tiles = block.slice(0, rendered[index] ?? 0);
      const expectedHeight = this.heights[index] ?? (this.usualHeight * block.length) / BLOCK;
      return { tiles, height: tiles.length < block.length ? expectedHeight : null };
    });
  });

  constructor() {
    inject(Events)
      .on(AppConfig.event.ITEM_CHANGED_IN_WISHLIST_LIST)
      .pipe(takeUntilDestroyed())
      .subscribe(({ product }) =>
        this.hearts.update((hearts) => new Map(hearts).set(product.productCode, product.isInWishList)),
      );

    afterRenderEffect((onCleanup) => {
      const unfinished = this.blocks().findIndex(({ tiles, height }) => tiles.length > 0 && height !== null);
      if (unfinished < 0) return;
      const frame = requestAnimationFrame(() => this.renderMore(unfinished));
      onCleanup(() => cancelAnimationFrame(frame));
    });
  }

  protected renderMore(index: number): void {
    this.rendered.update((rendered) => ({ ...rendered, [index]: (rendered[index] ?? 0) + AT_ONCE }));
  }

  protected empty(index: number, height: number): void {
    if (!this.rendered()[index]) return;
    this.heights[index] = height;
    if (index < this.blocks().length - 1) this.usualHeight = height;
    this.rendered.update((rendered) => ({ ...rendered, [index]: undefined }));
  }
}
