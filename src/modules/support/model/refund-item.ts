import { RefundLine } from '@/modules/orders/model/refund-line';
import { codeKey } from '@/util/wire';
import { RefundOrder, RefundReason } from './refund';

const MOST_UNITS = 10;

/** The wizard's state: every step gets the same record and writes its choices into it. */
export interface RefundItem extends RefundLine {
  refundReason?: RefundReason;
  refundComment?: string;
  /** Set once the shop has created the refund; from then on only photos can be added. */
  refundOrderId?: number;
  /** The request as it was sent, while it has no response: the shop may have created the refund. */
  unanswered?: Pick<RefundItem, 'refundReason' | 'refundComment' | 'refundQuantity'> & { date: number };
}

/** Whether the shop has only a part of the request, or may have one. */
export const isUnfinished = ({ unanswered, refundOrderId, refundPictures }: RefundItem): boolean =>
  !!unanswered || (!!refundOrderId && refundPictures.some(({ isSent }) => !isSent));

type Returned = Pick<RefundOrder, 'orderId' | 'productCode'>;

/** Of several lines with one product, the shop does not say which is returned. */
export const isSameProduct = (one: Returned, other: Returned): boolean =>
  one.orderId === other.orderId && codeKey(one.productCode) === codeKey(other.productCode);

/** How many units of the line one refund may ask for. */
export const mostUnits = ({ quantity, returnedQty }: RefundLine): number =>
  Math.min(MOST_UNITS, (quantity ?? 0) - Math.max(returnedQty ?? 0, 0));
