import { RefundLine } from '@/modules/orders/model/refund-line';
import { RefundReason } from './refund';

const MOST_UNITS = 10;

/** The wizard's state: every step gets the same record and writes its choices into it. */
export interface RefundItem extends RefundLine {
  refundReason?: RefundReason;
  refundComment?: string;
  /** Set once the shop has created the refund; from then on only photos can be added. */
  refundOrderId?: number;
}

/** How many units of the line one refund may ask for. */
export const mostUnits = ({ quantity, returnedQty }: RefundLine): number =>
  Math.min(MOST_UNITS, (quantity ?? 0) - Math.max(returnedQty ?? 0, 0));
