import { TestBed } from '@angular/core/testing';
import { expect, test } from 'vitest';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { openScreen, settle, setUpApp, signIn } from '@/testing/app';
import { answerCart, lineRow, loadCart } from '@/testing/cart';
import { lateResponse } from '@/testing/shop';
import { PaymentStep2Page } from './payment-step2';

test('the customer can choose while the address is saved, but goes on only once the shop has it', async () => {
  const { shop, dialogs, navigation } = setUpApp();
  signIn();
  answerCart(shop, [lineRow('A', 1)]);
  shop.on('ConsultaFletesV3', [{ id_flete: 1, descripcion: 'A casa', monto: 2500 }]);
  await loadCart();
  const [first, second] = [lateResponse(), lateResponse()];
  shop.on('ModificarOC', first.response, second.response);
  TestBed.inject(CheckoutState).address.set({ directionId: 12 });

  const screen = await openScreen(PaymentStep2Page);
  await settle();
  screen.element.querySelector('input')?.click();
  await screen.press('Siguiente');
  first.give([{ estado: 1 }]);
  await expect.poll(() => dialogs.toasts).toEqual(['No pudimos guardar la informacion']);
  expect(navigation.push).not.toHaveBeenCalled();

  await screen.press('Siguiente');
  expect(navigation.push).not.toHaveBeenCalled();
  second.give([{ estado: 0 }]);
  await expect.poll(() => navigation.push.mock.calls).toEqual([['PaymentStep3Page', { title: 'Paso 3' }]]);
  expect(shop.sent('ModificarOC')).toMatchObject([{ id_direccion: '12' }, { id_direccion: '12' }]);
});
