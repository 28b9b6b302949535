import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { Reservation } from '@/modules/cart/providers/reservation';
import { CheckoutState } from '@/modules/checkout/providers/checkout-state';
import { InvoiceData } from '@/modules/checkout/providers/invoice-data';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { openScreen, settle, setUpApp, signIn } from '@/testing/app';
import { answerCart, lineRow, loadCart } from '@/testing/cart';
import { lateResponse } from '@/testing/shop';
import { PaymentConfirmPage } from './payment-confirm';

it.each([
  [1, 'stays', [], [['PaymentSinpePage']]],
  [0, 'stays', [['short']], []],
  [0, 'leaves', [], []],
])(
  'with %i units at the supplier, whoever pays by SINPE Móvil and %s is led on as fits',
  async (InStock, customer, ends, opened) => {
    const { shop, navigation } = setUpApp();
    signIn();
    answerCart(shop, [lineRow('A', 1, { sku: 'X1' })]);
    const stock = lateResponse();
    shop.on(RESTConfig.WS_CONSULT_ARTICLES_BUNDLE_EXTERNAL, stock.response);
    await loadCart();
    TestBed.inject(SessionManagerService).setCheckoutProcessStarted(true);
    TestBed.inject(CheckoutState).chooseCard({ issuer: 'sinpe' });
    vi.spyOn(TestBed.inject(InvoiceData), 'require').mockResolvedValue(true);
    const returnToCart = vi.fn();
    TestBed.inject(Reservation).setExpirationCallback(returnToCart);
    const screen = await openScreen(PaymentConfirmPage);
    await screen.press('Procesar');
    if (customer === 'leaves') await screen.leave();
    stock.give([{ InStock }]);
    await settle();
    expect([returnToCart.mock.calls, navigation.push.mock.calls]).toEqual([ends, opened]);
  },
);
