import { Product, ProductMapper } from '@/modules/catalogue/model/product';

/** A product as a list of the shop brings it. */
export const testProduct = (productCode: string, more: Partial<Product> = {}): Product => ({
  ...ProductMapper.convertResponseToModel({ articulo: productCode }),
  ...more,
});
