import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it } from 'vitest';
import { setUpApp, signIn } from '@/testing/app';
import { TestShop } from '@/testing/shop';
import { ProductHistoryDataSet, ProductSimilarDataSet } from './product-data-sets';
import { ProductPages } from './product-pages';

let shop: TestShop;
let pages: ProductPages;

beforeEach(() => {
  ({ shop } = setUpApp());
  pages = TestBed.inject(ProductPages);
});

const ALONE = { prefetch: false };
const rows = (codes: string) => [...codes].map((articulo) => ({ articulo }));
const fields = (query: string) => Object.fromEntries(new URLSearchParams(query));

it('requests the recently viewed products of the customer, page by page', async () => {
  signIn();
  shop.on('HistoricoBusqueda', rows('ab'), rows('cd'));
  const history = new ProductHistoryDataSet(pages);
  await history.fetch(ALONE);
  await history.fetch(ALONE);
  expect(history.list()).toHaveLength(4);
  expect(shop.sent('HistoricoBusqueda')).toEqual(
    [1, 2].map((page) =>
      fields(`id_usuario=5&token=77&pagina=${page}&registros=50&categoria=&tipo=&articulo=&id_busqueda=`),
    ),
  );
});

it('requests the products similar to a given one once', async () => {
  signIn();
  shop.on('ConsultaSimilares', rows('ab'));
  for (const article of ['71', '72']) {
    const similar = new ProductSimilarDataSet(pages, article);
    await similar.fetch(ALONE);
    await similar.fetch(ALONE);
    expect([similar.status(), similar.list().length]).toEqual(['ended', 2]);
  }
  expect(shop.sent('ConsultaSimilares')).toEqual(
    [71, 72].map((article) => fields(`id_usuario=&token=77&articulo=${article}&pagina=&registros=50`)),
  );
});
