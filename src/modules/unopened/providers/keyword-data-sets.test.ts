/*
 * Checks what the three text searches request and how they sum up their results. `fetchPage` has
 * the shop answer a data set's next page and resolves to the query that was sent. As the
 * expectations show, its usual answer has two products, a total of 137 and the search id 77.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it } from 'vitest';
import { ProductPages } from '@/modules/catalogue/providers/product-pages';
import { setUpApp, signIn } from '@/testing/app';
import { fetchPage } from '@/testing/data-set';
import { TestShop } from '@/testing/shop';
import { SearchDataSet, SearchFilterDataSet, SearchSimilarDataSet } from './keyword-data-sets';

let shop: TestShop;
let pages: ProductPages;

beforeEach(() => {
  ({ shop } = setUpApp());
  pages = TestBed.inject(ProductPages);
});

describe('a search by text', () => {
  // `SearchDataSet` counts the products of the first page, hence 2; the other two read the total
  // from its first product, hence 137.
  it.each([
    {
      type: SearchDataSet,
      resource: 'BusquedaArts',
      query: 'criterio=mesa pagina=1 registros=50 ordenar=MARCA',
      summaries: ["Resultados con 'mesa'", "2 resultados con 'mesa'"],
    },
    {
      type: SearchFilterDataSet,
      resource: 'ConsultaArtsXAtribBusqueda',
      query: 'pagina=1 resultado=mesa ordenar=MARCA',
      summaries: ["Resultados con 'mesa'", "137 resultados con 'mesa'"],
    },
    {
      type: SearchSimilarDataSet,
      resource: 'BusquedaArtsSimilares',
      query: 'criterio=mesa pagina=1 registros=50 ordenar=MARCA',
      summaries: ["BÚSQUEDAS RELACIONADAS CON 'mesa'", "137 BÚSQUEDAS RELACIONADAS CON 'mesa'"],
    },
  ])('requests and sums up $resource', async ({ type, resource, query, summaries }) => {
    const search = { criteria: 'mesa', sortBy: 'MARCA', searchId: null, attribute: '' };
    const dataSet = new type(pages, search);
    // The summary is taken three times: before a page, after the first, and after an empty second
    // one, which must not change it.
    const seen = [dataSet.getSummary()];
    expect(await fetchPage(shop, dataSet, resource)).toBe(query);
    seen.push(dataSet.getSummary());
    // The id came with the first page and is sent with the second.
    expect(await fetchPage(shop, dataSet, resource, [])).toContain('id_busqueda=77');
    seen.push(dataSet.getSummary());
    expect(seen).toEqual([...summaries, summaries[1]]);
  });

  it('goes on with its own search after another one has run', async () => {
    const FILTERED = 'ConsultaArtsXAtribBusqueda';
    signIn({ token: 345 });
    const tables = new SearchFilterDataSet(pages, {
      criteria: 'mesa',
      searchId: 'B76',
      attribute: '12$Rojo$',
    });
    // No page has been answered yet, so the id of the search to narrow, B76, is sent.
    expect(await fetchPage(shop, tables, FILTERED)).toContain(
      'token=345 id_busqueda=B76 id_atributo=12$Rojo$ pagina=1',
    );

    const chairs = new SearchFilterDataSet(pages, { criteria: 'silla', searchId: null, attribute: '' });
    // This search has no id of its own and none to narrow. An id here would mean that the data
    // sets share state.
    expect(await fetchPage(shop, chairs, FILTERED)).not.toContain('id_busqueda');
    expect(tables.getSummary()).toBe("137 resultados con 'mesa'");
    // A page that does not repeat the search's id.
    expect(await fetchPage(shop, tables, FILTERED, [{ articulo: 'c' }])).toContain(
      'id_busqueda=77 id_atributo=12$Rojo$ pagina=2 resultado=mesa',
    );
    // The shop's 77 has taken the place of B76, and it outlasts the page that came without an id.
    expect(await fetchPage(shop, tables, FILTERED)).toContain('id_busqueda=77 id_atributo=12$Rojo$ pagina=3');
  });

  it('may be narrowed when the shop says so', async () => {
    const dataSet = new SearchDataSet(pages, { criteria: 'mesa' });
    // Without a product in the list there is nothing to read the permission from, so the answer is
    // no.
    expect(dataSet.isFilteringAllowed()).toBe(false);
    expect(await fetchPage(shop, dataSet, 'BusquedaArts')).toContain('criterio=mesa');
    expect(dataSet.isFilteringAllowed()).toBe(true);
  });
});
