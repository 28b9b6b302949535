import type { Product } from '../catalogue';

/** A search that the shop has numbered: its later pages and its filters are requested by that number. */
export interface Search {
  /** A text, of which only the shop knows the form. */
  id: string;
  text: string;
  /** All that was found, every variant by itself. */
  products: readonly Product[];
}
