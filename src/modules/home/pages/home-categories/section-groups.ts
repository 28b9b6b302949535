import { inject } from '@angular/core';
import { map, Observable } from 'rxjs';
import { Product } from '@/modules/catalogue/model/product';
import { HomeCategoryTemplateService } from '@/modules/home/providers/home-category-template-service';
import { ShelfSet } from '@/modules/home/providers/shelf-set';

/** A category of the shop, or a group of a template section in its shape. */
export interface Category {
  code: string;
  description: string;
  image: string | null;
}

/** The groups of one template section with two products each. Create it in a field of its screen. */
export class SectionGroups extends ShelfSet<Category> {
  private readonly service = inject(HomeCategoryTemplateService);
  protected override readonly showsEarly = true;

  constructor(private readonly sectionId: () => number) {
    super();
  }

  protected retrieveEntries(): Observable<Category[]> {
    return this.service
      .getSectionGroups(this.sectionId())
      .pipe(
        map((groups) =>
          groups
            .filter(({ groupId }) => groupId !== null)
            .map(({ groupId, ...group }) => ({ ...group, code: String(groupId) })),
        ),
      );
  }

  protected retrieveProducts({ code }: Category): Observable<Product[]> {
    return this.service.getFeaturedProducts(code, this.sectionId());
  }
}
