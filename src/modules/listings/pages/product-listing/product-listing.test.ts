import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { settings } from '@/config/settings';
import { ProductPages } from '@/modules/catalogue/providers/product-pages';
import { SearchDataSet, SearchSimilarDataSet } from '@/modules/unopened/providers/keyword-data-sets';
import { Hearts } from '@/modules/wish-lists/providers/hearts';
import { openScreen, settle, setUpApp } from '@/testing/app';
import { at } from '@/testing/at';
import { withoutTimeAndLayout } from '@/testing/layout';
import { lateResponse, TestShop } from '@/testing/shop';
import { ProductListingPage } from './product-listing';

// The player of the empty state needs a canvas.
vi.mock('lottie-web/build/player/lottie_light', () => ({
  default: { loadAnimation: () => ({ destroy: vi.fn() }) },
}));

const SEARCH = 'BusquedaArts';
const rows = (codes: string) => [...codes].map((articulo) => ({ articulo, precio: 1000 }));

let shop: TestShop;
let dataSet: SearchDataSet;

withoutTimeAndLayout();
beforeEach(() => {
  ({ shop } = setUpApp());
  dataSet = new SearchDataSet(TestBed.inject(ProductPages), { criteria: 'mesa' });
});

const open = (params = {}) => openScreen(ProductListingPage, { dataSet, ...params });

it('shows the count and the filters of a search whose first page has failed and was retried', async () => {
  const first = lateResponse();
  shop.on(SEARCH, first.response, [{ articulo: 'a', permitefiltrado: 'S' }]);
  const screen = await open();
  expect(screen.texts('.list-tools button')).toEqual([]);
  first.give(new Error('down'));
  await settle();
  expect(screen.texts('.list-tools button')).toEqual([]);
  await screen.press('Presiona para reintentar.');
  expect(screen.texts('.list-tools button, h2')).toEqual(['Filtros', "1 resultados con 'mesa'"]);
});

it('retries from the icon of the failure too', async () => {
  shop.on(SEARCH, new Error('down'), rows('ab'));
  const { element } = await open();
  element.querySelector<HTMLElement>('app-list-state app-icon')?.click();
  await settle();
  expect(element.querySelectorAll('app-product-tile')).toHaveLength(2);
});

it('shows the fixed badge for a product with an icon', async () => {
  shop.on(SEARCH, [{ articulo: 'a', icono: 'https://shop.test/own.png' }, { articulo: 'b' }]);
  const { element } = await open();
  const badges = [...element.querySelectorAll('.cost img')].map((badge) => badge.getAttribute('src'));
  expect(badges).toEqual([settings.promotionBadge]);
});

it('shows each product with the heart that it has now', async () => {
  shop.on(SEARCH, rows('ab'));
  const { element } = await open();
  TestBed.inject(Hearts).set(at(dataSet.list(), 1), true);
  await settle();
  expect([...element.querySelectorAll('.heart')].map((heart) => heart.matches('.filled'))).toEqual([
    false,
    true,
  ]);
});

it('follows a search that found nothing with the related products, without searching again', async () => {
  shop.on(SEARCH, []).on('BusquedaArtsSimilares', rows('ab'));
  await dataSet.fetch();
  const dataSetSimilar = new SearchSimilarDataSet(TestBed.inject(ProductPages), { criteria: 'mesa' });
  const screen = await open({ dataSetSimilar });
  expect(screen.texts('app-list-state')).toEqual(['No encontramos información de productos.']);
  expect(screen.texts('h2')).toEqual(["Resultados con 'mesa'", "BÚSQUEDAS RELACIONADAS CON 'mesa'"]);
  expect([screen.texts('app-product-tile').length, shop.sent(SEARCH).length]).toEqual([2, 1]);
});

it('requests nothing more once it is closed', async () => {
  const first = lateResponse();
  shop.on(SEARCH, first.response);
  (await open()).fixture.destroy();
  first.give(rows('ab'));
  await vi.advanceTimersByTimeAsync(5000);
  expect(shop.sent(SEARCH)).toHaveLength(1);
});
