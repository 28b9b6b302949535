/*
 * Checks which requests the data sets for recently viewed and similar products send, and how their
 * pages add up. The HTTP layer is Angular's testing backend, so a request stays open until the
 * test answers it, and the local `fetch` does both in one step. The exact query strings matter: a
 * field without a value is still sent, with nothing after its equals sign.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { beforeEach, expect, it } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { DataSet, DataSetState } from '@/modules/datasets/data-set';
import { ProductMapper } from '@/modules/catalogue/model/product';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { ProductHistoryDataSet, ProductSimilarDataSet } from './product-data-sets';

let http: HttpTestingController;

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideTranslateService()],
  });
  http = TestBed.inject(HttpTestingController);
  // These two values return in the expected queries as `id_usuario` and `token`.
  TestBed.inject(SessionManagerService).getSession().setPrincipal({ userId: 12, token: 345 });
});

/** Fetches the next page, which the shop answers when it is asked at all. */
function fetch(dataSet: DataSet, request?: string): DataSetState | undefined {
  // `flush` answers synchronously, so the callback has set the state by the time it is returned.
  let state: DataSetState | undefined;
  dataSet.fetch((next) => (state = next), true);
  // With `request`, exactly one matching request must be open, and it gets two rows. Without it,
  // no request at all may be open.
  if (request)
    http.expectOne(`${RESTConfig.ENDPOINT}/${request}`).flush([{ articulo: '1' }, { articulo: '2' }]);
  else http.expectNone(() => true);
  return state;
}

it('asks for the recently viewed products of the customer, page by page', () => {
  const history = TestBed.inject(ProductHistoryDataSet);
  const request = (page: number) =>
    `HistoricoBusqueda?id_usuario=12&token=345&pagina=${page}&registros=50&categoria=&tipo=&articulo=&id_busqueda=`;
  fetch(history, request(1));
  // Two rows from each of two pages: the second page is added to the first.
  expect(fetch(history, request(2))?.list).toHaveLength(4);
});

it('asks once for the products similar to a given one', () => {
  const similar = TestBed.inject(ProductSimilarDataSet);
  const request = (article: string) =>
    `ConsultaSimilares?id_usuario=&token=345&articulo=${article}&pagina=&registros=50`;
  similar.setProduct(ProductMapper.convertResponseToModel({ articulo: '77' }));
  fetch(similar, request('77'));
  // The second page of similar products is empty without a request, and the two rows of the first
  // page stay.
  expect(fetch(similar)).toMatchObject({ dataRetrievedForPageIsEmpty: true, list: [{}, {}] });

  // Clearing goes back to the first page. Without it, the next fetch would ask for a later page,
  // which is never requested, and 78 would not be looked up.
  similar.clear();
  similar.setProduct(ProductMapper.convertResponseToModel({ articulo: '78' }));
  fetch(similar, request('78'));
});
