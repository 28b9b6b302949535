import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it } from 'vitest';
import { AppConfig } from '@/config/config';
import { SessionService } from '@/modules/session/providers/session-service';
import { settle, setUpApp, signIn } from '@/testing/app';
import { productRows } from '@/testing/home';
import { lateResponse, TestShop } from '@/testing/shop';
import { Events } from '@/util/events';
import { HomeCategoriesDataSet } from './home-categories-data-set';

const PRODUCTS = 'ConsultaArtsXCategoriaIni';
const categories = (...codes: string[]) => codes.map((id_categoria) => ({ id_categoria }));

let shop: TestShop;
let dataSet: HomeCategoriesDataSet;
let announced: number[];

const shelves = () =>
  dataSet
    .shelves()
    .map(({ entry, products }) => [entry.code, products?.map(({ productCode }) => productCode)]);

async function load(): Promise<void> {
  dataSet.load();
  await settle();
}

beforeEach(() => {
  ({ shop } = setUpApp());
  dataSet = TestBed.inject(HomeCategoriesDataSet);
  announced = [];
  TestBed.inject(Events)
    .on(AppConfig.event.LOBBY_CATEGORIES_READY)
    .subscribe(({ length }) => announced.push(length));
});

it('waits for all products and keeps the order of the list, whatever becomes of each request', async () => {
  const late = lateResponse();
  shop.on('Categorias', categories('a', 'b', 'c', 'd'));
  shop.on(
    PRODUCTS,
    late.response,
    new Error('down'),
    [{ articulo: '' }, { articulo: ' ' }],
    productRows(1, 4),
  );
  await load();
  await load();
  expect([shelves(), dataSet.isLoading()]).toEqual([[], true]);

  late.give(productRows(2));
  await settle();
  expect(shelves()).toEqual([
    ['a', ['1', '2']],
    ['b', undefined],
    ['c', []],
    ['d', ['4']],
  ]);
  expect([announced, dataSet.hasFailed()]).toEqual([[4], false]);
  expect(shop.sent(PRODUCTS)).toMatchObject(
    [...'abcd'].map((categoria) => ({ categoria, pagina: '1', registros: '2' })),
  );
});

it.each([
  ['an empty list', [], 0, false],
  ['a failed list', new Error('down'), 0, true],
  ['a list whose products all fail', categories('a'), 1, true],
])('ends the load of %s and announces it once', async (_, response, count, hasFailed) => {
  shop.on('Categorias', response);
  await load();
  expect([dataSet.isLoading(), dataSet.hasFailed(), announced]).toEqual([false, hasFailed, [count]]);
});

it('keeps its products through a reload that fails', async () => {
  shop.on('Categorias', categories('a')).on(PRODUCTS, productRows(2), new Error('down'));
  await load();
  await load();
  expect(dataSet.shelves()[0]?.products).toHaveLength(2);
});

it('drops what arrives for a customer who has signed out', async () => {
  const late = lateResponse();
  signIn();
  shop.on('Categorias', categories('a')).on(PRODUCTS, late.response, productRows(1, 9));
  await load();
  await TestBed.inject(SessionService).reset();
  await load();
  late.give(productRows(2));
  await settle();
  expect([shelves(), announced]).toEqual([[['a', ['9']]], [1]]);
});
