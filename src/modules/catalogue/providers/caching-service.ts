import { Injectable } from '@angular/core';
import { defer, Observable, of, tap } from 'rxjs';
import { Product } from '@/modules/catalogue/model/product';

/** Keeps the pages of an aisle in memory, so that jumping between its sections and coming back cost no request. */
abstract class CachingService {
  private readonly pages = new Map<string, Product[]>();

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
