import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { settle, setUpApp, signIn } from '@/testing/app';
import { PurchaseLog } from './purchase-log';

it('logs no card data and no token', async () => {
  const { shop } = setUpApp();
  signIn();
  shop.on('RegistraErrorBitacora', {});
  const face = { cardId: 3, issuer: 'Visa', cardNumberMask: 'XXXX-1111', default: 'N' };
  const card = {
    ...face,
    tempCardNumber: '4111111111111111',
    ccvCode: '123',
    bin: '411111',
    cardName: 'ANA',
  };
  TestBed.inject(PurchaseLog).addPurchaseLog('CARRITO 8 - LOBBY', {
    total: 10,
    token: 77,
    card,
    details: [{ token: 77, quantity: 1 }],
  });
  await settle();

  const [entry] = shop.sent('RegistraErrorBitacora');
  expect(entry).toMatchObject({
    id_usuario: 5,
    token: 77,
    dispositivo: 'android',
    funcionalidad: 'CARRITO 8 - LOBBY',
  });
  expect(JSON.parse(entry?.['trama'] as string)).toEqual({
    total: 10,
    card: face,
    details: [{ quantity: 1 }],
  });
});
