import { inject, Injectable, signal } from '@angular/core';
import { merge } from 'rxjs';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { Events } from '@/util/events';

const { app, event } = AppConfig;

declare module '@/util/events' {
  interface EventPayloads {
    /** The product has entered or left the customer's wish lists. */
    [AppConfig.event.ITEM_CHANGED_IN_WISHLIST_LIST]: { product: Product };
  }
}

/** Whether a product is on one of the customer's wish lists. */
@Injectable({ providedIn: 'root' })
export class Hearts {
  private readonly events = inject(Events);
  /** What has changed since the records were read, by the products' keys. */
  private readonly changed = signal<ReadonlyMap<string, boolean>>(new Map());

  constructor() {
    merge(
      this.events.on(event.SESSSION_RESET),
      // The app starts anew, and reads every record again.
      this.events.on(event.SESSSION_RESTORE),
    ).subscribe(() => this.changed.set(new Map()));
  }

  /** The product's record may be older than the latest change. */
  has({ key = '', isInWishList }: Partial<Product>): boolean {
    return this.changed().get(key) ?? isInWishList === app.defaultYES;
  }

  set(product: Product, isWished: boolean): void {
    this.changed.update((changed) => new Map(changed).set(product.key, isWished));
    this.events.publish(event.ITEM_CHANGED_IN_WISHLIST_LIST, { product });
  }
}
