import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { PurchaseCountdown } from '@/modules/cart/providers/purchase-countdown';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { openScreen, setUpApp, signIn } from '@/testing/app';
import { productRows } from '@/testing/home';
import { withoutTimeAndLayout } from '@/testing/layout';
import { HomePage } from './home';

withoutTimeAndLayout();

it('has five tabs that load by themselves and colour the header', async () => {
  setUpApp().shop.on('ConsultaFavoritos', productRows(1)).on('ConsultaPromociones', productRows(1, 2));
  const home = await openScreen(HomePage);
  expect(home.texts('[role=tab]')).toEqual([
    'De todo un poco',
    'Favoritos',
    'Promociones',
    'Categorias',
    'Temporadas',
  ]);

  for (const [tab, style, product] of [
    ['Favoritos', 'blue', 'Producto 1'],
    ['Promociones', 'red', 'Producto 2'],
  ] as const) {
    await home.press(tab);
    await vi.dynamicImportSettled();
    await expect.poll(() => home.texts(`[aria-label=${tab}] app-product-tile .name`)).toEqual([product]);
    expect(home.element.classList).toContain(style);
  }
});

it('registers the phone, so that its customer can buy', async () => {
  const { shop } = setUpApp();
  signIn();
  await openScreen(HomePage);
  expect(shop.sent(RESTConfig.WS_REGISTER_IMEI)).toMatchObject([{ uuid: 'phone-1' }]);
});

it('ends a checkout that the customer has left', async () => {
  setUpApp();
  const expire = vi.fn();
  TestBed.inject(SessionManagerService).setCheckoutProcessStarted(true);
  TestBed.inject(PurchaseCountdown).startTimer(expire);
  await openScreen(HomePage);
  expect(TestBed.inject(SessionManagerService).isCheckoutProcessStarted()).toBe(false);
  vi.advanceTimersByTime(AppConfig.cart.CART_TIMER_MINUTES * 60_000);
  expect(expire).not.toHaveBeenCalled();
});

it('tells a customer whose session the shop has ended', async () => {
  const { dialogs } = setUpApp();
  signIn({ forceLogout: 'S' });
  await openScreen(HomePage);
  expect(dialogs.questions).toEqual([expect.stringContaining('Tu sesión ha vencido.')]);
});
