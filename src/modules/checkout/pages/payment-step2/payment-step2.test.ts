/*
 * Runs one scenario twice: the customer picks a delivery and presses "Siguiente" while the save of
 * the address is still unanswered. With estado 0 one request is enough. With estado 1 the save
 * counts as refused, is sent a second time and fails again, yet the page goes on.
 */
import { TestBed } from '@angular/core/testing';
import { expect, test } from 'vitest';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { openScreen, settle, setUpApp, signIn } from '@/testing/app';
import { answerCart, lineRow, loadCart } from '@/testing/cart';
import { lateResponse } from '@/testing/shop';
import { PaymentStep2Page } from './payment-step2';

test.each([
  ['once the shop has saved it', 0, 1],
  ['even after the shop has refused it twice', 1, 2],
])(
  'the customer can choose a delivery while the address is saved, and goes on %s',
  async (_, estado, times) => {
    const { shop, navigation } = setUpApp();
    signIn();
    answerCart(shop, [lineRow('A', 1)]);
    shop.on('ConsultaFletesV3', [{ id_flete: 1, descripcion: 'A casa', monto: 2500 }]);
    await loadCart();
    const late = lateResponse();
    // Registered before the screen opens, because the page starts its save by itself when it is
    // created.
    shop.on('ModificarOC', late.response);
    TestBed.inject(CheckoutState).address.set({ directionId: 12 });

    const screen = await openScreen(PaymentStep2Page);
    await settle();
    screen.element.querySelector('input')?.click();
    await screen.press('Siguiente');
    // The press has happened, but the page must hold back until the save is answered.
    expect(navigation.push).not.toHaveBeenCalled();
    late.give([{ estado }]);
    await expect.poll(() => navigation.push.mock.calls).toEqual([['PaymentStep3Page', { title: 'Paso 3' }]]);
    expect(shop.sent('ModificarOC')).toMatchObject(Array(times).fill({ id_direccion: '12' }));
  },
);
