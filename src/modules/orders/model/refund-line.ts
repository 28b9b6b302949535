import { PurchaseOrderDetail } from './purchase-order-detail';

export interface RefundPicture {
  /** A JPEG as a data URL. */
  readonly image: string;
  /** Whether the shop has received it. */
  isSent: boolean;
}

/** A line of a delivered order, as a return of it begins. */
export interface RefundLine extends PurchaseOrderDetail {
  canRefund: boolean;
  refundQuantity: number;
  /** Of one unit, with tax. */
  refundPrice: number;
  /** Of the units that are returned. */
  refundPriceCalculated: number;
  refundPictures: RefundPicture[];
}

export function toRefundLine(line: PurchaseOrderDetail): RefundLine {
  const { quantity, returnedQty, totalLine } = line;
  const canRefund = !returnedQty || returnedQty !== quantity;
  const refundPrice = quantity ? (totalLine ?? 0) / quantity : 0;
  return {
    ...line,
    canRefund,
    refundQuantity: canRefund ? 1 : 0,
    refundPrice,
    refundPriceCalculated: refundPrice,
    refundPictures: [],
  };
}
