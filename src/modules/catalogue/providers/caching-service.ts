import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { defer, Observable, of, tap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { copyHeart, Product } from '@/modules/catalogue/model/product';
import { Events } from '@/util/events';

/** Keeps the pages of an aisle in memory, so that jumping between its sections and coming back cost no request. */
abstract class CachingService {
  private readonly pages = new Map<string, Product[]>();

  constructor() {
    inject(Events)
      .on(AppConfig.event.ITEM_CHANGED_IN_WISHLIST_LIST)
      .pipe(takeUntilDestroyed())
      .subscribe(({ product }) => this.pages.forEach((page) => copyHeart(product, page)));
  }

  /** The page that is kept under the key, or else the response to the request. An empty page is not kept. */
  page(key: () => string, request: Observable<Product[]>): Observable<Product[]> {
    return defer(() => {
      const name = key();
      const known = this.pages.get(name);
      return known?.length ? of(known) : request.pipe(tap((page) => this.pages.set(name, page)));
    });
  }

  clear(): void {
    this.pages.clear();
  }
}

@Injectable({ providedIn: 'root' })
export class CategoryCachingService extends CachingService {}

@Injectable({ providedIn: 'root' })
export class MiSuperCachingService extends CachingService {}
