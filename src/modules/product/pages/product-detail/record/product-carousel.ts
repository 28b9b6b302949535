import { signal } from '@angular/core';
import { map, Observable, of } from 'rxjs';
import { Product } from '@/modules/catalogue/model/product';
import { Section } from './section';

/** Products that are still ahead when the next page is requested. */
const AHEAD = 6;

/** A list of products that grows while the customer moves along it. */
export class ProductCarousel {
  readonly products: Section<Product[]>;
  /** The product in front. */
  readonly place = signal(0);

  constructor(fetchPage: (pageId: number) => Observable<Product[]>) {
    let nextPage = 1;
    let ended = false;
    this.products = new Section((present = []) => {
      if (ended) return of(present);
      return fetchPage(nextPage).pipe(
        map((page) => {
          nextPage++;
          const known = new Set(present.map(({ key }) => key));
          const added = page.filter(({ key }) => !known.has(key));
          ended = added.length === 0;
          return [...present, ...added];
        }),
      );
    });
  }

  moveTo(place: number): void {
    const forward = place > this.place();
    this.place.set(place);
    if (forward && place + AHEAD >= (this.products.value()?.length ?? 0)) void this.products.load();
  }
}
