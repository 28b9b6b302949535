import { SessionModel } from '@/modules/session/model/session-model';
import { asCode, asKey, mapper, ReplyTable, WireTable } from '@/util/wire';

/** An attribute that products can have: colour, size, technical headings. */
export interface ProductAttribute {
  attributeId: string | null;
  attribute: string | null;
}

const attributeRequest: WireTable<SessionModel> = { token: 'token' };
const attributeReply: ReplyTable<ProductAttribute> = {
  attributeId: asKey('id_atributo'),
  attribute: 'atributo',
};

export const ProductAttributeMapper = mapper(attributeRequest, attributeReply);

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
  productCode: asCode('articulo'),
  attributeId: asCode('id_atributo'),
  attributeDescription: 'atributo',
  characteristicId: asCode('id_caracteristica'),
  characteristicDescription: 'caracteristica',
};

export const ProductAttributeDetailMapper = mapper(detailRequest, detailReply);
