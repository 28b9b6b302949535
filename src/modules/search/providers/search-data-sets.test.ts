import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { beforeEach, describe, expect, it } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { DataSet } from '@/modules/datasets/data-set';
import { CarruselImage, CarruselImageMapper } from '@/modules/catalogue/model/carrusel-image';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import {
  SearchBannerDataSet,
  SearchDataSet,
  SearchFamilyDataSet,
  SearchFilterDataSet,
  SearchSimilarDataSet,
} from './search-data-sets';
import { SearchEngine } from './search-engine';

let http: HttpTestingController;

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideTranslateService()],
  });
  http = TestBed.inject(HttpTestingController);
});

const signIn = () =>
  TestBed.inject(SessionManagerService).getSession().setPrincipal({ userId: 12, token: 345 });

const found = (count: number) =>
  Array.from({ length: count }, (_, index) => ({
    articulo: `${index}`,
    id_busqueda: 77,
    cantidadRegistros: 137,
    permitefiltrado: 'S',
  }));

/** Fetches the next page; gives what the shop was asked, the fields left empty aside. */
function fetch(dataSet: DataSet, rows: object[] | null = found(2)): string {
  dataSet.fetch(undefined, true);
  const [request] = http.match(() => true);
  if (rows) request.flush(rows);
  else request.flush('', { status: 500, statusText: 'down' });
  const [resource, query] = request.request.url.slice(RESTConfig.ENDPOINT.length + 1).split('?');
  return `${resource} ${query
    .split('&')
    .filter((field) => !field.endsWith('='))
    .join(' ')}`;
}

describe('a search by text', () => {
  it.each([
    {
      type: SearchDataSet,
      ask: 'BusquedaArts criterio=mesa pagina=1 registros=50 ordenar=MARCA',
      summaries: ["Resultados con 'mesa'", "2 resultados con 'mesa'", "Resultados con 'mesa'"],
    },
    {
      type: SearchFilterDataSet,
      ask: 'ConsultaArtsXAtribBusqueda pagina=1 resultado=mesa ordenar=MARCA',
      summaries: ["Resultados con 'mesa'", "137 resultados con 'mesa'", "Resultados con 'mesa'"],
    },
    {
      type: SearchSimilarDataSet,
      ask: 'BusquedaArtsSimilares criterio=mesa pagina=1 registros=50 ordenar=MARCA',
      summaries: [
        "BÚSQUEDAS RELACIONADAS CON 'mesa'",
        "137 BÚSQUEDAS RELACIONADAS CON 'mesa'",
        "137 BÚSQUEDAS RELACIONADAS CON 'mesa'",
      ],
    },
  ])('asks and sums up: $ask', ({ type, ask, summaries }) => {
    const dataSet = TestBed.inject<SearchDataSet | SearchFilterDataSet | SearchSimilarDataSet>(type);
    dataSet.setSortBy('MARCA');
    dataSet.setCriteria('mesa');
    const told = [dataSet.getSummary()];
    expect(fetch(dataSet)).toBe(ask);
    told.push(dataSet.getSummary());
    expect(fetch(dataSet, [])).toContain('id_busqueda=77');
    told.push(dataSet.getSummary());
    expect(told).toEqual(summaries);
  });

  it('goes on with its own search after another one has used the data set', () => {
    const dataSet = TestBed.inject(SearchFilterDataSet);
    signIn();
    dataSet.setSearchId(76);
    dataSet.setFilterCriteria('12$Rojo$');
    dataSet.setCriteria('mesa');
    expect(fetch(dataSet)).toContain('token=345 id_busqueda=76 id_atributo=12%24Rojo%24 pagina=1');
    const resume = dataSet.takeStateSnapshot();

    dataSet.clear();
    dataSet.setFilterCriteria('');
    dataSet.setCriteria('silla');
    expect(fetch(dataSet)).not.toContain('id_busqueda');
    resume();
    expect(dataSet.getSummary()).toBe("137 resultados con 'mesa'");
    expect(fetch(dataSet)).toContain('id_busqueda=77 id_atributo=12%24Rojo%24 pagina=2 resultado=mesa');
  });

  it('may be narrowed when the shop says so', () => {
    const dataSet = TestBed.inject(SearchDataSet);
    expect(dataSet.isFilteringAllowed()).toBe(false);
    dataSet.useNewSearchEngine(true);
    expect(fetch(dataSet)).toContain('LupaArtsV2');
    expect(dataSet.isFilteringAllowed()).toBe(true);
  });
});

it('lists a category, and ends at a row that names no product', () => {
  const family = TestBed.inject(SearchFamilyDataSet);
  family.setFilterData('10', '1001', null);
  expect(fetch(family)).toBe('ConsultaArtsXCFS categoria=10 familia=1001 pagina=1 registros=50');
  fetch(family, null);
  expect(family.getState()).toMatchObject({ isTimeout: true, list: { length: 2 } });
  expect(fetch(family, [{ articulo: '' }])).toContain('pagina=2');
  expect(family.getState()).toMatchObject({ isTimeout: false, list: { length: 2 } });
});

it('lists what the banner tapped last leads to', () => {
  const banner = (more: Partial<CarruselImage>) => ({
    ...CarruselImageMapper.convertResponseToModel({}),
    ...more,
  });
  const dataSet = TestBed.inject(SearchBannerDataSet);
  dataSet.setBannerBrand(banner({ showBrand: 'Kelvix', showList: 'verano' }));
  expect(fetch(dataSet)).toBe('ConsultaMarcaArtsBanner pagina=1 id_lista=verano marca=Kelvix');
  dataSet.setBannerList(banner({ showList: 'verano' }));
  dataSet.clear();
  expect(fetch(dataSet)).toBe('ConsultaListaArtsBanner pagina=1 id_lista=verano');
  dataSet.setBannerProvider(banner({ showProvider: '402' }));
  dataSet.clear();
  expect(fetch(dataSet)).toBe('ConsultaProvArtsBanner pagina=1 id_proveedor=402');
});

it('delivers a failure of the search engine as its answer', () => {
  signIn();
  const answers: unknown[] = [];
  const search = TestBed.inject(SearchEngine).search('mesa', 1, null, 'tag', {
    priceRange: { lower: 0, upper: 5000 },
  });
  const ask = () => {
    search.subscribe((answer) => answers.push(answer));
    return http.expectOne(({ url }) =>
      url.endsWith(
        'LupaArtsV2?id_usuario=12&token=&criterio=mesa&id_atributo=&valor=&pagina=1&registros=50&ordenar=MARCA&id_busqueda=&precio_ini=0&precio_fin=5000',
      ),
    );
  };
  ask().flush(found(1));
  ask().flush('', { status: 500, statusText: 'down' });
  expect(answers).toMatchObject([[{ productCode: '0', lastSearch: 'tag' }], { status: 500 }]);
});
