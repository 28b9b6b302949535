import { computed } from '@angular/core';
import { Observable } from 'rxjs';
import { Product } from '@/modules/catalogue/model/product';
import { DataSet } from '@/modules/datasets/data-set';
import { AisleSource, Sections } from '@/modules/listings/model/aisle';
import { codeKey } from '@/util/wire';

/** After so few products the shop is not asked for another page. */
const FEW = 6;

/** The pages of one section of an aisle, or of a run of its sections. */
export class TabbedDataSet extends DataSet<Product> {
  readonly hasEnded = computed(() => {
    const { length } = this.list();
    return this.status() === 'ended' || (length > 0 && length < FEW);
  });
  readonly hasFailed = computed(() => this.status() === 'failed');

  constructor(
    private readonly source: AisleSource,
    private readonly sections: Sections,
  ) {
    super();
  }

  /** Resolves to the products of the next page: none after a failure, and null when the list was reset meanwhile. */
  async nextProducts(prefetch = true): Promise<Product[] | null> {
    const { length } = this.list();
    if (!(await this.fetch({ prefetch }))) return null;
    if (this.hasEnded()) this.cancelPrefetch();
    return this.list().slice(length);
  }

  /** The key of the section under which a product stands; null for one of another aisle. */
  sectionOf({ tabGroup, tabSection }: Product): string | null {
    if (tabGroup && tabGroup !== this.source.group) return null;
    return tabSection || (typeof this.sections === 'string' ? codeKey(this.sections) : null);
  }

  protected retrievePage(pageId: number): Observable<Product[]> {
    return this.source.retrievePage(this.sections, pageId);
  }

  /** A product may belong to several sections. */
  protected override keyOf({ tabSection, key }: Product): string {
    return `${tabSection} ${key}`;
  }
}
