import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { expect, it } from 'vitest';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { settle, setUpApp } from '@/testing/app';
import { lateResponse } from '@/testing/shop';
import { gatherFilters } from './filter-gathering';

it('keeps the order of the shop, whatever the order of the responses, and drops blank rows', async () => {
  const { shop } = setUpApp();
  const values = (id: string) => [{ detalle: `valor ${id}` }, { detalle: ' ' }];
  const first = lateResponse();
  shop.on(
    'ConsultaAtributosXBusqueda',
    ['7', '', '3'].map((id) => ({ id_atributo: id, atributo: `A${id}` })),
  );
  shop.on('ConsultaValoresXAtributoBusq', first.response, [...values('3'), { detalle: 0 }]);

  const search = { criterion: 'mesa', filterAttr: '9' };
  const filters = firstValueFrom(gatherFilters(TestBed.inject(ProductService), search));
  await settle();
  first.give(values('7'));
  expect(await filters).toEqual([
    { id: '7', description: 'A7', details: [{ id: '7', description: 'valor 7' }] },
    {
      id: '3',
      description: 'A3',
      details: [
        { id: '3', description: 'valor 3' },
        { id: '3', description: '0' },
      ],
    },
  ]);
  expect(shop.sent('ConsultaAtributosXBusqueda')).toMatchObject([{ id_atributo: '' }]);
  expect(shop.sent('ConsultaValoresXAtributoBusq')).toMatchObject([
    { id_atributo: '7' },
    { id_atributo: '3' },
  ]);
});
