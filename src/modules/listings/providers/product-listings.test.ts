import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { InjectionToken } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { beforeEach, describe, expect, it } from 'vitest';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { Product } from '@/modules/catalogue/model/product';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Events } from '@/util/events';
import { ListingFilter, ProductListingService } from './product-listing-service';
import * as listings from './product-listings';

let http: HttpTestingController;

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideTranslateService()],
  });
  http = TestBed.inject(HttpTestingController);
  TestBed.inject(SessionManagerService).getSession().setPrincipal({ userId: 12, token: 345 });
});

const codes = (products: Product[]) => products.map(({ productCode }) => productCode).join('');

/** Fetches a page; the shop answers with a product for each letter, a blank row for a blank, or with a failure. */
function fetch(listing: ProductListingService, page: string | 500, clearOnFetch?: boolean): string {
  let delivered = 'failed';
  listing
    .fetchData(clearOnFetch)
    .subscribe({ next: (list) => (delivered = codes(list)), error: () => undefined });
  respond(page);
  return delivered;
}

function respond(page: string | 500): string {
  const request = http.expectOne(() => true);
  if (page === 500) request.flush(null, { status: 500, statusText: 'down' });
  else request.flush([...page].map((articulo) => ({ articulo, id_busqueda: 9, cantidadRegistros: 120 })));
  return request.request.url;
}

const plain = (page: number, rows: number, { category = '', type = '' } = {}) =>
  `id_usuario=12&token=345&pagina=${page}&registros=${rows}&categoria=${category}&tipo=${type}&articulo=&id_busqueda=`;

it.each<[string, InjectionToken<ProductListingService>, ListingFilter, string]>([
  ['suggestions', listings.ProductSuggestedListingService, {}, `ConsultaDeTodoUnPoco?${plain(1, 50)}`],
  ['favourites', listings.ProductFavoriteListingService, {}, `ConsultaFavoritos?${plain(1, 50)}`],
  ['history', listings.ProductHistoryListingService, {}, `HistoricoBusqueda?${plain(1, 30)}`],
  [
    'offers of the day',
    listings.PromosDailyService,
    {},
    `ConsultaPromociones?${plain(1, 50, { type: '2' })}`,
  ],
  ['offers', listings.PromosRegularService, {}, `ConsultaPromociones?${plain(1, 50, { type: '3' })}`],
  [
    'ending offers',
    listings.PromosFinalizingListingService,
    {},
    `ConsultaPromociones?${plain(1, 50, { type: '3' })}`,
  ],
  [
    'category',
    listings.ProductByCategoryService,
    { categoryCode: '4' },
    `ConsultaArtsXCategoria?${plain(1, 50, { category: '4' })}`,
  ],
  [
    'family',
    listings.ProductFamilyListingService,
    { categoryCode: '4', familyCode: '7', subfamilyCode: '1' },
    'ConsultaArtsXCFS?id_usuario=12&token=345&categoria=4&familia=7&subfamilia=1&pagina=1&registros=50',
  ],
  [
    'section',
    listings.ProductSectionListingService,
    { sectionId: 5 },
    'ConsultaArtsXSec?id_usuario=12&token=345&id_seccion=5&pagina=1&registros=50',
  ],
  [
    'season',
    listings.ProductSeasonsListingService,
    { seasonId: 6 },
    'ConsultaArtsXTemporada?id_usuario=12&token=345&temporada=6&pagina=1&registros=50',
  ],
  [
    'similar products',
    listings.ProductSimilarListingService,
    { article: '77' },
    'ConsultaSimilares?id_usuario=&token=345&articulo=77&pagina=1&registros=50',
  ],
  [
    'search',
    listings.ProductSearchListingService,
    { criterion: 'té' },
    'BusquedaArts?id_usuario=12&token=345&criterio=t%C3%A9&id_atributo=&valor=&pagina=1&registros=50&ordenar=' +
      '&id_busqueda=&precio_ini=&precio_fin=',
  ],
  [
    'wish list',
    listings.ProductWishlistListingService,
    { wishListId: 8 },
    'ConsultaArtsXListaDeseos?id_usuario=12&token=345&nombre=&descripcion=&id_listadeseos=8&pagina=1&registros=300',
  ],
])('asks for the %s', (_, token, filter, request) => {
  const listing = TestBed.inject(token);
  listing.setFilterData(filter);
  listing.fetchData().subscribe();
  expect(respond('ab')).toBe(`${RESTConfig.ENDPOINT}/${request}`);
  expect(codes(listing.getData())).toBe('ab');
});

describe('a listing', () => {
  it('grows page by page, and asks again for a page that was empty or failed', () => {
    const listing = TestBed.inject(listings.ProductByCategoryService);
    expect(fetch(listing, 'ab')).toBe('ab');
    const list = listing.getData();
    expect(fetch(listing, '')).toBe('ab');
    expect(fetch(listing, 500)).toBe('ab');
    listing.fetchData().subscribe();
    expect(respond('c')).toContain('pagina=2&');
    expect(codes(list)).toBe('abc');
    expect(listing.getListStatus()).toBe('3 items');
  });

  it('asks once for a page that is awaited, and takes it once', () => {
    const listing = TestBed.inject(listings.ProductByCategoryService);
    listing.fetchData().subscribe();
    expect(fetch(listing, 'ab')).toBe('ab');
    listing.fetchData().subscribe();
    expect(respond('c')).toContain('pagina=2&');
  });

  it('drops a page that comes after the customer has gone', () => {
    const listing = TestBed.inject(listings.ProductHistoryListingService);
    fetch(listing, 'a');
    listing.fetchData().subscribe();
    TestBed.inject(Events).publish(AppConfig.event.SESSSION_RESET, 1);
    respond('b');
    expect(listing.isEmpty()).toBe(true);
    listing.fetchData().subscribe();
    expect(respond('')).toContain('pagina=1&registros=50');
  });

  it('ends at a row that names no product', () => {
    const listing = TestBed.inject(listings.ProductFamilyListingService);
    fetch(listing, 'a');
    expect(fetch(listing, ' ')).toBe('a');
    listing.fetchData().subscribe();
    expect(respond('b')).toContain('pagina=2&');
  });

  it('that reloads keeps its products until new ones come', () => {
    const listing = TestBed.inject(listings.PromosRegularService);
    fetch(listing, 'ab');
    listing.resetPage();
    expect(fetch(listing, '')).toBe('ab');
    expect(fetch(listing, 'c')).toBe('c');
    expect(fetch(listing, 'd')).toBe('cd');
  });

  it('of a search pages under the number that the shop gave it', () => {
    const listing = TestBed.inject(listings.ProductSearchListingService);
    listing.setFilterData({ criterion: 'té' });
    expect(listing.getListStatus()).toBe("Resultados con 'té'");
    fetch(listing, 'ab');
    expect(listing.getListStatus()).toBe("120 resultados con 'té'");
    listing.setSortBy('PRECIO');
    listing.fetchData(true).subscribe();
    expect(respond('c')).toContain('pagina=1&registros=50&ordenar=PRECIO&id_busqueda=9');
    expect(codes(listing.getData())).toBe('c');
  });

  it('of wish lists reads any of them beside its own, and fails when the shop does', () => {
    const listing = TestBed.inject(listings.ProductWishlistListingService);
    let other: { products: Product[] } | undefined;
    listing.fetchWishListProducts(3, 1).subscribe((result) => (other = result));
    expect(respond('ab')).toContain('id_listadeseos=3&pagina=1&registros=300');
    expect(other).toMatchObject({ wishListId: 3, index: 1, products: [{ isInWishList: 'S' }, {}] });
    expect(listing.isEmpty()).toBe(true);
    expect(fetch(listing, 'a')).toBe('a');
    expect(fetch(listing, 500)).toBe('failed');
    expect(listing.isEmpty()).toBe(true);
  });
});
