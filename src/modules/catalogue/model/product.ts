import { asPicture } from '@/modules/catalogue/model/distributor';
import { ProductUtils } from '@/modules/catalogue/model/product-utils';
import { credentials, SessionModel } from '@/modules/session/model/session-model';
import {
  asCode,
  asFlag,
  asKey,
  asNumber,
  asTime,
  fromRows,
  fromWire,
  isUnreadableNumber,
  ListMapper,
  mapper,
  readCode,
  ReplyTable,
  Row,
  rowOf,
  toQuery,
  WireTable,
} from '@/util/wire';

/** An article of the catalogue. Flags are "S" or "N"; amounts are colones and keep their decimals. */
export interface Product {
  productCode: string;
  /** Two records of one product have the same, however their lists write its code. */
  key: string;
  description: string;
  details: string | null;
  image: string | null;
  imageType: string | null;
  /** The price to pay; not a number (NaN) when the shop's cannot be read, and then no list shows the product. */
  price: number;
  /** The price before the discount. */
  realPrice: number;
  /** The sales tax of one unit. */
  tax: number;
  priceWithNoTax: number;
  discountPercentage: number;
  isPromo: string;
  isInWishList: string;
  /** Milliseconds since the epoch; above 0 the promotion counts down. */
  promoExpiration: number | null;
  isGroup: string;
  groupCriteria: string | null;
  groupValue: string | null;
  /** The variants of its group, written like `productList` of `ProductGroup`. */
  groupedItems: string | null;
  groupLabel: string | null;
  availableUnits: number | null;
  availableInDays: number;
  isAvailable: string;
  /** How many results the search has that found this product. */
  searchQuantity: number | null;
  state: string | null;
  message: string | null;
  searchPaginationId: string | null;
  excent: string | null;
  /** Units that one customer may buy: 0 none; below 0 or null any number. */
  maxQuantityToSell: number | null;
  icon: string | null;
  iconColor: string;
  iconEffect: string | null;
  promoText: string | null;
  quantityText: string | null;
  tabGroup: string | null;
  tabSection: string | null;
  tabSectionName: string | null;
  allowFiltering: string | null;
  /** "S" when a distributor holds the stock, under `sku` and `provider`. */
  external: string | null;
  sku: string | null;
  provider: string | null;
  isInstallmentAvailable: string | null;
}

export interface ProductRequest extends SessionModel {
  pageId: number | null;
  pageRows: number | null;
  categoryCode: string | null;
  promoType: string | null;
  /** The code of the requested product. */
  article: string | null;
  searchPaginationId: string | null;
  /** The search text, in the search history only. */
  description: string | null;
}

export type ProductPage = Partial<Pick<ProductRequest, 'pageId' | 'pageRows'>>;

const request: WireTable<ProductRequest> = {
  ...credentials,
  pageId: 'pagina',
  pageRows: 'registros',
  categoryCode: 'categoria',
  promoType: 'tipo',
  article: 'articulo',
  searchPaginationId: 'id_busqueda',
};

const searchTermRequest: WireTable<ProductRequest> = {
  ...credentials,
  description: 'descripcion',
};

const reply: ReplyTable<Product> = {
  productCode: asCode('articulo'),
  key: asKey('articulo'),
  description: 'descripcion',
  details: 'detalle',
  image: asPicture('imagen'),
  imageType: 'multimedio',
  price: asNumber('precio'),
  realPrice: asNumber('preciosd'),
  tax: asNumber('impuesto'),
  discountPercentage: asNumber('descuento'),
  isPromo: asFlag('espromo'),
  isInWishList: asFlag('deseo'),
  promoExpiration: asTime('finalizapromo'),
  isGroup: asFlag('grupo'),
  groupCriteria: asCode('criteriogrupo'),
  groupValue: 'valoragrupa',
  groupedItems: 'itemsagrupados',
  groupLabel: 'etiquetagrupo',
  availableUnits: asNumber('udsdisponibles'),
  availableInDays: asNumber('diasdisponible'),
  isAvailable: asFlag('disponible'),
  searchQuantity: asNumber('cantidadRegistros'),
  state: 'estado',
  message: 'mensaje',
  searchPaginationId: asCode('id_busqueda'),
  priceWithNoTax: asNumber('precio_siv'),
  excent: 'exento',
  maxQuantityToSell: asNumber('max_venta'),
  icon: 'icono',
  iconColor: 'icono_color',
  iconEffect: 'efecto',
  promoText: 'texto_promo',
  quantityText: 'texto_cantidad',
  tabGroup: asKey('pasillo'),
  tabSection: asKey('seccion'),
  tabSectionName: 'descripcion_pasillo',
  allowFiltering: asFlag('permitefiltrado'),
  external: asFlag('externo'),
  sku: asCode('sku'),
  provider: asCode('cod_proveedor_local'),
  isInstallmentAvailable: asFlag('tasacero'),
};

const amounts = ['price', 'realPrice', 'tax', 'priceWithNoTax'] as const;

/** An absent amount counts as 0. An unreadable price must not. */
function readProduct(row: unknown): Product {
  const product = fromWire(row, reply);
  for (const amount of amounts) product[amount] ??= 0;
  if (isUnreadableNumber(rowOf(row)['precio'])) product.price = NaN;
  // The shop counts on below 0 when it has sold more than it had.
  if ((product.availableUnits ?? 0) < 0) product.availableUnits = 0;
  ProductUtils.handleDefaults(product);
  return product;
}

/** The fields in which the products of one list differ from all others. */
type OwnFields = (row: Row) => Partial<Product>;

const readProducts = (rows: unknown, ownFields?: OwnFields): Product[] =>
  fromRows(rows, (row) => ({ ...readProduct(row), ...ownFields?.(row) }));

export const ProductMapper = {
  convertModelToRequest: (record: Partial<ProductRequest>) => toQuery(record, request),

  /** Throws when an amount that the customer would be charged is no number. */
  convertResponseToModel: (row: unknown): Product => {
    const { precio, precio_siv, impuesto } = rowOf(row);
    if ([precio, precio_siv, impuesto].some(isUnreadableNumber)) throw new Error('Unreadable price');
    return readProduct(row);
  },

  convertResponseListToModelList: (rows: unknown) => readProducts(rows),

  convertResponseListToProductsInWishListModel: (rows: unknown) =>
    readProducts(rows, () => ({ isInWishList: 'S' })),
};

/** The mapper of a list of products that keeps a record for each row, blank or not. */
export function productRows<R>(convertModelToRequest: (request: R) => string): ListMapper<R, Product> {
  return { convertModelToRequest, convertResponseListToModelList: (rows) => readProducts(rows) };
}

/** The mapper of a list of products in which a single row without a product code means "no products". */
export function productPage<R>(
  convertModelToRequest: (request: R) => string,
  ownFields?: OwnFields,
): ListMapper<R, Product> {
  const isBlank = (rows: unknown) =>
    Array.isArray(rows) && rows.length === 1 && readCode(rowOf(rows[0])['articulo']) === null;
  return {
    convertModelToRequest,
    convertResponseListToModelList: (rows) => (isBlank(rows) ? [] : readProducts(rows, ownFields)),
  };
}

export const ProductPageMapper = productPage(ProductMapper.convertModelToRequest);

/** For the promotions and categories, whose requests carry the user id and the token only when they are above 0. */
export const PublicProductPageMapper = productPage((page: Partial<ProductRequest>) => {
  const known = (id?: number | null) => (id && id > 0 ? id : null);
  return toQuery({ ...page, userId: known(page.userId), token: known(page.token) }, request);
});

/** What the shop answers to a change of the saved products or of the search history. */
export type ProductReceipt = Pick<Product, 'productCode' | 'state' | 'message'>;

const receipt: ReplyTable<ProductReceipt> = {
  productCode: asCode('articulo'),
  state: 'estado',
  message: 'mensaje',
};

export const SavedProductMapper = mapper(request, receipt);
export const SearchTermMapper = mapper(searchTermRequest, receipt);
