import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  signal,
} from '@angular/core';
import { Near } from '@/components/near/near';
import { Skeleton } from '@/components/skeleton/skeleton';
import { Product } from '@/modules/catalogue/model/product';
import { ProductTile } from '@/modules/product/components/product-tile/product-tile';
import { TileActions } from '@/modules/product/providers/tile-actions';

/** The number of tiles in a block. Six tiles fill whole rows in two and in three columns. */
const BLOCK = 6;

const ROW = 2;

/**
 * Ahead of the view, tiles are rendered one by one with a pause between them, so that a slow phone keeps up.
 * Closer to it than `URGENT_PX`, as after a jump or a fling, they come row by row without one.
 */
const PAUSE_MS = 35;
const URGENT_PX = 400;

/**
 * The height of a full block, measured in any grid and used by all. It sizes blocks whose tiles are not rendered yet. A
 * wrong size has to be corrected by scrolling, which stops the momentum of a swipe on an iPhone.
 */
let fullHeight: number | undefined;
const FIRST_GUESS = 925;

interface Block {
  /** Stays the same when products are added at either end of the grid. */
  key: number;
  /** The position of its first product. */
  first: number;
  /** The number of its products. */
  size: number;
  tiles: readonly Product[];
  /** Set while some of its tiles are not rendered. */
  height: number | null;
}

/**
 * Products side by side, however many. They are grouped in blocks: only those around the visible part hold tiles,
 * which are rendered a few at a time, the nearest first; the others keep their height and nothing else.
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
  /** The position of the first product. It falls by one for each that is put on top, so the others stay in place. */
  readonly start = input(0);
  /** Placeholders at the end for products that are still to come. */
  readonly expected = input(0);
  /** The time left of the promotions that run out, by the keys of their products. */
  readonly countdowns = input<Readonly<Record<string, string>>>();
  /** The picture beside the price of every product with an icon, in place of that icon. */
  readonly badge = input<string>();

  /**
   * For each block near the view, by its key: the position at which its rendered tiles end. With a count instead,
   * products added on top of the block would use the count up, and tiles in view would disappear.
   */
  private readonly rendered = signal<Readonly<Record<number, number | undefined>>>({ 0: ROW });
  /** It stays, once there is one: another estimate would move what is in view. */
  private usualHeight = fullHeight;
  private readonly measured: Record<number, { size: number; height: number } | undefined> = {};

  protected readonly blocks = computed(() => {
    const rendered = this.rendered();
    const products = this.products();
    const start = this.start();
    const blocks: Block[] = [];
    for (let first = start; first < start + products.length;) {
      const key = Math.floor(first / BLOCK);
      const block = products.slice(first - start, endOf(key) - start);
      const tiles = block.slice(0, Math.max(0, (rendered[key] ?? first) - first));
      const size = block.length;
      const height = tiles.length < size ? this.expectedHeight(key, size) : null;
      blocks.push({ key, first, size, tiles, height });
      first += size;
    }
    return blocks;
  });

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterRenderEffect((onCleanup) => {
      const rendered = this.rendered();
      const blocks = this.blocks();
      // The last one may hold placeholders, too.
      const full = blocks.findIndex(({ size, height }) => size === BLOCK && height === null);
      if (full < blocks.length - 1) fullHeight = element.children[full]?.clientHeight || fullHeight;
      this.usualHeight ??= fullHeight;
      const next = blocks
        .flatMap((block, index) => {
          const place = element.children[index];
          return place && block.height !== null && rendered[block.key] !== undefined
            ? { block, distance: distanceFromView(place) }
            : [];
        })
        .sort((a, b) => a.distance - b.distance)
        .at(0);
      if (!next) return;
      const isUrgent = next.distance < URGENT_PX;
      let frame = 0;
      // Begun in a frame, the work falls into the idle time after it.
      const step = () => (frame = requestAnimationFrame(() => this.render(next.block, isUrgent ? ROW : 1)));
      const pause = setTimeout(step, isUrgent ? 0 : PAUSE_MS);
      onCleanup(() => {
        clearTimeout(pause);
        cancelAnimationFrame(frame);
      });
    });
  }

  protected want({ key }: Block): void {
    this.rendered.update((rendered) => ({ ...rendered, [key]: rendered[key] ?? key * BLOCK }));
  }

  private render({ key, first, size, tiles }: Block, more: number): void {
    const end = first + tiles.length + more;
    // A finished block stays finished when it grows.
    this.rendered.update((rendered) => ({ ...rendered, [key]: end < first + size ? end : endOf(key) }));
  }

  protected empty(block: Block, height: number): void {
    const { key, size } = block;
    if (this.rendered()[key] === undefined) return;
    this.measured[key] = { size, height };
    this.rendered.update((rendered) => ({ ...rendered, [key]: undefined }));
  }

  private expectedHeight(key: number, size: number): number {
    const measured = this.measured[key];
    if (measured?.size === size) return measured.height;
    return ((this.usualHeight ?? FIRST_GUESS) * Math.ceil(size / ROW) * ROW) / BLOCK;
  }
}

const endOf = (key: number): number => (key + 1) * BLOCK;

function distanceFromView(element: Element): number {
  const { top, bottom } = element.getBoundingClientRect();
  return Math.max(0, top - innerHeight, -bottom);
}
