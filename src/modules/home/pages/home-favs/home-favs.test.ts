import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { HomeFlexPage } from '@/modules/home/pages/home-flex/home-flex';
import { SessionService } from '@/modules/session/providers/session-service';
import { Hearts } from '@/modules/wish-lists/providers/hearts';
import { openScreen, settle, setUpApp, signIn, TestApp, TestScreen } from '@/testing/app';
import { productRows } from '@/testing/home';
import { withoutTimeAndLayout } from '@/testing/layout';
import { testProduct } from '@/testing/product';

let app: TestApp;
let home: TestScreen<HomeFlexPage>;

const loads = () => app.shop.sent('ConsultaFavoritos').filter(({ pagina }) => pagina === '1').length;
const openProduct = () => home.element.querySelector<HTMLElement>('.face')?.click();

async function changeHeart(isWished: boolean): Promise<void> {
  TestBed.inject(Hearts).set(testProduct('1'), isWished);
  await settle();
}

withoutTimeAndLayout();
beforeEach(async () => {
  app = setUpApp();
  signIn();
  app.shop
    .on('ConsultaSecciones', [{ id_seccion: 9, seccion: 'Favoritos', visible: 'S', tipo: 'FAVORITOS' }])
    .on('ConsultaFavoritos', ({ token }) => (token ? productRows(2) : []));
  home = await openScreen(HomeFlexPage);
  await vi.dynamicImportSettled();
  await expect.poll(() => home.texts('.name')).toHaveLength(2);
});

it.each([
  ['loads the favourites again after a visit to another screen', false, false, 1],
  ['keeps the favourites after a visit to a product', true, false, 0],
  ['loads the favourites again only once when a heart changes on another screen', false, true, 1],
  ['loads the favourites again when the heart of an open product changes', true, true, 1],
])('%s', async (_, isProduct, changes, reloads) => {
  if (isProduct) openProduct();
  await home.leave();
  if (changes) await changeHeart(false);
  await home.enter();
  expect(loads()).toBe(1 + reloads);
  expect(home.texts('.name')).toHaveLength(2);

  await home.leave();
  await home.enter();
  expect(loads()).toBe(2 + reloads);
});

it('reloads for a heart that is added on the tab, not for one that is removed', async () => {
  await changeHeart(false);
  expect(loads()).toBe(1);
  await changeHeart(true);
  expect(loads()).toBe(2);
});

it('shows nothing of a customer who has signed out', async () => {
  await TestBed.inject(SessionService).reset();
  await settle();
  expect(home.texts('.name, app-list-state p')).toEqual([
    'No has seleccionado ningún producto como favorito.',
  ]);
});
