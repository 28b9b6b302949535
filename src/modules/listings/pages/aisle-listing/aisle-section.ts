import { signal } from '@angular/core';
import { Product } from '@/modules/catalogue/model/product';
import { canBeShown } from '@/modules/datasets/data-set';
import { ListingTab } from '@/modules/listings/model/aisle';

/** The products that stand under one heading, each once. */
export class AisleSection {
  private readonly state = { products: signal<readonly Product[]>([]), start: signal(0) };
  private readonly keys = new Set<string>();

  readonly products = this.state.products.asReadonly();
  /** The position of the first product: below 0 once some have been put on top of others. */
  readonly start = this.state.start.asReadonly();

  constructor(
    readonly tab: ListingTab,
    readonly index: number,
  ) {}

  get size(): number {
    return this.products().length;
  }

  append(products: readonly Product[]): void {
    const added = this.takeNew(products);
    if (added.length > 0) this.state.products.update((list) => [...list, ...added]);
  }

  /** Each goes above the one before it, so the customer who scrolls up meets them in the shop's order. */
  insertTop(products: readonly Product[]): void {
    const added = this.takeNew(products).reverse();
    if (added.length === 0) return;
    if (this.size > 0) this.state.start.update((start) => start - added.length);
    this.state.products.update((list) => [...added, ...list]);
  }

  private takeNew(products: readonly Product[]): Product[] {
    return products.filter(canBeShown).filter(({ key }) => !this.keys.has(key) && this.keys.add(key));
  }
}
