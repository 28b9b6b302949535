import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { DataSetNavigator } from '@/modules/datasets/data-set-navigator';
import { settle, setUpApp } from '@/testing/app';
import { HomeSuggestedDataSet } from './home-data-sets';

const priced = (articulo: string) => ({ articulo, precio: 1130 });
const unreadable = (articulo: string) => ({ articulo, precio: 'consultar' });

it('pages on past products with an unreadable price, and ends when the shop repeats them', async () => {
  const { shop } = setUpApp();
  shop.on(
    'ConsultaDeTodoUnPoco',
    [priced('A'), unreadable('B')],
    [unreadable('C')],
    [priced('D')],
    [unreadable('E')],
  );
  const suggestions = TestBed.inject(HomeSuggestedDataSet);
  const list = TestBed.runInInjectionContext(() => new DataSetNavigator(() => suggestions));
  list.begin();
  await settle();
  for (let step = 0; step < 2; step++) {
    list.next();
    await settle();
  }

  expect(list.items().map(({ productCode }) => productCode)).toEqual(['A', 'D']);
  expect(list.hasEnded()).toBe(true);
  expect(shop.sent('ConsultaDeTodoUnPoco').map(({ pagina }) => pagina)).toEqual(['1', '2', '3', '4', '5']);
});
