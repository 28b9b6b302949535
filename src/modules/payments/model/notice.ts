import { textOf } from '@/util/texts';
import { PaymentResult } from './payment';
import {
  CALL,
  PAYMENT_FAILED,
  PAYMENT_UNKNOWN,
  RETURN_FAILED,
  returnedText,
  sentences,
} from './payment-messages';

/** What the customer is told about a payment that did not go through. */
export interface Notice {
  /** The message of the payment's error dialog. */
  dialog?: string;
  toast?: string;
  /** The message of the error screen. */
  errorScreen?: string;
  /** The status with which the bank has turned a card down: the order is saved unpaid and its countdown ends. */
  declined?: number;
}

/** A step of the placing has failed. Its message is meant for the customer. */
export class PlacingError extends Error {
  constructor(code: string, message = textOf(`error.${code}`)) {
    super(`${message} (${code})`);
  }
}

/** Returns what to tell the customer. Undefined if the order was placed or the payment was cancelled. */
export function noticeOf(result: PaymentResult<unknown, Notice>): Notice | undefined {
  const notice = failureOf(result);
  if (!notice || !('returned' in result) || !result.returned || result.unreturned) return notice;
  // The returned amount is added to the failure's own message. A separate toast would soon disappear.
  const place = notice.errorScreen ? 'errorScreen' : notice.dialog ? 'dialog' : 'toast';
  return { ...notice, [place]: sentences(notice[place], returnedText(result.returned)) };
}

function failureOf(result: PaymentResult<unknown, Notice>): Notice | undefined {
  switch (result.kind) {
    case 'placed':
    case 'cancelled':
      return undefined;
    case 'unplaced':
      if (!(result.failure instanceof PlacingError)) return { dialog: PAYMENT_FAILED };
      // If a repeated save fails too, another try may never help, so the message adds the call centre's number.
      return { errorScreen: result.failure.message + (result.repeated ? `. ${CALL}` : '') };
    case 'refused':
      return result.unreturned ? { ...result.reason, dialog: RETURN_FAILED } : result.reason;
    case 'unknown':
      return { dialog: result.unreturned ? RETURN_FAILED : (result.reason?.dialog ?? PAYMENT_UNKNOWN) };
    case 'failed':
      return { dialog: result.unreturned ? RETURN_FAILED : PAYMENT_FAILED };
  }
}
