import { Component, computed, inject, input, signal } from '@angular/core';
import { ProductTile } from '@/components/product-tile/product-tile';
import { Skeleton } from '@/components/skeleton/skeleton';
import { Product } from '@/modules/products/model/product';
import { Near } from './near';
import { TabActions } from './tab-actions';

/** Full rows of two and of three tiles. */
const BLOCK = 12;

/**
 * Products of a tab, however many. Only the tiles around the visible part stand in the document; blocks of
 * them that are far from it keep their height and nothing else.
 */
@Component({
  selector: 'app-tile-grid',
  imports: [Near, ProductTile, Skeleton],
  templateUrl: './tile-grid.html',
  styleUrl: './tile-grid.scss',
})
export class TileGrid {
  protected readonly actions = inject(TabActions);

  readonly products = input.required<readonly Product[]>();
  /** Places at the end for products that are still to come. */
  readonly expected = input(0);
  /** The time left of the promotions that run out, by the codes of their products. */
  readonly countdowns = input<Readonly<Record<string, string>>>();

  protected readonly blocks = computed(() => {
    const products = this.products();
    const count = Math.ceil(products.length / BLOCK);
    return Array.from({ length: count }, (_, index) => products.slice(index * BLOCK, (index + 1) * BLOCK));
  });

  /** The heights of the far blocks, by their places. */
  protected readonly heights = signal<Readonly<Record<number, number | undefined>>>({});

  protected setHeight(index: number, height: number | undefined): void {
    this.heights.update((heights) => ({ ...heights, [index]: height }));
  }
}
