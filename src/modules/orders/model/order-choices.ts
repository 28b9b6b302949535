import type { Card } from '@/modules/profile/model/card';
import { Freight } from './freight';
import { PurchaseOrder } from './purchase-order';
import { unitsOf } from './purchase-order-detail';
import { calculate, Totals } from './totals';

/** What the customer has chosen at the checkout, as far as the amounts depend on it. */
export interface OrderChoices {
  freight?: Freight | null;
  card?: Card | null;
}

/** What an order with reserved lines comes to. */
export function totalsOf(order: PurchaseOrder, { freight, card }: OrderChoices = {}): Totals {
  const { details, orderDiscount } = order;
  return calculate({ lines: details ?? [], orderDiscount, freight, issuer: card?.issuer, reserved: true });
}

/** The order with its amounts and its delivery, as it is saved. Without a delivery option it keeps its own. */
export function withAmounts(order: PurchaseOrder, choices: OrderChoices = {}): PurchaseOrder {
  const { subtotal, tax, discount, total } = totalsOf(order, choices);
  const { freight } = choices;
  return {
    ...order,
    ...(freight && {
      deliveryCompany: freight.deliveryCompany,
      freightId: freight.freightId,
      deliveryCost: freight.amount,
      deliveryDate: freight.deliveryDate,
    }),
    productQuantity: unitsOf(order.details ?? []),
    subtotal,
    tax,
    discount,
    total,
    amountToCharge: total,
    description: `OC ${order.orderId}`,
  };
}
