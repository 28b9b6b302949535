import { expect, it } from 'vitest';
import { paymentSummary } from './payment-summary';

const option = (issuer: string) => ({ issuer, cardNumberMask: 'Nombre', description: 'Detalle' });

it.each([
  ['tarjeta', option('Visa'), ['Nombre', 'Detalle']],
  ['sinpe', option('sinpe'), ['Nombre']],
  ['cuotas', option('installment'), ['XXXX-XXXX-XXXX-3456']],
  ['tarjeta', undefined, ['XXXX-XXXX-XXXX-123456', 'Visa']],
  ['cuotas', undefined, ['XXXX-XXXX-XXXX-3456', 'Tarjeta de Crédito']],
  ['efectivo', undefined, ['Efectivo', 'Pago contra Entrega']],
  ['sinpe', undefined, []],
])('an order paid by %s with the option %o', (paymentMethod, saved, texts) => {
  expect(
    paymentSummary({ paymentMethod, creditCardAlias: '123456', creditCardBrand: 'Visa' }, saved),
  ).toEqual(texts);
});

it('an order paid with a card that was typed names no brand', () => {
  const order = { paymentMethod: 'tarjeta', creditCardAlias: '1111', creditCardBrand: 'customer' };
  expect(paymentSummary(order)).toEqual(['XXXX-XXXX-XXXX-1111']);
});
