import { SessionModel } from '@/modules/session/model/session-model';
import { fromRows, fromWire, toQuery, ReplyTable, WireTable } from '@/util/wire';

/** An attribute that products can have: colour, size, technical headings. */
export interface ProductAttribute {
  attributeId: string | null;
  attribute: string | null;
}

const attributeRequest: WireTable<SessionModel> = { token: 'token' };
const attributeReply: ReplyTable<ProductAttribute> = { attributeId: 'id_atributo', attribute: 'atributo' };

export const ProductAttributeMapper = {
  convertModelToRequest: (session: Partial<SessionModel>) => toQuery(session, attributeRequest),
  convertResponseToModel: (row: unknown) => fromWire(row, attributeReply),
  convertResponseListToModelList: (rows: unknown) =>
    fromRows(rows, ProductAttributeMapper.convertResponseToModel),
};

/** What one product has under one attribute. */
export interface ProductAttributeDetail {
  productCode: string;
  attributeId: string | null;
  attributeDescription: string | null;
  characteristicId: string | null;
  characteristicDescription: string | null;
}

const detailRequest: WireTable<SessionModel & ProductAttributeDetail> = {
  token: 'token',
  productCode: 'articulo',
};

const detailReply: ReplyTable<ProductAttributeDetail> = {
  productCode: 'articulo',
  attributeId: 'id_atributo',
  attributeDescription: 'atributo',
  characteristicId: 'id_caracteristica',
  characteristicDescription: 'caracteristica',
};

export const ProductAttributeDetailMapper = {
  convertModelToRequest: (product: Partial<SessionModel & ProductAttributeDetail>) =>
    toQuery(product, detailRequest),
  convertResponseToModel: (row: unknown) => fromWire(row, detailReply),
  convertResponseListToModelList: (rows: unknown) =>
    fromRows(rows, ProductAttributeDetailMapper.convertResponseToModel),
};

/** The product's information rows are written like its attributes. */
export type ProductAttributeDetailInfo = ProductAttributeDetail;
export const ProductAttributeDetailInfoMapper = ProductAttributeDetailMapper;
