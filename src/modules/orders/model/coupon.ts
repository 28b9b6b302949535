import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { mapper, readText, rowOf } from '@/util/wire';
import { PurchaseOrder, PurchaseOrderMapper } from './purchase-order';

/** A promotion or gift-card code for an order. */
export interface CouponRequest {
  purchaseOrderId: number;
  cardPublicCode: string;
}

/** The shop takes a code in the form of a gift card, of which the other fields stay empty. */
export const giftCardQuery = {
  ...credentials,
  email: 'correo',
  description: 'descripcion',
  amount: 'monto',
  paymentMethod: 'metodopago',
  giftCardId: 'id_tarjetaregalo',
  paymentAuthorization: 'codtr',
  date: 'fecharegistro',
  deliveryDate: 'fechaenvio',
  cardPublicCode: 'codCanje',
  purchaseOrderId: 'id_ordencompra',
  cardAuthorizationNumber: 'numero_pago',
  cardId: 'id_tarjeta',
  KountSession: 'KountSession',
};

export const CouponMapper = mapper<CouponRequest & SessionModel, PurchaseOrder>(giftCardQuery, (row) => {
  const status = parseInt(readText(rowOf(row)['estado']) ?? '', 10);
  return { ...PurchaseOrderMapper.convertResponseToModel(row), status: Number.isNaN(status) ? null : status };
});
