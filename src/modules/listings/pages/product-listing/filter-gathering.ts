import { defaultIfEmpty, forkJoin, map, Observable, switchMap } from 'rxjs';
import { ProductSearch } from '@/modules/catalogue/model/product-search';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { FilterCriteria } from '@/modules/listings/model/filter-criteria';
import { StringUtils } from '@/util/string-utils';

/** The attributes by which a search can be narrowed, in the shop's order, each with its values. */
export function gatherFilters(
  products: ProductService,
  search: Partial<ProductSearch>,
): Observable<FilterCriteria[]> {
  return products.getFilterAttributes({ ...search, filterAttr: null }).pipe(
    map((attributes) => attributes.filter(({ attributeId }) => StringUtils.isNotEmpty(attributeId))),
    switchMap((attributes) =>
      forkJoin(
        attributes.map(({ attributeId: id, atributte: description }) =>
          products.getFilterAttributeValues({ ...search, filterAttr: String(id) }).pipe(
            map((values) => ({
              id,
              description,
              details: values
                .filter(({ atributteDetail }) => StringUtils.isNotEmpty(atributteDetail))
                .map(({ atributteDetail }) => ({ id, description: atributteDetail })),
            })),
          ),
        ),
      ),
    ),
    defaultIfEmpty([]),
  );
}
