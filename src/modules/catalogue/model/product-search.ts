import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { asCode, asNumber, mapper, ReplyTable, toQuery, WireTable } from '@/util/wire';

export interface ProductSearch extends SessionModel {
  /** The search text. */
  criterion: string | null;
  attributeId: string | null;
  value: string | null;
  pageId: number | null;
  pageRows: number | null;
  /** One of `AppConfig.sorting`. */
  sortBy: string | null;
  /** The shop's number of the search, known from its first page on. */
  searchPaginationId: string | null;
  lowerPrice: number | null;
  upperPrice: number | null;
  /** One attribute's id, or the chosen values, each as id, "$", text and "$". */
  filterAttr: string | null;
}

/** An attribute by which the results of a search can be narrowed. */
export interface SearchAttribute {
  attributeId: string | null;
  atributte: string | null;
  order: number | null;
}

export interface SearchAttributeValue {
  atributteDetail: string | null;
}

const searchRequest: WireTable<ProductSearch> = {
  ...credentials,
  criterion: 'criterio',
  attributeId: 'id_atributo',
  value: 'valor',
  pageId: 'pagina',
  pageRows: 'registros',
  sortBy: 'ordenar',
  searchPaginationId: 'id_busqueda',
  lowerPrice: 'precio_ini',
  upperPrice: 'precio_fin',
};

const filterRequest: WireTable<ProductSearch> = {
  ...credentials,
  searchPaginationId: 'id_busqueda',
  filterAttr: 'id_atributo',
  pageId: 'pagina',
  criterion: 'resultado',
  sortBy: 'ordenar',
};

const attributeReply: ReplyTable<SearchAttribute> = {
  attributeId: asCode('id_atributo'),
  atributte: 'atributo',
  order: asNumber('orden'),
};

const valueReply: ReplyTable<SearchAttributeValue> = { atributteDetail: 'detalle' };

export const ProductSearchMapper = {
  convertModelToRequest: (search: Partial<ProductSearch>) => toQuery(search, searchRequest),
  convertModelToFilterRequest: (search: Partial<ProductSearch>) => toQuery(search, filterRequest),
};

export const SearchAttributeMapper = mapper(filterRequest, attributeReply);
export const SearchAttributeValueMapper = mapper(filterRequest, valueReply);

/** One page of a category, family and subfamily. */
export interface ProductSearchFamily extends SessionModel {
  categoryCode: string | null;
  /** One family, or several section codes, each followed by ",". */
  familyCode: string | null;
  subfamilyCode: string | null;
  page: number | null;
  records: number | null;
}

const familyRequest: WireTable<ProductSearchFamily> = {
  ...credentials,
  categoryCode: 'categoria',
  familyCode: 'familia',
  subfamilyCode: 'subfamilia',
  page: 'pagina',
  records: 'registros',
};

export const ProductFamilyCategorySearchMapper = {
  convertModelToRequest: (search: Partial<ProductSearchFamily>) => toQuery(search, familyRequest),
};
