import { inject, Injectable } from '@angular/core';
import { Observable, of, tap } from 'rxjs';
import { ProductCategoryFamily } from '@/modules/catalogue/model/product-category';
import { ProductCategoryService } from '@/modules/catalogue/providers/product-category-service';

/** Remembers the families of the categories, so that a category opens without a request the second time. */
@Injectable({ providedIn: 'root' })
export class HomeCategoryService {
  private readonly categories = inject(ProductCategoryService);
  private readonly families = new Map<string, ProductCategoryFamily[]>();

  loadFamiliesForCategory(code: string): Observable<ProductCategoryFamily[]> {
    const known = this.families.get(code);
    if (known) return of(known);
    return this.categories.getFamilies(code).pipe(tap((families) => this.families.set(code, families)));
  }
}
