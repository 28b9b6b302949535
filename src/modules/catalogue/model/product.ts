import { SessionModel } from '@/modules/session/model/session-model';
import { ProductUtils } from '@/util/product-utils';
import { StringUtils } from '@/util/string-utils';
import { asNumber, asTime, fromRows, fromWire, toQuery, ReplyTable, WireTable } from '@/util/wire';
import {
  SearchAttribute,
  searchAttributeReply,
  SearchAttributeValue,
  searchValueReply,
} from './product-search';

/** An article of the catalogue. Flags are "S" or "N"; amounts are colones and keep their decimals. */
export interface Product {
  productCode: string;
  description: string;
  details: string | null;
  image: string | null;
  imageType: string | null;
  /** The price to pay. */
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
  searchPaginationId: number | null;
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

  /** Whether its picture may load. */
  imageShow: boolean;
  /** Which request found the product, where a screen numbers its requests. */
  lastSearch?: number | string;
  showDropboxGif?: boolean;
}

export interface ProductRequest extends SessionModel {
  pageId: number | null;
  pageRows: number | null;
  categoryCode: string | null;
  promoType: string | null;
  /** The code of the product asked for. */
  article: string | null;
  searchPaginationId: number | null;
  /** The search text, in the search history only. */
  description: string | null;
}

const request: WireTable<ProductRequest> = {
  userId: 'id_usuario',
  token: 'token',
  pageId: 'pagina',
  pageRows: 'registros',
  categoryCode: 'categoria',
  promoType: 'tipo',
  article: 'articulo',
  searchPaginationId: 'id_busqueda',
};

const searchTermRequest: WireTable<ProductRequest> = {
  userId: 'id_usuario',
  token: 'token',
  description: 'descripcion',
};

const reply: ReplyTable<Product> = {
  productCode: 'articulo',
  description: 'descripcion',
  details: 'detalle',
  image: 'imagen',
  imageType: 'multimedio',
  price: asNumber('precio'),
  realPrice: asNumber('preciosd'),
  tax: asNumber('impuesto'),
  discountPercentage: asNumber('descuento'),
  isPromo: 'espromo',
  isInWishList: 'deseo',
  promoExpiration: asTime('finalizapromo'),
  isGroup: 'grupo',
  groupCriteria: 'criteriogrupo',
  groupValue: 'valoragrupa',
  groupedItems: 'itemsagrupados',
  groupLabel: 'etiquetagrupo',
  availableUnits: asNumber('udsdisponibles'),
  availableInDays: asNumber('diasdisponible'),
  isAvailable: 'disponible',
  searchQuantity: asNumber('cantidadRegistros'),
  state: 'estado',
  message: 'mensaje',
  searchPaginationId: asNumber('id_busqueda'),
  priceWithNoTax: asNumber('precio_siv'),
  excent: 'exento',
  maxQuantityToSell: asNumber('max_venta'),
  icon: 'icono',
  iconColor: 'icono_color',
  iconEffect: 'efecto',
  promoText: 'texto_promo',
  quantityText: 'texto_cantidad',
  tabGroup: 'pasillo',
  tabSection: 'seccion',
  tabSectionName: 'descripcion_pasillo',
  allowFiltering: 'permitefiltrado',
  external: 'externo',
  sku: 'sku',
  provider: 'cod_proveedor_local',
  isInstallmentAvailable: 'tasacero',
};

const amounts = ['price', 'realPrice', 'tax', 'priceWithNoTax'] as const;

/** The shop says "no products" with one row that names none. */
export function withoutBlankRow(rows: unknown): unknown {
  return Array.isArray(rows) && rows.length === 1 && StringUtils.isEmpty(rows[0]?.articulo) ? [] : rows;
}

export const ProductMapper = {
  convertModelToRequest: (record: Partial<ProductRequest>) => toQuery(record, request),

  convertSearchTermModelToRequest: (record: Partial<ProductRequest>) => toQuery(record, searchTermRequest),

  convertResponseToModel: (row: unknown, tag?: Product['lastSearch']): Product => {
    const product = fromWire(row, reply);
    for (const amount of amounts) product[amount] = Number(product[amount] ?? 0);
    ProductUtils.handleDefaults(product);
    product.lastSearch = tag;
    return product;
  },

  convertResponseListToModelList: (rows: unknown, tag?: Product['lastSearch']): Product[] =>
    fromRows(rows, (row) => ProductMapper.convertResponseToModel(row, tag)),

  convertResponseListToProductsInWishListModel: (rows: unknown): Product[] =>
    fromRows(rows, (row) => ({ ...ProductMapper.convertResponseToModel(row), isInWishList: 'S' })),

  /** The products of one aisle, whatever aisle their rows name. */
  convertResponseVornListToModelList: (aisle: string, rows: unknown): Product[] =>
    fromRows(rows, (row) => ({ ...ProductMapper.convertResponseToModel(row), tabGroup: aisle })),

  convertResponseSearchAttListToModelList: (rows: unknown): SearchAttribute[] =>
    fromRows(rows, (row) => fromWire(row, searchAttributeReply)),

  convertResponseSearchAttValueListToModelList: (rows: unknown): SearchAttributeValue[] =>
    fromRows(rows, (row) => fromWire(row, searchValueReply)),
};
