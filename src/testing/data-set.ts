import { CatalogueDataSet } from '@/modules/catalogue/providers/catalogue-data-set';
import { TestShop } from './shop';

/** A page of products, one for each letter. */
export const found = (codes = 'ab') =>
  [...codes].map((articulo) => ({ articulo, id_busqueda: 77, cantidadRegistros: 137, permitefiltrado: 'S' }));

/** The fields of the last request for the resource, without those left empty. */
export const lastQuery = (shop: TestShop, resource: string) =>
  Object.entries(shop.sent(resource).at(-1) ?? {})
    .filter(([, value]) => value !== '')
    .map((field) => field.join('='))
    .join(' ');

/** Fetches the next page, and resolves to its query. */
export async function fetchPage(
  shop: TestShop,
  dataSet: CatalogueDataSet,
  resource: string,
  response: object = found(),
): Promise<string> {
  shop.on(resource, response);
  await dataSet.fetch({ prefetch: false });
  return lastQuery(shop, resource);
}
