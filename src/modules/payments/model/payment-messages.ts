import { settings } from '@/config/settings';
import { Charge, sumOf } from '@/modules/ledger/model/charge';
import { formatAmount } from '@/util/amount';
import { textOf } from '@/util/texts';

const phone = settings.callCenterPhone;

/** One message of several, of which some come without their full stop: "No está disponible. (C-001)". */
export const sentences = (...texts: (string | false | undefined)[]): string =>
  texts
    .filter(Boolean)
    .join('. ')
    .replace(/(\.|\. \(.*?\))\. /g, '$1 ');

export const PAYMENT_FAILED = textOf('messages.paymentFailed');
export const CALL = textOf('messages.callUs', { phone });
export const PAYMENT_UNKNOWN = textOf('messages.paymentUnknown', { phone });
export const RETURN_FAILED = textOf('messages.returnFailed', { phone });
export const returnedText = (amount: number) =>
  textOf('messages.amountReturned', { amount: formatAmount(amount) });
/** Transfers stay with the shop when the purchase is paid another way or cancelled. Empty without any. */
export function receivedText(charges: readonly Charge[]): string {
  const received = charges.filter(({ method, state }) => method === 'sinpe' && state !== 'waived');
  if (received.length === 0) return '';
  return textOf('messages.transfersReceived', { amount: formatAmount(sumOf(received)), phone });
}
export const SINPE_INACTIVE = textOf('messages.sinpeServiceInactive', { phone });
/** For a purchase that has ended early: a customer who has already made the transfer must not send it again. */
export const TRANSFER_ONCE = textOf('messages.transferOnce', { phone });
export const PAY_AGAIN = textOf('messages.payAgain');
