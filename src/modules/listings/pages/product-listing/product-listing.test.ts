import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { settings } from '@/config/settings';
import { ProductHistoryDataSet } from '@/modules/catalogue/providers/product-data-sets';
import { ProductPages } from '@/modules/catalogue/providers/product-pages';
import { Hearts } from '@/modules/wish-lists/providers/hearts';
import { openScreen, settle, setUpApp } from '@/testing/app';
import { at } from '@/testing/at';
import { withoutTimeAndLayout } from '@/testing/layout';
import { lateResponse, TestShop } from '@/testing/shop';
import { ProductListingPage } from './product-listing';

const HISTORY = 'HistoricoBusqueda';
const rows = (codes: string) => [...codes].map((articulo) => ({ articulo, precio: 1000 }));

let shop: TestShop;
let dataSet: ProductHistoryDataSet;

withoutTimeAndLayout();
beforeEach(() => {
  ({ shop } = setUpApp());
  dataSet = new ProductHistoryDataSet(TestBed.inject(ProductPages));
});

const open = () => openScreen(ProductListingPage, { dataSet });

it('retries from the icon of the failure too', async () => {
  shop.on(HISTORY, new Error('down'), rows('ab'));
  const { element } = await open();
  element.querySelector<HTMLElement>('app-list-state app-icon')?.click();
  await settle();
  expect(element.querySelectorAll('app-product-tile')).toHaveLength(2);
});

it('shows the fixed badge for a product with an icon', async () => {
  shop.on(HISTORY, [{ articulo: 'a', icono: 'https://shop.test/own.png' }, { articulo: 'b' }]);
  const { element } = await open();
  const badges = [...element.querySelectorAll('.cost img')].map((badge) => badge.getAttribute('src'));
  expect(badges).toEqual([settings.promotionBadge]);
});

it('shows each product with the heart that it has now', async () => {
  shop.on(HISTORY, rows('ab'));
  const { element } = await open();
  TestBed.inject(Hearts).set(at(dataSet.list(), 1), true);
  await settle();
  expect([...element.querySelectorAll('.heart')].map((heart) => heart.matches('.filled'))).toEqual([
    false,
    true,
  ]);
});

it('requests nothing more once it is closed', async () => {
  const first = lateResponse();
  shop.on(HISTORY, first.response);
  (await open()).fixture.destroy();
  first.give(rows('ab'));
  await vi.advanceTimersByTimeAsync(5000);
  expect(shop.sent(HISTORY)).toHaveLength(1);
});
