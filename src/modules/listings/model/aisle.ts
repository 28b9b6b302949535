import { Observable } from 'rxjs';
import { Product } from '@/modules/catalogue/model/product';
import { codeKey } from '@/util/wire';

/** A section of an aisle, and its tab in the strip. */
export interface ListingTab {
  code: string;
  key: string;
  name: string;
  /** Tabs stand in ascending order. */
  order: number;
}

/** A tab for each row that has an id, in the shop's order. */
export function tabsInOrder<Id extends string>(
  rows: readonly (Record<NoInfer<Id>, number | string | null> & { description: string })[],
  id: Id,
): ListingTab[] {
  return rows
    .filter((row) => row[id] !== null)
    .map((row, index) => {
      const code = String(row[id]);
      return { code, key: codeKey(code), name: row.description, order: index + 1 };
    });
}

/** One section by its code, or a run of sections that the shop pages through as one list. */
export type Sections = string | readonly string[];

/** Where the products of one aisle come from. Each names its section's key in `tabSection`. */
export interface AisleSource {
  /** The aisle's key. */
  group: string;
  retrievePage(sections: Sections, pageId: number): Observable<Product[]>;
}

/** As the shop takes them: in a run each code is followed by a comma, the last one too. */
export const sectionValue = (sections: Sections): string =>
  typeof sections === 'string' ? sections : sections.map((code) => `${code},`).join('');
