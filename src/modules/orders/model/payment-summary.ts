/*
 * Turns an order into the short texts that say how it was paid. A saved option decides when there
 * is one, otherwise the order's own method does. Either branch may leave gaps in its list, and
 * paymentSummary drops them at the end.
 */
import { Card, TYPED_CARD } from '@/modules/profile/model/card';
import { wayToPay } from '@/modules/profile/model/way-to-pay';
import { maskedCardNumber } from '@/util/masks';
import { PurchaseOrder } from './purchase-order';

/** How an order was paid, line by line: from its saved payment option, or from its own fields without one. */
export function paymentSummary(order: PurchaseOrder, option?: Card): string[] {
  const texts = option ? ofOption(order, option) : ofOrder(order);
  return texts.flatMap((text) => text || []);
}

const lastDigits = ({ creditCardAlias }: PurchaseOrder) => maskedCardNumber(creditCardAlias?.slice(-4));

function ofOption(order: PurchaseOrder, option: Card) {
  const way = wayToPay(option);
  // An installment option adds nothing of its own, so only the order's last digits can remain. A
  // "sinpe" option gives its mask but no description.
  return [
    order.paymentMethod === 'cuotas' && lastDigits(order),
    way !== 'installment' && option.cardNumberMask,
    way !== 'installment' && way !== 'sinpe' && option.description,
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
