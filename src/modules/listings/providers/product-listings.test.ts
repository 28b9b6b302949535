/*
 * Checks the listings built on `ProductListingService`: first the exact request of each source,
 * then the rules of paging they share. `respond` queues the shop's pages as short strings, `fetch`
 * runs one fetch and reduces the outcome to a string, and `queries` and `pages` read back what was
 * sent. So 'ab' stands for two products with the codes a and b on the way in and on the way out.
 * Each test starts from a new app and a signed-in customer, because a listing keeps its page and
 * its products between fetches.
 */
import { InjectionToken } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { beforeEach, describe, expect, it } from 'vitest';
import { AppConfig } from '@/config/config';
import { Product } from '@/modules/catalogue/model/product';
import { settle, setUpApp, signIn } from '@/testing/app';
import { TestShop } from '@/testing/shop';
import { Events } from '@/util/events';
import { ListingFilter, ProductListingService } from './product-listing-service';
import * as listings from './product-listings';

let shop: TestShop;

beforeEach(() => {
  ({ shop } = setUpApp());
  signIn({ userId: 12, token: 345 });
});

const codes = (products: Product[]) => products.map(({ productCode }) => productCode).join('');

/** Has the shop respond with a product for each letter, a blank row for a blank, or with a failure. */
function respond(resource: string, ...pages: (string | 500)[]): void {
  // Each row carries the search id 9 and the count 120, which only a search listing takes over. An
  // empty string gives a page without rows, while ' ' gives one row with a blank code.
  const rows = (page: string) =>
    [...page].map((articulo) => ({ articulo, id_busqueda: 9, cantidadRegistros: 120 }));
  shop.on(resource, ...pages.map((page) => (page === 500 ? new Error('down') : rows(page))));
}

/**
 * Takes the first emission, then the codes of the whole list so far, not just of the new page. A
 * rejected fetch becomes 'failed', so tests can compare it like any other result.
 */
const fetch = (listing: ProductListingService, clearOnFetch?: boolean) =>
  firstValueFrom(listing.fetchData(clearOnFetch)).then(codes, () => 'failed');

/**
 * Turns the sent fields back into a query string in the order they were sent, so a changed order
 * of fields fails a test too.
 */
const queries = (resource: string) =>
  shop.sent(resource).map((fields) => String(new URLSearchParams(fields as Record<string, string>)));

const pages = (resource: string) => shop.sent(resource).map((fields) => Number(fields['pagina']));

/**
 * The query that several resources have in common. Only the page, its size, the category and the
 * type vary.
 */
const plain = (page: number, rows: number, { category = '', type = '' } = {}) =>
  `id_usuario=12&token=345&pagina=${page}&registros=${rows}&categoria=${category}&tipo=${type}&articulo=&id_busqueda=`;

// Each case gives a name, the listing's token, its filter and the first request expected. Most
// pages have 50 rows, but the history starts with 30 and a wish list asks for 300.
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
])('requests the %s', async (_, token, filter, request) => {
  // The part before the question mark names the resource to answer, and the rest is the query to
  // compare.
  const [resource, query] = request.split('?');
  respond(resource, 'ab');
  const listing = TestBed.inject(token);
  listing.setFilterData(filter);
  await fetch(listing);
  expect(queries(resource)).toEqual([query]);
  expect(codes(listing.getData())).toBe('ab');
});

describe('a listing', () => {
  it('grows page by page, and requests a page again that was empty or failed', async () => {
    // Page 1 brings a and b. Page 2 is then asked for three times: it is empty, it fails, and at
    // last it brings c.
    respond('ConsultaArtsXCategoria', 'ab', '', 500, 'c');
    const listing = TestBed.inject(listings.ProductByCategoryService);
    expect(await fetch(listing)).toBe('ab');
    // Held from before the later pages, to show that the listing adds to this same array: it reads
    // 'abc' at the end without being fetched again.
    const list = listing.getData();
    expect(await fetch(listing)).toBe('ab');
    expect(await fetch(listing)).toBe('ab');
    await fetch(listing);
    expect(pages('ConsultaArtsXCategoria')).toEqual([1, 2, 2, 2]);
    expect(codes(list)).toBe('abc');
    expect(listing.getListStatus()).toBe('3 items');
  });

  it('requests a page once, and takes it once', async () => {
    respond('ConsultaArtsXCategoria', 'ab', 'c');
    const listing = TestBed.inject(listings.ProductByCategoryService);
    // The second call joins the request that is still running. Were it to send its own, page 2
    // would be asked for here and the codes would differ.
    expect(await Promise.all([fetch(listing), fetch(listing)])).toEqual(['ab', 'ab']);
    await fetch(listing);
    expect(pages('ConsultaArtsXCategoria')).toEqual([1, 2]);
  });

  it('drops a page that comes after the customer has gone', async () => {
    respond('HistoricoBusqueda', 'a', 'b', '');
    const listing = TestBed.inject(listings.ProductHistoryListingService);
    await fetch(listing);
    // Not awaited, so the request is still running when the session is reset.
    void fetch(listing);
    TestBed.inject(Events).publish(AppConfig.event.SESSSION_RESET, 1);
    await settle();
    // The answer with b may still arrive, but the reset has dropped its request, so it does not
    // get into the cleared list.
    expect(listing.isEmpty()).toBe(true);
    await fetch(listing);
    // The third request starts at page 1 again, now with 50 rows: the 30 of the history apply only
    // until the first clearing.
    expect(queries('HistoricoBusqueda')[2]).toContain('pagina=1&registros=50');
  });

  it('ends at a row that names no product', async () => {
    respond('ConsultaArtsXCFS', 'a', ' ', 'b');
    const listing = TestBed.inject(listings.ProductFamilyListingService);
    await fetch(listing);
    // The blank row is filtered out, which leaves an empty page. The list stays 'a' and the page
    // number does not move, so the next fetch asks for page 2 again.
    expect(await fetch(listing)).toBe('a');
    await fetch(listing);
    expect(pages('ConsultaArtsXCFS')).toEqual([1, 2, 2]);
  });

  it('that reloads keeps its products until new ones come', async () => {
    respond('ConsultaPromociones', 'ab', '', 'c', 'd');
    const listing = TestBed.inject(listings.PromosRegularService);
    await fetch(listing);
    listing.resetPage();
    // The reset only marks the list for replacement. An empty page leaves that mark in place, so
    // the old products remain.
    expect(await fetch(listing)).toBe('ab');
    // The first page with products takes the place of the list, which uses up the mark. The next
    // page, d, is added as usual.
    expect(await fetch(listing)).toBe('c');
    expect(await fetch(listing)).toBe('cd');
  });

  it('of a search pages under the id that the shop gave it', async () => {
    respond('BusquedaArts', 'ab', 'c');
    const listing = TestBed.inject(listings.ProductSearchListingService);
    listing.setFilterData({ criterion: 'té' });
    // No count is known before the first response, so the text leaves the number out.
    expect(listing.getListStatus()).toBe("Resultados con 'té'");
    await fetch(listing);
    expect(listing.getListStatus()).toBe("120 resultados con 'té'");
    // Goes back to page 1 but keeps the products and the search id, so the next request carries
    // both the new order and the id 9.
    listing.setSortBy('PRECIO');
    // `true` lets the page replace the list. Without it, c would be added to the products in the
    // old order.
    expect(await fetch(listing, true)).toBe('c');
    expect(queries('BusquedaArts')[1]).toContain('pagina=1&registros=50&ordenar=PRECIO&id_busqueda=9');
  });

  it('of wish lists reads any of them beside its own, and fails when the shop does', async () => {
    respond('ConsultaArtsXListaDeseos', 'ab', 'a', 500);
    const listing = TestBed.inject(listings.ProductWishlistListingService);
    // Reads wish list 3 outside the listing's own state: its page and its products stay untouched,
    // as the empty listing below shows.
    const other = await firstValueFrom(listing.fetchWishListProducts(3, 1));
    expect(queries('ConsultaArtsXListaDeseos')[0]).toContain('id_listadeseos=3&pagina=1&registros=300');
    expect(other).toMatchObject({ wishListId: 3, index: 1, products: [{ isInWishList: 'S' }, {}] });
    expect(listing.isEmpty()).toBe(true);
    expect(await fetch(listing)).toBe('a');
    expect(await fetch(listing)).toBe('failed');
    // This listing is emptied before each request, so after a failure the earlier product is gone,
    // unlike in the listings that grow page by page.
    expect(listing.isEmpty()).toBe(true);
  });
});
