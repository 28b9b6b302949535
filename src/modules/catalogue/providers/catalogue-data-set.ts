import { Product } from '@/modules/catalogue/model/product';
import { DataSet } from '@/modules/datasets/data-set';
import { ProductPages } from './product-pages';

/** A list of products. Whoever opens a listing creates one for it, and the listing owns it from then on. */
export abstract class CatalogueDataSet extends DataSet<Product> {
  constructor(protected readonly pages: ProductPages) {
    super();
  }
}
