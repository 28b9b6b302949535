import { Card, TYPED_CARD } from '@/modules/profile/model/card';
import { maskedCardNumber } from '@/util/masks';
import { PurchaseOrder } from './purchase-order';

/** How an order was paid, line by line: from its saved payment option, or from its own fields without one. */
export function paymentSummary(order: PurchaseOrder, option?: Card): string[] {
  const texts = option ? ofOption(order, option) : ofOrder(order);
  return texts.flatMap((text) => text || []);
}

const lastDigits = ({ creditCardAlias }: PurchaseOrder) => maskedCardNumber(creditCardAlias?.slice(-4));

function ofOption(order: PurchaseOrder, { issuer, cardNumberMask, description }: Card) {
  return [
    order.paymentMethod === 'cuotas' && lastDigits(order),
    issuer !== 'installment' && cardNumberMask,
    issuer !== 'installment' && issuer !== 'sinpe' && description,
  ];
}

function ofOrder(order: PurchaseOrder) {
  switch (order.paymentMethod) {
    case 'tarjeta':
      return [
        maskedCardNumber(order.creditCardAlias),
        order.creditCardBrand !== TYPED_CARD && order.creditCardBrand,
      ];
    case 'cuotas':
      return [lastDigits(order), 'Tarjeta de Crédito'];
    case 'efectivo':
      return ['Efectivo', 'Pago contra Entrega'];
    default:
      return [];
  }
}
