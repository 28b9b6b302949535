import { asKey, mapper, ReplyTable, WireTable } from '@/util/wire';
import { Product } from './product';

/** The variants of a product that differ in one attribute. */
export interface ProductGroup {
  attributeId: string | null;
  /** "|code|label|picture|code|label|picture..." */
  productList: string | null;
  /** What the shown product has for the attribute. */
  groupLabel: string | null;
}

const request: WireTable<Product> = { productCode: 'articulo' };

const reply: ReplyTable<ProductGroup> = {
  attributeId: asKey('criteriogrupo'),
  productList: 'itemsagrupados',
  groupLabel: 'valoragrupa',
};

export const ProductGroupMapper = mapper(request, reply);
