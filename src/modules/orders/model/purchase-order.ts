import { asLastDigits, Card } from '@/modules/profile/model/card';
import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { asCode, asFlag, asNumber, asTime, mapper, ReplyTable, toQuery, WireTable } from '@/util/wire';
import { PurchaseOrderDetail } from './purchase-order-detail';

interface Order extends SessionModel {
  /** The order's state, "REC" while it is the cart. */
  orderStatus: string;
  startDate: number;
  finishDate: number;
  creationDate: number;
  confirmationDate: number;
  earlyPurchaseDiscount: number;
  currency: string;
  subtotal: number;
  tax: number;
  taxPercentage: number;
  discount: number;
  discountPercentage: number;
  deliveryCost: number;
  total: number;
  addressId: number;
  /** "efectivo", "tarjeta", "sinpe" or "cuotas". */
  paymentMethod: string;
  cardId: number;
  coupon: string;
  productQuantity: number;
  deliveryDate: number;
  orderId: number;
  deliveryCompany: string;
  paymentDone: string;
  paymentAuthorization: string;
  freightId: number;
  addressDescription: string;
  creditCardAlias: string;
  creditCardBrand: string;
  ccrTrackingCode: string;
  ccrProvince: string;
  ccrCanton: string;
  ccrSubsidiaryName: string;
  ccrSubsidiaryCode: number;
  /** "S" once the shop has ended the purchase for want of time. */
  expired: string;
  KountSession: string;
  IA_Activo: string;
  Texto_IA_1: string;
  Texto_IA_2: string;
  Fondo_IA: string;

  /** The result of a write; the shop sends it in place of the order's state. */
  status: number;
  onTime: string;
  message: string;
  description: string;
  amountToCharge: number;
  subtotalCoupon: number;
  taxCoupon: number;
  deliveryCostCoupon: number;
  totalCoupon: number;
  orderStatusDescripcion: string;

  /** The discount on the order as a whole. `discount` goes out as the sum of this one and those of the lines. */
  orderDiscount: number;
  details: readonly PurchaseOrderDetail[];
  /** The chosen way to pay, for the logs. The shop is sent its `cardId` alone. */
  card: Card;
}

/** An order; the customer's one in state "REC" is the cart. */
export type PurchaseOrder = { readonly [F in keyof Order]?: Order[F] | null };

/** What the order is once it has been saved without its code. A code may have lowered single lines, too. */
export function withoutCode(order: PurchaseOrder): PurchaseOrder {
  if (!order.coupon) return order;
  const details = order.details?.map((line) => ({ ...line, discount: 0 }));
  return { ...order, coupon: null, orderDiscount: 0, details };
}

const head: ReplyTable<PurchaseOrder> = {
  creationDate: asTime('fechacreacion'),
  confirmationDate: asTime('fechaconfirmacion'),
  earlyPurchaseDiscount: asNumber('descuentocompratemprana'),
  currency: 'moneda',
  subtotal: asNumber('subtotal'),
  tax: asNumber('impuesto'),
  taxPercentage: asNumber('porcimpuesto'),
  discount: asNumber('descuento'),
  discountPercentage: asNumber('porcdescuento'),
  deliveryCost: asNumber('costoentrega'),
  total: asNumber('total'),
  addressId: asNumber('id_direccion'),
  paymentMethod: 'metodopago',
  cardId: asNumber('id_tarjeta'),
  coupon: asCode('cupon'),
  productQuantity: asNumber('cantarticulos'),
  deliveryDate: asTime('fechaentrega'),
  orderId: asNumber('id_ordencompra'),
  deliveryCompany: 'envia',
  paymentDone: asFlag('pagada'),
  paymentAuthorization: 'numero_pago',
  freightId: asNumber('id_flete'),
  addressDescription: 'detalle_direccion',
  creditCardAlias: asLastDigits('alias_tc'),
  creditCardBrand: 'marca_tc',
  ccrTrackingCode: 'rastreoCCR',
};

const tail: ReplyTable<PurchaseOrder> = {
  expired: asFlag('TiempoVencido'),
  KountSession: 'KountSession',
  IA_Activo: asFlag('IA_Activo'),
  Texto_IA_1: 'Texto_IA_1',
  Texto_IA_2: 'Texto_IA_2',
  Fondo_IA: 'Fondo_IA',
};

const request: WireTable<PurchaseOrder & { shipment: string | null }> = {
  ...credentials,
  orderStatus: 'estado',
  startDate: 'fecinicio',
  finishDate: 'fecfin',
  ...head,
  shipment: 'NumeroEnvio',
  ccrProvince: 'ProvinciaCCR',
  ccrCanton: 'CantonCCR',
  ccrSubsidiaryName: 'SucursalCCR',
  ccrSubsidiaryCode: 'CodigoCCR',
  ...tail,
};

const reply: ReplyTable<PurchaseOrder> = {
  ...head,
  ccrProvince: 'provinciaCCR',
  ccrCanton: 'cantonCCR',
  ccrSubsidiaryName: 'sucursalCCR',
  ccrSubsidiaryCode: asNumber('codigoCCR'),
  ...tail,
  orderStatus: 'estado',
  status: asNumber('estado'),
  onTime: 'entiempo',
  message: 'mensaje',
  description: 'descripcion',
  amountToCharge: asNumber('montocobro'),
  subtotalCoupon: asNumber('subtotal_cupon'),
  taxCoupon: asNumber('impuesto_cupon'),
  deliveryCostCoupon: asNumber('costoentrega_cupon'),
  totalCoupon: asNumber('total_cupon'),
  orderStatusDescripcion: 'etiqueta_estado',
  orderDiscount: asNumber('descuento'),
};

export const PurchaseOrderMapper = {
  ...mapper<PurchaseOrder, PurchaseOrder>(request, reply),
  /** The tracking code goes out under two names. */
  convertModelToRequest: (order: PurchaseOrder) =>
    toQuery({ ...order, shipment: order.ccrTrackingCode }, request),
};
