import { asNumber, asTime, fromRows, fromWire, toQuery, ReplyTable, WireTable } from '@/util/wire';

interface Detail {
  userId: number;
  token: number;
  orderId: number;
  productCode: string;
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
  installment: string;
}

/** A line of an order. */
export type PurchaseOrderDetail = { [F in keyof Detail]?: Detail[F] | null };

const request: WireTable<PurchaseOrderDetail> = {
  userId: 'id_usuario',
  token: 'token',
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
  productCode: 'articulo',
  sequence: asNumber('secuencia'),
  quantity: asNumber('cantidad'),
  price: asNumber('precio'),
  tax: asNumber('impuesto'),
  discount: asNumber('descuento'),
  totalLine: asNumber('totallinea'),
  description: 'descripcion',
  image: 'imagen',
  imageType: 'multimedio',
  isPromo: 'espromo',
  promoExpiration: asTime('finalizapromo'),
  availableInDays: asNumber('diasdisponible'),
  availableUnits: asNumber('udsdisponibles'),
  status: asNumber('estado'),
  message: 'mensaje',
  totalLineCoupon: asNumber('totallinea_cupon'),
  taxCoupon: asNumber('impuesto_cupon'),
  priceCoupon: asNumber('precio_cupon'),
  returnedQty: asNumber('cant_devuelta'),
  sku: 'sku',
  installment: 'tasacero',
};

export const PurchaseOrderDetailMapper = {
  convertModelToRequest: (detail: PurchaseOrderDetail) => toQuery(detail, request),
  convertResponseToModel: (row: unknown) => fromWire(row, reply),
  convertResponseListToModelList: (rows: unknown) =>
    fromRows(rows, PurchaseOrderDetailMapper.convertResponseToModel),
};
