import { NumberUtils } from '@/util/number-utils';
import { PurchaseOrderDetail } from './purchase-order-detail';

const round = NumberUtils.roundWithPrecision;

/** The line with this quantity, at its product's prices; without a product, at the prices that it has. */
export function withQuantity(line: PurchaseOrderDetail, quantity: number): PurchaseOrderDetail {
  const product = line.relatedProduct;
  const price = (product ? product.priceWithNoTax : line.price) ?? 0;
  const tax = product ? (product.tax ?? 0) * quantity : ownTax(line, quantity);
  const subtotal = price * quantity;
  return { ...line, quantity, price, tax, subtotal, totalLine: subtotal + tax };
}

function ownTax({ tax, quantity: former }: PurchaseOrderDetail, quantity: number): number {
  return former && former !== quantity ? ((tax ?? 0) / former) * quantity : (tax ?? 0);
}

/** The line with no more units than its product has. */
export function withinStock(line: PurchaseOrderDetail): PurchaseOrderDetail {
  const quantity = line.quantity ?? 0;
  const available = line.relatedProduct ? (line.relatedProduct.availableUnits ?? 0) : quantity;
  return withQuantity(line, Math.min(quantity, available));
}

/** Whether its product has fewer units. */
export const isShort = (line: PurchaseOrderDetail): boolean => withinStock(line).quantity !== line.quantity;

/** The line as the shop stores it: whole colones, but for its price and tax. */
export function rounded(line: PurchaseOrderDetail): PurchaseOrderDetail {
  const { discount, subtotal, totalLine } = line;
  return { ...line, discount: round(discount), subtotal: round(subtotal), totalLine: round(totalLine) };
}

/** What a line is shown to cost: with tax, before any discount. */
export const lineAmount = ({ relatedProduct, quantity, totalLine }: PurchaseOrderDetail): number =>
  relatedProduct ? relatedProduct.price * (quantity ?? 0) : (totalLine ?? 0);
