/*
 * Answers from a map by category code, which the responses of the category service fill and the
 * session restore event empties.
 */
import { inject, Injectable } from '@angular/core';
import { Observable, of, tap } from 'rxjs';
import { AppConfig } from '@/config/config';
import { ProductCategoryFamily } from '@/modules/catalogue/model/product-category';
import { ProductCategoryService } from '@/modules/catalogue/providers/product-category-service';
import { Events } from '@/util/events';

/** Remembers the families of a category until the app starts anew, so that it opens again without a request. */
@Injectable({ providedIn: 'root' })
export class HomeCategoryService {
  private readonly categories = inject(ProductCategoryService);
  private readonly families = new Map<string, ProductCategoryFamily[]>();

  constructor() {
    inject(Events)
      .on(AppConfig.event.SESSSION_RESTORE)
      .subscribe(() => this.families.clear());
  }

  /**
   * An empty list is remembered too, since an array is truthy. A failed request stores nothing, so
   * the next call asks again. Two calls before the first response send two requests.
   */
  loadFamiliesForCategory(code: string): Observable<ProductCategoryFamily[]> {
    const known = this.families.get(code);
    if (known) return of(known);
    return this.categories.getFamilies(code).pipe(tap((families) => this.families.set(code, families)));
  }
}
