import { fromRows, fromWire, toQuery, WireTable } from '@/util/wire';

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
  status: string | number;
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

const reply: WireTable<PurchaseOrderDetail> = {
  productCode: 'articulo',
  sequence: 'secuencia',
  quantity: 'cantidad',
  price: 'precio',
  tax: 'impuesto',
  discount: 'descuento',
  totalLine: 'totallinea',
  description: 'descripcion',
  image: 'imagen',
  imageType: 'multimedio',
  isPromo: 'espromo',
  promoExpiration: 'finalizapromo',
  availableInDays: 'diasdisponible',
  availableUnits: 'udsdisponibles',
  status: 'estado',
  message: 'mensaje',
  totalLineCoupon: 'totallinea_cupon',
  taxCoupon: 'impuesto_cupon',
  priceCoupon: 'precio_cupon',
  returnedQty: 'cant_devuelta',
  sku: 'sku',
  installment: 'tasacero',
};

export const PurchaseOrderDetailMapper = {
  convertModelToRequest: (detail: PurchaseOrderDetail) => toQuery(detail, request),
  convertResponseToModel: (row: unknown) => fromWire(row, reply),
  convertResponseListToModelList: (rows: unknown) =>
    fromRows(rows, PurchaseOrderDetailMapper.convertResponseToModel),
};
