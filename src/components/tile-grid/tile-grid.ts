import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { Near } from '@/components/near/near';
import { ProductTile } from '@/components/product-tile/product-tile';
import { Skeleton } from '@/components/skeleton/skeleton';
import { TileActions } from '@/modules/product/providers/tile-actions';
import { Product } from '@/modules/catalogue/model/product';

/** Full rows of two and of three tiles. */
const BLOCK = 6;

/** As many new tiles as a slow phone makes within a short frame. */
const AT_ONCE = 2;

/**
 * Products side by side, however many. They stand in blocks: only those around the visible part hold tiles,
 * which are made a few at a time; the others keep their height and nothing else.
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
  /** Places at the end for products that are still to come. */
  readonly expected = input(0);
  /** The time left of the promotions that run out, by the codes of their products. */
  readonly countdowns = input<Readonly<Record<string, string>>>();

  /** The number of tiles in each near block. */
  private readonly made = signal<Readonly<Record<number, number | undefined>>>({ 0: AT_ONCE });
  private readonly heights: Record<number, number | undefined> = {};
  /** What a block is taken to be high before it has been near. */
  private usualHeight = 870;

  protected readonly blocks = computed(() => {
    const made = this.made();
    const products = this.products();
    return Array.from({ length: Math.ceil(products.length / BLOCK) }, (_, index) => {
      const block = products.slice(index * BLOCK, (index + 1) * BLOCK);
      const tiles = block.slice(0, made[index] ?? 0);
      const expectedHeight = this.heights[index] ?? (this.usualHeight * block.length) / BLOCK;
      return { tiles, height: tiles.length < block.length ? expectedHeight : null };
    });
  });

  constructor() {
    afterRenderEffect((onCleanup) => {
      const unfinished = this.blocks().findIndex(({ tiles, height }) => tiles.length > 0 && height !== null);
      if (unfinished < 0) return;
      const frame = requestAnimationFrame(() => this.makeMore(unfinished));
      onCleanup(() => cancelAnimationFrame(frame));
    });
  }

  protected makeMore(index: number): void {
    this.made.update((made) => ({ ...made, [index]: (made[index] ?? 0) + AT_ONCE }));
  }

  protected empty(index: number, height: number): void {
    if (!this.made()[index]) return;
    this.heights[index] = height;
    if (index < this.blocks().length - 1) this.usualHeight = height;
    this.made.update((made) => ({ ...made, [index]: undefined }));
  }
}
