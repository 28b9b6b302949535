import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { setUpApp } from '@/testing/app';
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
  for (let step = 0; step < 3; step++) await suggestions.fetch({ prefetch: false });

  expect(suggestions.list().map(({ productCode }) => productCode)).toEqual(['A', 'D']);
  expect(suggestions.status()).toBe('ended');
  expect(shop.sent('ConsultaDeTodoUnPoco').map(({ pagina }) => pagina)).toEqual(['1', '2', '3', '4', '5']);
});
