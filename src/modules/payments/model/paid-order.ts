import { AppConfig } from '@/config/config';
import { ExternalOrderLine } from '@/modules/catalogue/model/distributor';
import { OrderChoices, withAmounts } from '@/modules/orders/model/order-choices';
import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { PurchaseOrderDetail } from '@/modules/orders/model/purchase-order-detail';
import { Subsidiary } from '@/modules/orders/model/subsidiary';
import { Card } from '@/modules/profile/model/card';
import { WayToPay, wayToPay } from '@/modules/profile/model/way-to-pay';

/** An order as it must be saved once it is paid. It is stored with its charges: no secret of a card, no token. */
export interface PaidOrder {
  order: PurchaseOrder;
  productCodes: string[];
  /** What has to be ordered from distributors. */
  distributorLines: ExternalOrderLine[];
}

export interface PaidChoices extends OrderChoices {
  card: Card;
  /** The postal branch of a pickup. */
  branch?: Subsidiary | null;
}

/** What the shop calls each way to pay. */
export const paymentMethods: Readonly<Record<WayToPay, string>> = {
  card: 'tarjeta',
  cash: 'efectivo',
  sinpe: 'sinpe',
  installment: 'cuotas',
};

export function paidOrder(open: PurchaseOrder, choices: PaidChoices): PaidOrder {
  const { card, branch, freight } = choices;
  const lines = open.details ?? [];
  const order: { -readonly [F in keyof PurchaseOrder]: PurchaseOrder[F] } = withAmounts(open, choices);
  // Removed, not left undefined: that would also replace the credentials that a request adds.
  delete order.userId;
  delete order.token;
  delete order.details;
  return {
    order: {
      ...order,
      KountSession: '',
      // Without an option, a code has made the delivery free.
      deliveryCost: freight?.amount ?? 0,
      paymentMethod: paymentMethods[wayToPay(card)],
      cardId: card.cardId ?? null,
      ccrProvince: branch?.province ?? null,
      ccrCanton: branch?.canton ?? null,
      ccrSubsidiaryCode: branch?.code ?? null,
      ccrSubsidiaryName: branch?.subsidiary ?? null,
    },
    productCodes: lines.flatMap(({ productCode }) => productCode || []),
    distributorLines: distributorLinesOf(open),
  };
}

/** The lines that distributors deliver. */
export const distributedLines = ({ details }: PurchaseOrder): PurchaseOrderDetail[] =>
  (details ?? []).filter(({ sku }) => sku && sku !== AppConfig.app.defaultNO);

export const distributorLinesOf = (order: PurchaseOrder): ExternalOrderLine[] =>
  distributedLines(order).map(({ relatedProduct, sku, quantity, totalLine }) => ({
    sku: relatedProduct?.sku ?? sku ?? '',
    quantity: quantity ?? 0,
    provider: relatedProduct?.provider ?? '',
    amount: totalLine ?? 0,
  }));
