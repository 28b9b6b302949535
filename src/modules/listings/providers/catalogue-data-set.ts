import { inject } from '@angular/core';
import { DataSet } from '@/modules/datasets/data-set';
import { ProductService } from '@/modules/catalogue/providers/product-service';

/** A list of the catalogue. What it looks for stays set when the list is cleared. */
export abstract class CatalogueDataSet extends DataSet {
  protected readonly products = inject(ProductService);
}
