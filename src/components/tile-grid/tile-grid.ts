import { afterRenderEffect, Component, computed, inject, input, signal } from '@angular/core';
import { Near } from '@/components/near/near';
import { ProductTile } from '@/components/product-tile/product-tile';
import { Skeleton } from '@/components/skeleton/skeleton';
import { TapActions } from '@/modules/home/providers/tap-actions';
import { Product } from '@/modules/products/model/product';

/** Full rows of two and of three tiles. */
const BLOCK = 6;

/** As many new tiles as a slow phone makes within a short frame. */
const AT_ONCE = 2;

/**
 * Products side by side, however many. Only the tiles around the visible part stand in the document; blocks
 * of them that are far from it keep their height and nothing else.
 */
@Component({
  selector: 'app-tile-grid',
  imports: [Near, ProductTile, Skeleton],
  templateUrl: './tile-grid.html',
  styleUrl: './tile-grid.scss',
})
export class TileGrid {
  protected readonly actions = inject(TapActions);

  readonly products = input.required<readonly Product[]>();
  /** Places at the end for products that are still to come. */
  readonly expected = input(0);
  /** The time left of the promotions that run out, by the codes of their products. */
  readonly countdowns = input<Readonly<Record<string, string>>>();

  private readonly made = signal(AT_ONCE);

  protected readonly blocks = computed(() => {
    const products = this.products().slice(0, this.made());
    const count = Math.ceil(products.length / BLOCK);
    return Array.from({ length: count }, (_, index) => products.slice(index * BLOCK, (index + 1) * BLOCK));
  });

  /** The heights of the far blocks, by their places. */
  protected readonly heights = signal<Readonly<Record<number, number | undefined>>>({});

  constructor() {
    afterRenderEffect((onCleanup) => {
      const made = this.made();
      if (made >= this.products().length) return;
      const frame = requestAnimationFrame(() => this.made.set(made + AT_ONCE));
      onCleanup(() => cancelAnimationFrame(frame));
    });
  }

  protected setHeight(index: number, height: number | undefined): void {
    if (this.heights()[index] !== height) this.heights.update((heights) => ({ ...heights, [index]: height }));
  }
}
