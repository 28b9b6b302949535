import { Product, ProductMapper } from '@/modules/catalogue/model/product';
import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { ArrayUtils } from '@/util/array-utils';
import { asCode, fromRows, fromWire, mapper, toQuery, ReplyTable, WireTable } from '@/util/wire';

export interface WishList {
  wishListId: string | null;
  status: string | null;
  message: string | null;
  name: string | null;
  description: string | null;
}

/** What the customer enters, and the id once there is one. */
export type WishListEntry = Pick<WishList, 'wishListId' | 'name' | 'description'>;

export interface FilledWishList extends WishList {
  /** Absent until they have been read. */
  products?: Product[];
}

export interface WishListRequest extends SessionModel, Pick<WishList, 'name' | 'description' | 'wishListId'> {
  pageId: number | null;
  pageRows: number | null;
}

export interface WishListProductRequest extends SessionModel {
  productCode: string | null;
  wishListId: string | null;
}

const request: WireTable<WishListRequest> = {
  ...credentials,
  name: 'nombre',
  description: 'descripcion',
  wishListId: 'id_listadeseos',
  pageId: 'pagina',
  pageRows: 'registros',
};

const productRequest: WireTable<WishListProductRequest> = {
  ...credentials,
  productCode: 'articulo',
  wishListId: 'id_listadeseos',
};

const reply: ReplyTable<WishList> = {
  wishListId: asCode('id_listadeseos'),
  status: 'estado',
  message: 'mensaje',
  name: 'nombre',
  description: 'descripcion',
};

export const WishListMapper = {
  convertModelToRequest: (wishList: Partial<WishListRequest>) => toQuery(wishList, request),
  convertResponseToModel: (row: unknown) => fromWire(row, reply),
  /** By name. */
  convertResponseListToModelList: (rows: unknown) =>
    fromRows(rows, WishListMapper.convertResponseToModel).sort(ArrayUtils.compareValues('name')),
};

/** The products of one list. */
export const WishListProductsMapper = {
  convertModelToRequest: WishListMapper.convertModelToRequest,
  convertResponseListToModelList: ProductMapper.convertResponseListToProductsInWishListModel,
};

/** Adds a product to a list or deletes it from one. */
export const WishListDetailMapper = mapper<WishListProductRequest, object>(productRequest, {});

export const DEFAULT_NAME = 'Mi Lista';

/** What the customer sees as the list's name: the shop may hold a list without one. */
export const nameOf = ({ name }: WishList): string => name?.trim() || DEFAULT_NAME;

/** Returns whether the list may hold the product: also true for a list whose products have not been read. */
export const mayHold = ({ products }: FilledWishList, { key }: Product): boolean =>
  !products || products.some((product) => product.key === key);
