import { SessionModel } from '@/modules/session/model/session-model';
import { asNumber, fromRows, fromWire, toQuery, ReplyTable, WireTable } from '@/util/wire';

export interface ProductCategory {
  code: string;
  description: string;
  image: string | null;
}

const request: WireTable<SessionModel> = { token: 'token' };
const reply: ReplyTable<ProductCategory> = {
  code: 'id_categoria',
  description: 'descripcion',
  image: 'imagen',
};

export const ProductCategoryMapper = {
  convertModelToRequest: (session: Partial<SessionModel>) => toQuery(session, request),
  convertResponseToModel: (row: unknown) => fromWire(row, reply),
  convertResponseListToModelList: (rows: unknown) =>
    fromRows(rows, ProductCategoryMapper.convertResponseToModel),
};

/** A category that the customer has marked as an interest. */
export interface ProductCategoryUser {
  code: string;
  description: string;
}

const userRequest: WireTable<SessionModel & ProductCategoryUser> = {
  userId: 'id_usuario',
  token: 'token',
  code: 'id_categoria',
};
const userReply: ReplyTable<ProductCategoryUser> = { code: 'id_categoria', description: 'descripcion' };

export const ProductUserCategoryMapper = {
  /** Only the category's code counts: whose interest it is, the session says. */
  convertModelToRequest: (session: Partial<SessionModel>, category?: Pick<ProductCategoryUser, 'code'>) =>
    toQuery({ ...session, code: category?.code }, userRequest),
  convertResponseToModel: (row: unknown) => fromWire(row, userReply),
  convertResponseListToModelList: (rows: unknown) =>
    fromRows(rows, ProductUserCategoryMapper.convertResponseToModel),
};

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
  /** The same as `familyCode`. */
  code: string;
}

interface CatalogueBranch extends SessionModel {
  categoryCode: string;
  familyCode: string;
}

const familyRequest: WireTable<CatalogueBranch> = { token: 'token', categoryCode: 'id_categoria' };
const familyReply: ReplyTable<ProductCategoryFamily> = {
  familyCode: 'id_familia',
  description: 'descripcion',
  name: 'nombre',
  order: asNumber('orden_pasillo'),
  visible: 'pasillo_visible',
  subLevel: 'tercer_nivel',
};

export const ProductCategoryFamilyMapper = {
  convertModelToRequest: (token: SessionModel['token'], categoryCode: string) =>
    toQuery({ token, categoryCode }, familyRequest),

  convertResponseToModel: (row: unknown, categoryCode: string): ProductCategoryFamily => {
    const family = fromWire(row, familyReply);
    return {
      ...family,
      name: family.name || family.description,
      order: family.order || 1,
      reference: categoryCode,
      code: family.familyCode,
    };
  },

  convertResponseListToModelList: (rows: unknown, categoryCode: string) =>
    fromRows(rows, (row) => ProductCategoryFamilyMapper.convertResponseToModel(row, categoryCode)),
};

export interface ProductCategorySubFamily {
  subFamilyCode: string;
  description: string;
}

const subFamilyRequest: WireTable<CatalogueBranch> = { ...familyRequest, familyCode: 'id_familia' };
const subFamilyReply: ReplyTable<ProductCategorySubFamily> = {
  subFamilyCode: 'id_subfamilia',
  description: 'descripcion',
};

export const ProductCategorySubFamilyMapper = {
  convertModelToRequest: (token: SessionModel['token'], categoryCode: string, familyCode: string) =>
    toQuery({ token, categoryCode, familyCode }, subFamilyRequest),
  convertResponseToModel: (row: unknown) => fromWire(row, subFamilyReply),
  convertResponseListToModelList: (rows: unknown) =>
    fromRows(rows, ProductCategorySubFamilyMapper.convertResponseToModel),
};
