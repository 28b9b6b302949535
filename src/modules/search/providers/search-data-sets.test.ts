import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { beforeEach, describe, expect, it } from 'vitest';
import { CarruselImageMapper } from '@/modules/catalogue/model/carrusel-image';
import { CatalogueDataSet } from '@/modules/catalogue/providers/catalogue-data-set';
import { ProductPages } from '@/modules/catalogue/providers/product-pages';
import { setUpApp, signIn } from '@/testing/app';
import { TestShop } from '@/testing/shop';
import {
  SearchBannerDataSet,
  SearchDataSet,
  SearchFamilyDataSet,
  SearchFilterDataSet,
  SearchSimilarDataSet,
} from './search-data-sets';
import { SearchEngine } from './search-engine';

let shop: TestShop;
let pages: ProductPages;

beforeEach(() => {
  ({ shop } = setUpApp());
  pages = TestBed.inject(ProductPages);
});

const found = (codes = 'ab') =>
  [...codes].map((articulo) => ({ articulo, id_busqueda: 77, cantidadRegistros: 137, permitefiltrado: 'S' }));

/** The fields of the last request for the resource, without those left empty. */
const lastQuery = (resource: string) =>
  Object.entries(shop.sent(resource).at(-1) ?? {})
    .filter(([, value]) => value !== '')
    .map((field) => field.join('='))
    .join(' ');

/** Fetches the next page, and resolves to its query. */
async function fetch(
  dataSet: CatalogueDataSet,
  resource: string,
  response: object = found(),
): Promise<string> {
  shop.on(resource, response);
  await dataSet.fetch({ prefetch: false });
  return lastQuery(resource);
}

describe('a search by text', () => {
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
    const seen = [dataSet.getSummary()];
    expect(await fetch(dataSet, resource)).toBe(query);
    seen.push(dataSet.getSummary());
    expect(await fetch(dataSet, resource, [])).toContain('id_busqueda=77');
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
    expect(await fetch(tables, FILTERED)).toContain(
      'token=345 id_busqueda=B76 id_atributo=12$Rojo$ pagina=1',
    );

    const chairs = new SearchFilterDataSet(pages, { criteria: 'silla', searchId: null, attribute: '' });
    expect(await fetch(chairs, FILTERED)).not.toContain('id_busqueda');
    expect(tables.getSummary()).toBe("137 resultados con 'mesa'");
    // A page that does not repeat the search's id.
    expect(await fetch(tables, FILTERED, [{ articulo: 'c' }])).toContain(
      'id_busqueda=77 id_atributo=12$Rojo$ pagina=2 resultado=mesa',
    );
    expect(await fetch(tables, FILTERED)).toContain('id_busqueda=77 id_atributo=12$Rojo$ pagina=3');
  });

  it('may be narrowed when the shop says so', async () => {
    const dataSet = new SearchDataSet(pages, { criteria: 'mesa' });
    expect(dataSet.isFilteringAllowed()).toBe(false);
    expect(await fetch(dataSet, 'BusquedaArts')).toContain('criterio=mesa');
    expect(dataSet.isFilteringAllowed()).toBe(true);
  });
});

it('lists a category, and ends at a row that names no product', async () => {
  const FAMILY = 'ConsultaArtsXCFS';
  const family = new SearchFamilyDataSet(pages, { categoryCode: '10', familyCode: '1001' });
  expect(await fetch(family, FAMILY)).toBe('categoria=10 familia=1001 pagina=1 registros=50');
  await fetch(family, FAMILY, new Error('down'));
  expect([family.status(), family.list().length]).toEqual(['failed', 2]);
  expect(await fetch(family, FAMILY, [{ articulo: '' }])).toContain('pagina=2');
  expect([family.status(), family.list().length]).toEqual(['ended', 2]);
});

it.each([
  [
    { showBrand: 'Kelvix', showList: 'verano' },
    'ConsultaMarcaArtsBanner',
    'pagina=1 id_lista=verano marca=Kelvix',
  ],
  [{ showList: 'verano' }, 'ConsultaListaArtsBanner', 'pagina=1 id_lista=verano'],
  [{ showProvider: '402' }, 'ConsultaProvArtsBanner', 'pagina=1 id_proveedor=402'],
])('lists what the banner %o leads to', async (target, resource, query) => {
  const banner = { ...CarruselImageMapper.convertResponseToModel({}), ...target };
  expect(await fetch(new SearchBannerDataSet(pages, banner), resource)).toBe(query);
});

it('emits a failure of the search engine as its value', async () => {
  signIn({ userId: 12 });
  shop.on('LupaArtsV2', found('a'), new Error('down'));
  const search = TestBed.inject(SearchEngine).search('mesa', 1, null, {
    priceRange: { lower: 0, upper: 5000 },
  });
  expect(await firstValueFrom(search)).toMatchObject([{ productCode: 'a' }]);
  expect(await firstValueFrom(search)).toMatchObject({ status: 500 });
  expect(lastQuery('LupaArtsV2')).toBe(
    'id_usuario=12 criterio=mesa pagina=1 registros=50 ordenar=MARCA precio_ini=0 precio_fin=5000',
  );
});
