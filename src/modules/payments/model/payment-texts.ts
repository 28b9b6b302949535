/*
 * Holds Spanish payment texts that are built once, when the module loads, so two of them keep the
 * call centre's number read from the settings then.
 */
import { settings } from '@/config/settings';

const { callCenterPhone } = settings;

export const PAYMENT_FAILED = 'El pago no se pudo efectuar. Por favor, inténtelo de nuevo.';
export const PAYMENT_UNKNOWN = `Error al procesar la transacción. Comuníquese con el Call Center al ${callCenterPhone}`;
export const RETURN_FAILED = `Error en el proceso de revertir la transaccion. Comuniquese con el Call Center al ${callCenterPhone}`;
export const PAY_AGAIN = 'Un pago anterior de esta compra podría haberse cobrado. ¿Deseas pagar de nuevo?';
