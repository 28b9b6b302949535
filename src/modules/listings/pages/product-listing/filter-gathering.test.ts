import { firstValueFrom, of, Subject } from 'rxjs';
import { expect, it } from 'vitest';
import { SearchAttributeValue } from '@/modules/catalogue/model/product-search';
import { ProductService } from '@/modules/catalogue/providers/product-service';
import { gatherFilters } from './filter-gathering';

it('keeps the order of the shop, whatever the order of the answers, and drops blank rows', async () => {
  const asked: unknown[] = [];
  const values = new Map<unknown, Subject<SearchAttributeValue[]>>();
  const products = {
    getFilterAttributes: ({ filterAttr }) => {
      asked.push(filterAttr);
      return of(
        ['7', '', '3'].map((attributeId) => ({ attributeId, atributte: `A${attributeId}`, order: 1 })),
      );
    },
    getFilterAttributeValues: ({ filterAttr }) => {
      const answer = new Subject<SearchAttributeValue[]>();
      values.set(filterAttr, answer);
      return answer;
    },
  } as Partial<ProductService> as ProductService;

  const filters = firstValueFrom(gatherFilters(products, { criterion: 'mesa', filterAttr: '9' }));
  for (const id of ['3', '7']) {
    values.get(id)?.next([{ atributteDetail: `valor ${id}` }, { atributteDetail: ' ' }]);
    values.get(id)?.complete();
  }
  expect(asked).toEqual([null]);
  expect(await filters).toEqual([
    { id: '7', description: 'A7', details: [{ id: '7', description: 'valor 7' }] },
    { id: '3', description: 'A3', details: [{ id: '3', description: 'valor 3' }] },
  ]);
});
