import { TestBed } from '@angular/core/testing';
import { defer, of } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { CategoryCachingService, MiSuperCachingService } from '@/modules/catalogue/providers/caching-service';
import { Hearts } from '@/modules/wish-lists/providers/hearts';
import { openScreen, settle, setUpApp, signIn, TestApp } from '@/testing/app';
import { testProduct } from '@/testing/product';
import { Events } from '@/util/events';
import { HomeFlexPage } from './home-flex';

let app: TestApp;

beforeEach(() => {
  app = setUpApp();
  app.shop.on('ConsultaSecciones', []);
});

afterEach(() => vi.useRealTimers());

it.each([
  ['succeeds', [{ estado: 'OK' }], [['LoginPage']], []],
  ['fails', new Error('down'), [], ['No pudimos cerrar tu sesion']],
])('signs out a customer whose session the shop has ended, which %s', async (_, response, roots, toasts) => {
  signIn({ forceLogout: 'S' });
  app.shop.on('CerrarSesion', response);
  await openScreen(HomeFlexPage);
  await settle();
  expect(app.dialogs.questions).toEqual([
    'Tu sesión ha vencido. Por favor vuelve a ingresar con tus credenciales.',
  ]);
  expect(app.shop.sent('CerrarSesion')).toMatchObject([{ id_usuario: '5', token: '77' }]);
  expect(app.navigation.setRoot.mock.calls).toEqual(roots);
  expect(app.dialogs.toasts).toEqual(toasts);
});

it('clears the category and aisle caches when it is created, not on a return', async () => {
  const caches = [TestBed.inject(CategoryCachingService), TestBed.inject(MiSuperCachingService)];
  let requests = 0;
  const request = defer(() => of([{ productCode: String(++requests) } as Product]));
  const read = () => caches.forEach((cache) => cache.page(() => 'page', request).subscribe());
  read();
  const home = await openScreen(HomeFlexPage);
  read();
  expect(requests).toBe(4);
  await home.leave();
  await home.enter();
  read();
  expect(requests).toBe(4);
});

it('reads the favourites once when a deleted wish list changes many products', async () => {
  await openScreen(HomeFlexPage);
  for (const productCode of ['A1', 'B2', 'C3']) {
    TestBed.inject(Hearts).set(testProduct(productCode), false);
  }
  await settle();
  expect(app.shop.sent('ConsultaFavoritos')).toHaveLength(1);
});

it('preloads the aisles and categories for other tabs, and again after ten minutes or for another customer', async () => {
  vi.useFakeTimers();
  app.shop.on('ConsultaPasillos', []).on('Categorias', [{ id_categoria: '1' }]);
  app.shop.on('ConsultaArtsXCategoriaIni', []).on('RegistraErrorBitacora', null);
  const home = await openScreen(HomeFlexPage);
  const comeBack = async () => {
    await home.leave();
    await home.enter();
    await vi.advanceTimersByTimeAsync(2000);
    await vi.dynamicImportSettled();
    await vi.advanceTimersByTimeAsync(3000);
    return ['ConsultaPasillos', 'ConsultaArtsXCategoriaIni'].map((name) => app.shop.sent(name).length);
  };
  expect(await comeBack()).toEqual([1, 1]);
  expect(await comeBack()).toEqual([1, 1]);
  signIn();
  TestBed.inject(Events).publish(AppConfig.event.SESSSION_RESTORE, Date.now());
  expect(await comeBack()).toEqual([2, 2]);
  vi.setSystemTime(Date.now() + 600_000);
  expect(await comeBack()).toEqual([3, 3]);
});
