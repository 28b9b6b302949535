import { Card, summaryOf } from '@/modules/profile/model/card';
import { wayToPay } from '@/modules/profile/model/way-to-pay';
import { Freight } from './freight';
import { PurchaseOrder } from './purchase-order';
import { PurchaseOrderDetail, unitsOf } from './purchase-order-detail';
import { calculate, Totals } from './totals';

/** What the customer has chosen at the checkout, as far as the amounts depend on it. */
export interface OrderChoices {
  freight?: Freight | null;
  card?: Card | null;
}

/** Installments are charged line by line, so there a code's discount is shared out by the lines' totals. */
export function linesOf(order: PurchaseOrder, { card }: OrderChoices = {}): readonly PurchaseOrderDetail[] {
  const lines = order.details ?? [];
  const discount = (order.coupon && wayToPay(card) === 'installment' && order.orderDiscount) || 0;
  const goods = lines.reduce((sum, { totalLine }) => sum + (totalLine ?? 0), 0);
  if (discount <= 0 || goods <= 0) return lines;
  return lines.map((line) => ({ ...line, discount: ((line.totalLine ?? 0) * discount) / goods }));
}

/** What an order with reserved lines comes to. */
export function totalsOf(order: PurchaseOrder, { freight, card }: OrderChoices = {}): Totals {
  const lines = linesOf(order, { card });
  return calculate({
    lines,
    orderDiscount: order.orderDiscount,
    freight,
    issuer: card?.issuer,
    reserved: true,
  });
}

/** The order with its amounts and its delivery, as it is saved. Without a delivery option it keeps its own. */
export function withAmounts(order: PurchaseOrder, choices: OrderChoices = {}): PurchaseOrder {
  const { subtotal, tax, discount, total } = totalsOf(order, choices);
  const { freight, card } = choices;
  return {
    ...order,
    ...(freight && {
      deliveryCompany: freight.deliveryCompany,
      freightId: freight.freightId,
      deliveryCost: freight.amount,
      deliveryDate: freight.deliveryDate,
    }),
    card: card && summaryOf(card),
    productQuantity: unitsOf(order.details ?? []),
    subtotal,
    tax,
    discount,
    total,
    amountToCharge: total,
    description: `OC ${order.orderId}`,
  };
}
