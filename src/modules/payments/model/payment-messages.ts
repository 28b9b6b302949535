import { settings } from '@/config/settings';
import { Charge, sumOf } from '@/modules/ledger/model/charge';
import { formatAmount } from '@/util/amount';

const { callCenterPhone } = settings;

export const PAYMENT_FAILED = 'El pago no se pudo efectuar. Por favor, inténtelo de nuevo.';
export const CALL = `Comuníquese con el Call Center al ${callCenterPhone}`;
export const PAYMENT_UNKNOWN = `Error al procesar la transacción. ${CALL}`;
export const RETURN_FAILED = `Error en el proceso de revertir la transaccion. Comuniquese con el Call Center al ${callCenterPhone}`;
export const returnedText = (amount: number) =>
  `Ya devolvimos los ${formatAmount(amount)} que se habían cobrado.`;
/** Transfers stay with the shop when the purchase is paid another way or cancelled. Empty without any. */
export function receivedText(charges: readonly Charge[]): string {
  const received = charges.filter(({ method, state }) => method === 'sinpe' && state !== 'waived');
  if (received.length === 0) return '';
  return `Ya recibimos ${formatAmount(sumOf(received))} por SINPE Móvil para esta compra. Para su devolución, comuníquese con el Call Center al ${callCenterPhone}. `;
}
/** The time may run out while the customer is in their bank's app. */
export const TRANSFER_TIME_OVER =
  'Se acabó el tiempo de su compra. Si ya hizo la transferencia por SINPE Móvil, no la repita: presione "Comprar" e ingrese la identificación del dueño de la cuenta.';
export const PAY_AGAIN = 'Un pago anterior de esta compra podría haberse cobrado. ¿Deseas pagar de nuevo?';
