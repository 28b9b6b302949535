/*
 * Presses "Procesar" on the confirmation screen with SINPE Móvil chosen, and holds back the
 * distributor's stock answer so that the customer can stay or leave before it arrives. Each row
 * then compares two lists of calls: those that return to the cart and those that open a screen.
 */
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
  ['opens the SINPE Móvil screen when the distributor has the goods', 1, 'stays', [], [['PaymentSinpePage']]],
  ['returns to the cart when the distributor has sold out', 0, 'stays', [['short']], []],
  ['does nothing once the customer has left the screen', 0, 'leaves', [], []],
])('with SINPE Móvil chosen, "Procesar" %s', async (_, InStock, customer, ends, opened) => {
  const { shop, navigation } = setUpApp();
  signIn();
  answerCart(shop, [lineRow('A', 1, { sku: 'X1' })]);
  // Stays unanswered until `stock.give`, which lets a row put the customer's departure between the
  // press and the answer.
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
  // Comparing both lists at once also catches a screen that does the right thing and the other one
  // as well.
  expect([returnToCart.mock.calls, navigation.push.mock.calls]).toEqual([ends, opened]);
});
