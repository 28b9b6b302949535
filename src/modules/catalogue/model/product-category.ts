import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { asCode, asFlag, asKey, asNumber, fromWire, mapper, ReplyTable, WireTable } from '@/util/wire';

export interface ProductCategory {
  code: string;
  key: string;
  description: string;
  image: string | null;
}

const request: WireTable<SessionModel> = { token: 'token' };
const reply: ReplyTable<ProductCategory> = {
  code: asCode('id_categoria'),
  key: asKey('id_categoria'),
  description: 'descripcion',
  image: 'imagen',
};

export const ProductCategoryMapper = mapper(request, reply);

/** A category that the customer has marked as an interest. */
export interface ProductCategoryUser {
  code: string;
  key: string;
  description: string;
}

const userRequest: WireTable<SessionModel & ProductCategoryUser> = {
  ...credentials,
  code: 'id_categoria',
};
const userReply: ReplyTable<ProductCategoryUser> = {
  code: asCode('id_categoria'),
  key: asKey('id_categoria'),
  description: 'descripcion',
};

export const ProductUserCategoryMapper = mapper(userRequest, userReply);

/** A family of a category. It serves as a tab of the aisle listing as it is. */
export interface ProductCategoryFamily {
  familyCode: string;
  description: string;
  name: string;
  order: number;
  /** "S" when the family is shown. */
  visible: string;
  /** "N" when the family has no subfamilies. */
  subLevel: string | null;
  /** The category. */
  reference: string;
  /** Equals `familyCode`. */
  code: string;
  key: string;
}

interface CatalogueBranch extends SessionModel {
  categoryCode: string;
  familyCode: string;
}

const familyRequest: WireTable<CatalogueBranch> = { token: 'token', categoryCode: 'id_categoria' };
const familyReply: ReplyTable<ProductCategoryFamily> = {
  familyCode: asCode('id_familia'),
  key: asKey('id_familia'),
  description: 'descripcion',
  name: 'nombre',
  order: asNumber('orden_pasillo'),
  visible: asFlag('pasillo_visible'),
  subLevel: asFlag('tercer_nivel'),
};

/** The rows do not name their category: `reference` is for the caller to add. */
export const ProductCategoryFamilyMapper = mapper(
  familyRequest,
  (row): Omit<ProductCategoryFamily, 'reference'> => {
    const family = fromWire(row, familyReply);
    return {
      ...family,
      name: family.name || family.description,
      order: family.order || 1,
      code: family.familyCode,
    };
  },
);

export interface ProductCategorySubFamily {
  subFamilyCode: string;
  description: string;
}

const subFamilyRequest: WireTable<CatalogueBranch> = { ...familyRequest, familyCode: 'id_familia' };
const subFamilyReply: ReplyTable<ProductCategorySubFamily> = {
  subFamilyCode: asCode('id_subfamilia'),
  description: 'descripcion',
};

export const ProductCategorySubFamilyMapper = mapper(subFamilyRequest, subFamilyReply);
