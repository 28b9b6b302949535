/*
 * Checks which texts paymentSummary gives for an order, both from a saved option and from the
 * order's own fields. A table runs most cases through one order, and a last test covers a typed
 * card.
 */
import { expect, it } from 'vitest';
import { paymentSummary } from './payment-summary';

const option = (issuer: string) => ({ issuer, cardNumberMask: 'Nombre', description: 'Detalle' });

// The six-digit alias tells the branches apart: "cuotas" cuts it to 3456, while "tarjeta" without
// an option masks all of 123456.
it.each([
  ['tarjeta', 'with', ['Nombre', 'Detalle'], option('Visa')],
  ['sinpe', 'with', ['Nombre'], option('sinpe')],
  ['cuotas', 'with', ['XXXX-XXXX-XXXX-3456'], option('installment')],
  ['tarjeta', 'without', ['XXXX-XXXX-XXXX-123456', 'Visa'], undefined],
  ['cuotas', 'without', ['XXXX-XXXX-XXXX-3456', 'Tarjeta de Crédito'], undefined],
  ['efectivo', 'without', ['Efectivo', 'Pago contra Entrega'], undefined],
  ['sinpe', 'without', [], undefined],
])('an order paid by "%s", %s a saved option, is described by %j', (paymentMethod, _, texts, saved) => {
  expect(
    paymentSummary({ paymentMethod, creditCardAlias: '123456', creditCardBrand: 'Visa' }, saved),
  ).toEqual(texts);
});

it('an order paid with a card that was typed names no brand', () => {
  const order = { paymentMethod: 'tarjeta', creditCardAlias: '1111', creditCardBrand: 'customer' };
  expect(paymentSummary(order)).toEqual(['XXXX-XXXX-XXXX-1111']);
});
