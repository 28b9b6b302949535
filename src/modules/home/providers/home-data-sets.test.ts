import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { beforeEach, describe, expect, it } from 'vitest';
import { AppConfig } from '@/config/config';
import { DataSet, DataSetState } from '@/modules/datasets/data-set';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Events } from '@/util/events';
import {
  HomeFavsDataSet,
  HomeFeaturedOffersDataSet,
  HomePromosTemplateFeaturedOffersDataSet,
  HomePromosTemplateRegularOffersDataSet,
  HomeRegularOffersDataSet,
  HomeSectionDataSet,
  HomeSuggestedDataSet,
} from './home-data-sets';

const customer = { userId: 12, token: 345 };

let http: HttpTestingController;

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideTranslateService()],
  });
  http = TestBed.inject(HttpTestingController);
});

function signIn(): void {
  TestBed.inject(SessionManagerService).getSession().setPrincipal(customer);
}

describe('HomeSuggestedDataSet', () => {
  const INTERESTS = 'ConsultaDeTodoUnPocoMI';
  const GENERAL = 'ConsultaDeTodoUnPoco';
  let suggestions: HomeSuggestedDataSet;
  let state: DataSetState | undefined;

  beforeEach(() => {
    suggestions = TestBed.inject(HomeSuggestedDataSet);
    state = undefined;
  });

  /** Fetches a page; the shop is asked for these pages in turn and answers with the products given. */
  function fetch(...answers: [resource: string, page: number, products: string[] | 'failure'][]): void {
    suggestions.fetch((next) => (state = next), true);
    for (const [resource, page, products] of answers) {
      const request = http.expectOne(({ url }) => url.includes(`/${resource}?`));
      expect(request.request.url).toContain(`&pagina=${page}&registros=50&`);
      if (products === 'failure') request.flush(null, { status: 500, statusText: 'Down' });
      else request.flush(products.map((articulo) => ({ articulo })));
    }
    http.verify();
  }

  const shown = () => state?.list.map(({ productCode }) => productCode).join('');

  it('goes on with the general suggestions from their start once the interests are used up', () => {
    signIn();
    fetch([INTERESTS, 1, ['a']]);
    fetch([INTERESTS, 2, ['b']]);
    fetch([INTERESTS, 3, []], [GENERAL, 1, ['c']]);
    fetch([GENERAL, 2, ['d']]);
    expect(shown()).toBe('abcd');

    const restore = suggestions.takeStateSnapshot();
    suggestions.clear();
    restore();
    fetch([GENERAL, 3, []]);
    expect(state?.dataRetrievedForPageIsEmpty).toBe(true);

    suggestions.clear();
    fetch([INTERESTS, 1, []], [GENERAL, 1, ['c']]);
    expect(shown()).toBe('c');
  });

  it('asks again for a page that failed, in either list', () => {
    signIn();
    fetch([INTERESTS, 1, 'failure']);
    expect(state).toMatchObject({ list: [], isTimeout: true });
    fetch([INTERESTS, 1, []], [GENERAL, 1, 'failure']);
    fetch([GENERAL, 1, ['a']]);
    expect(shown()).toBe('a');
  });

  it('shows a customer who signs in nothing that was fetched for the guest', () => {
    suggestions.clearAndPreset();
    http.expectOne(({ url }) => url.includes(`/${GENERAL}?id_usuario=&token=&`)).flush([{ articulo: 'a' }]);
    signIn();
    TestBed.inject(Events).publish(AppConfig.event.AUTH_SESSSION_STARTED, { principal: customer, time: 0 });
    fetch([INTERESTS, 1, ['b']]);
    expect(shown()).toBe('b');
  });
});

it.each([
  [HomeFavsDataSet, 'ConsultaFavoritos', ['registros=50']],
  [HomeSectionDataSet, 'ConsultaArtsXSec', ['id_seccion=7', 'registros=50']],
  [HomeFeaturedOffersDataSet, 'ConsultaPromociones', ['tipo=1', 'registros=50']],
  [HomeRegularOffersDataSet, 'ConsultaPromociones', ['tipo=3', 'registros=50']],
  [
    HomePromosTemplateFeaturedOffersDataSet,
    'ConsultaArtsSecTipo',
    ['id_seccion=7', 'tipo_seccion=1', 'registros=2'],
  ],
  [
    HomePromosTemplateRegularOffersDataSet,
    'ConsultaArtsSecTipo',
    ['id_seccion=7', 'tipo_seccion=3', 'registros=50'],
  ],
] as [Type<DataSet>, string, string[]][])('pages %o', (type, resource, query) => {
  signIn();
  const dataSet = TestBed.inject(type);
  if ('setSectionId' in dataSet) (dataSet as HomeSectionDataSet).setSectionId(7);
  for (const page of [1, 2]) {
    dataSet.fetch(undefined, true);
    const request = http.expectOne(({ url }) => url.includes(`/${resource}?`));
    const asked = new URL(request.request.url, 'http://shop').search.slice(1).split('&');
    expect(asked).toEqual(expect.arrayContaining(['id_usuario=12', 'token=345', `pagina=${page}`, ...query]));
    request.flush([{ articulo: String(page) }]);
  }
  expect(dataSet.getState().list).toHaveLength(2);
});
