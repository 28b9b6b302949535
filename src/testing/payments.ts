import { PurchaseOrder } from '@/modules/orders/model/purchase-order';
import { ShippingAddress } from '@/modules/profile/model/shipping-address';

export const CARD_NUMBER = '4111111111111111';
const TYPED = {
  cardNumber: CARD_NUMBER,
  cardNumberMask: 'XXXX-XXXX-XXXX-1111',
  ccvCode: '987',
  cardName: 'Ana',
  expirationDate: '05-2031',
};
export const ORDER: PurchaseOrder = {
  orderId: 812,
  orderStatus: 'REC',
  details: [
    { productCode: 'A', key: 'A', quantity: 1, price: 10_000.4, tax: 1300, installment: 'S', sku: 'N' },
    { productCode: 'B', key: 'B', quantity: 2, price: 3000.2, tax: 780, installment: 'S', sku: 'N' },
  ],
};
export const ADDRESS = { zone: { province: {}, canton: {}, district: {} } } as ShippingAddress;

const lender = (descripcion: string) => ({
  card: { ...TYPED, issuer: 'installment' },
  financing: {
    lender: { id_config: 1, descripcion, img: null, programa: null },
    plans: [],
    months: { A: 3, B: 12 },
  },
});

/** Each way to pay, as a checkout hands it over. */
export const WAYS = {
  cash: { card: { issuer: 'cash' } },
  savedCard: { card: { issuer: 'Visa', cardNumber: '1111', cardToken: 'saved-token' } },
  typedCard: { card: { ...TYPED, issuer: 'Visa' } },
  credix: lender('Credix'),
  bac: lender('BAC'),
  bn: lender('Banco Nacional'),
};
