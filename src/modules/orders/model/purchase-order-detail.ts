import { asPicture } from '@/modules/catalogue/model/distributor';
import type { Product } from '@/modules/catalogue/model/product';
import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { asCode, asFlag, asKey, asNumber, asTime, mapper, ReplyTable, WireTable } from '@/util/wire';

interface Detail extends SessionModel {
  orderId: number;
  productCode: string;
  /** That of its product. When a product has several lines, the others have keys of their own. */
  key: string;
  /** The line's place in the order, from 1. */
  sequence: number;
  quantity: number;
  /** Of one unit, without tax. */
  price: number;
  subtotal: number;
  /** Of the whole line. */
  tax: number;
  discount: number;
  totalLine: number;

  description: string;
  image: string;
  imageType: string;
  isPromo: string;
  promoExpiration: number;
  availableInDays: number;
  availableUnits: number;
  /** The result of an operation on the line: 0 is accepted, above 0 refused. */
  status: number;
  message: string;
  totalLineCoupon: number;
  taxCoupon: number;
  priceCoupon: number;
  returnedQty: number;
  sku: string;
  /** "S" when the line can be paid in installments. */
  installment: string;

  /** The product as the catalogue last described it; never sent. */
  relatedProduct: Product;
  /** The quantity that the shop has, while the one on the phone is not saved yet. */
  savedQuantity: number;
}

/** A line of an order. */
export type PurchaseOrderDetail = { readonly [F in keyof Detail]?: Detail[F] | null };

const request: WireTable<PurchaseOrderDetail> = {
  ...credentials,
  orderId: 'id_ordencompra',
  productCode: 'articulo',
  sequence: 'secuencia',
  quantity: 'cantidad',
  price: 'precio',
  subtotal: 'subtotal',
  tax: 'impuesto',
  discount: 'descuento',
  totalLine: 'totallinea',
};

const reply: ReplyTable<PurchaseOrderDetail> = {
  productCode: asCode('articulo'),
  key: asKey('articulo'),
  sequence: asNumber('secuencia'),
  quantity: asNumber('cantidad'),
  price: asNumber('precio'),
  tax: asNumber('impuesto'),
  discount: asNumber('descuento'),
  totalLine: asNumber('totallinea'),
  description: 'descripcion',
  image: asPicture('imagen'),
  imageType: 'multimedio',
  isPromo: asFlag('espromo'),
  promoExpiration: asTime('finalizapromo'),
  availableInDays: asNumber('diasdisponible'),
  availableUnits: asNumber('udsdisponibles'),
  status: asNumber('estado'),
  message: 'mensaje',
  totalLineCoupon: asNumber('totallinea_cupon'),
  taxCoupon: asNumber('impuesto_cupon'),
  priceCoupon: asNumber('precio_cupon'),
  returnedQty: asNumber('cant_devuelta'),
  sku: asCode('sku'),
  installment: asFlag('tasacero'),
};

export const PurchaseOrderDetailMapper = mapper(request, reply);

/**
 * Gives each line of an order a key of its own. When a product is on several lines, the later ones get keys such as
 * "123/2".
 */
export function withOwnKeys(lines: readonly PurchaseOrderDetail[]): PurchaseOrderDetail[] {
  const inSequence = [...lines].sort((one, other) => (one.sequence ?? 0) - (other.sequence ?? 0));
  return lines.map((line) => {
    const place = inSequence.filter(({ key }) => key === line.key).indexOf(line);
    return place > 0 ? { ...line, key: `${line.key}/${place + 1}` } : line;
  });
}

export const unitsOf = (lines: readonly PurchaseOrderDetail[]): number =>
  lines.reduce((sum, { quantity }) => sum + (quantity ?? 0), 0);

export const quantityAtShop = ({ savedQuantity, quantity }: PurchaseOrderDetail) => savedQuantity ?? quantity;

/** Whether the shop has refused a change of the line. */
export const isRefused = ({ status }: PurchaseOrderDetail): boolean => (status ?? 0) > 0;

/**
 * Returns what the product's screen can show before it has loaded the product. The line's prices are left out, because
 * they are those of the day of the order.
 */
export const productOf = ({ productCode, description, image }: PurchaseOrderDetail) => ({
  productCode: productCode ?? '',
  description: description ?? '',
  image: image ?? null,
});
