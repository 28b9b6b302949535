import { wayToPay } from '@/modules/profile/model/way-to-pay';
import { NumberUtils } from '@/util/number-utils';
import { Freight } from './freight';
import { PurchaseOrderDetail } from './purchase-order-detail';

/** All that an amount to pay depends on. */
export interface TotalsInput {
  lines: readonly PurchaseOrderDetail[];
  freight?: Pick<Freight, 'amountWithNoTax' | 'tax'> | null;
  orderDiscount?: number | null;
  /** Of the chosen payment option. Installments carry a discount on their lines only. */
  issuer?: string | null;
  /** The units are held for this customer, so a line counts even when its product shows none left. */
  reserved?: boolean;
}

/** In whole colones, each rounded by itself: the total may differ by one from the sum of its parts. */
export interface Totals {
  subtotal: number;
  tax: number;
  discount: number;
  total: number;
  hasExcentProducts: boolean;
}

const round = NumberUtils.roundWithPrecision;

/** A line whose product could not be read counts at the price that the shop has stored with it. */
export function calculate({ lines, freight, orderDiscount, issuer, reserved }: TotalsInput): Totals {
  const counted = lines.filter(({ relatedProduct }) => reserved || relatedProduct?.availableUnits !== 0);
  const sum = (amountOf: (line: PurchaseOrderDetail) => number | null | undefined) =>
    counted.reduce((total, line) => total + (amountOf(line) ?? 0), 0);

  const goods = sum(
    (line) => (line.relatedProduct?.priceWithNoTax ?? line.price ?? 0) * (line.quantity ?? 0),
  );
  const subtotal = goods + Math.max(0, freight?.amountWithNoTax ?? 0);
  const tax = sum((line) => line.tax) + (freight?.tax ?? 0);
  const byInstallments = wayToPay({ issuer }) === 'installment';
  const discount = sum((line) => line.discount) + (byInstallments ? 0 : (orderDiscount ?? 0));

  return {
    subtotal: round(subtotal),
    tax: round(tax),
    discount: round(discount),
    // A code may be worth more than what is left to pay.
    total: Math.max(0, round(subtotal + tax - discount)),
    hasExcentProducts: counted.some(({ relatedProduct }) => relatedProduct?.tax === 0),
  };
}

/** The lines that are paid in `quotaValue` months. Delivery is charged once, with those paid at once. */
export function calculatePartialOrder({ lines, freight, reserved }: TotalsInput, quotaValue: number): Totals {
  return calculate({ lines, reserved, freight: quotaValue === 0 ? freight : null });
}
