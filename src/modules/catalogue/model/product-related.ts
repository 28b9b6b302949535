import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { toQuery, WireTable } from '@/util/wire';
import { productRows } from './product';

/** Requests one page of the products that are related or similar to `article`. */
export interface ProductRelated extends SessionModel {
  article: string | null;
  pageId: number | null;
  pageRows: number | null;
}

const request: WireTable<ProductRelated> = {
  ...credentials,
  article: 'articulo',
  pageId: 'pagina',
  pageRows: 'registros',
};

export const RelatedProductsMapper = productRows((related: Partial<ProductRelated>) =>
  toQuery(related, request),
);
