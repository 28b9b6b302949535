import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Observable } from 'rxjs';
import { beforeEach, describe, expect, it } from 'vitest';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { CarruselImageMapper } from '@/modules/catalogue/model/carrusel-image';
import { ProductMapper } from '@/modules/catalogue/model/product';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { ProductService } from './product-service';

const session = { userId: 12, token: 345 };
const guest = { userId: 0, token: 0 };
const found = { ...ProductMapper.convertResponseToModel({ articulo: '77', id_busqueda: 9 }), ...session };
const banner = CarruselImageMapper.convertResponseToModel({ lista_articulos: 'L1', marca: 'Sol & Mar' });
const blankRow = [{ articulo: ' ', descripcion: null }];

let service: ProductService;
let http: HttpTestingController;

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideTranslateService()],
  });
  service = TestBed.inject(ProductService);
  http = TestBed.inject(HttpTestingController);
});

/** What the stream delivers, or "failed", once the shop has answered. */
function answer<T>(stream: Observable<T>, body: object | null): T | 'failed' | undefined {
  let outcome: T | 'failed' | undefined;
  stream.subscribe({ next: (value) => (outcome = value), error: () => (outcome = 'failed') });
  http.expectOne(() => true).flush(body);
  return outcome;
}

it.each<[string, () => Observable<unknown>, string]>([
  [
    'getProduct',
    () => service.getProduct({ ...session, article: '77' }),
    'ConsultaArticuloswebv2?id_usuario=12&token=345&pagina=&registros=&categoria=&tipo=&articulo=77&id_busqueda=',
  ],
  [
    'addSavedProducts',
    () => service.addSavedProducts({ ...found, article: found.productCode }),
    'AgregaGuardados?id_usuario=12&token=345&pagina=&registros=&categoria=&tipo=&articulo=77&id_busqueda=9',
  ],
  ['getProductMedia', () => service.getProductMedia(found), 'ConsultaIVG?token=345&articulo=77'],
  ['getProductGroups', () => service.getProductGroups(found), 'CriteriosAgrupa?articulo=77'],
  ['getDetBanner', () => service.getDetBanner(), 'DetArtBanner'],
  ['getAttributes', () => service.getAttributes(session), 'ConsultaAtributos?token=345'],
  [
    'getProductRecommendations',
    () => service.getProductRecommendations({ token: 345, article: '77' }),
    'ConsultaRecomendacion?token=345&id_usuario=&articulo=77&fecha=&estrellas=&detalle=',
  ],
  ['getGlobalCarrusel', () => service.getGlobalCarrusel(), 'CARRUSELPRINCIPAL?token=&id_usuario='],
  [
    'getBannerProductBrandList',
    () => service.getBannerProductBrandList({ ...session, pageId: 1, pageRows: 50 }, banner),
    'ConsultaMarcaArtsBanner?token=345&id_usuario=12&pagina=1&registros=50' +
      '&id_lista=L1&marca=Sol%20%26%20Mar&id_proveedor=',
  ],
  [
    'getPromoProductsResume',
    () => service.getPromoProductsResume(guest, '1', 2),
    'ConsultaPromocionesIni?id_usuario=&token=&pagina=1&registros=2&categoria=&tipo=1&articulo=&id_busqueda=',
  ],
  [
    'search',
    () => service.search({ ...session, criterion: 'sofá cama', pageId: 1, pageRows: 50 }),
    'BusquedaArts?id_usuario=12&token=345&criterio=sof%C3%A1%20cama&id_atributo=&valor=&pagina=1&registros=50' +
      '&ordenar=&id_busqueda=&precio_ini=&precio_fin=',
  ],
  [
    'searchFiltered',
    () => service.searchFiltered({ criterion: 'cama', filterAttr: '3$Azul$', searchPaginationId: 9 }),
    'ConsultaArtsXAtribBusqueda?id_usuario=&token=&id_busqueda=9&id_atributo=3%24Azul%24&pagina=' +
      '&resultado=cama&ordenar=',
  ],
])('%s asks for exactly what the shop expects', (_, ask, address) => {
  ask().subscribe({ error: () => undefined });
  http.expectOne(`${RESTConfig.ENDPOINT}/${address}`).flush([]);
});

describe('the one blank row', () => {
  it('is no product of most lists', () => {
    expect(answer(service.getRecentViewedProducts(session), blankRow)).toEqual([]);
    expect(answer(service.searchNew({}, 7), blankRow)).toEqual([]);
    expect(answer(service.getRecentViewedProducts(session), [{ articulo: 5 }])).toHaveLength(1);
  });

  it('stays in the lists whose callers look for it', () => {
    expect(answer(service.getSimilarProducts({ article: '77' }), blankRow)).toHaveLength(1);
  });
});

it.each([[null], [[]], [blankRow]])('does not take %o for a product', (body) => {
  expect(answer(service.getProduct({ article: '77' }), body)).toBe('failed');
});

it.each([
  [null, null],
  [[], null],
  [[{ articulo: null, estado: '', mensaje: ' ' }], null],
  [[{ estado: 'OK' }], expect.objectContaining({ state: 'OK' })],
])('reads the answer %o to saving a product', (body, reply) => {
  expect(answer(service.addSavedProducts(found), body)).toEqual(reply);
});

it('marks every product of a search with its tag', () => {
  const products = answer(service.searchNew({}, 7), [{ articulo: '1' }, { articulo: '2' }]);
  expect(products).toMatchObject([{ lastSearch: 7 }, { lastSearch: 7 }]);
});

describe('carousels', () => {
  const rows = [{ imagen: 'a.png' }, { imagen: '  ' }, { imagen: 'b.png' }];

  it('drops what has no picture, and repeats the rest for sliders that go round', () => {
    expect(answer(service.getMainImageCarrusel(session), rows)).toMatchObject([
      { image: 'a.png' },
      { image: 'b.png' },
    ]);
    const images = answer(service.getFeaturedImageCarrusel(session), rows) as { image: string }[];
    expect(images.map(({ image }) => image[0]).join('')).toBe('abababab');
  });

  it('forgets the global one when it cannot be loaded', () => {
    const attributes = TestBed.inject(SessionManagerService);
    attributes.set(AppConfig.session.GLOBAL_CARRUSEL, [banner]);
    service.getGlobalCarrusel(session).subscribe({ error: () => undefined });
    http.expectOne(() => true).flush(null, { status: 500, statusText: 'down' });
    expect(attributes.get(AppConfig.session.GLOBAL_CARRUSEL)).toBeNull();
  });
});

describe('pages of an aisle', () => {
  const page = { ...session, categoryCode: '4', page: 1, records: 50 };

  it('are asked for once, by each session', () => {
    const products = answer(service.searchByFamilyVorn(page), [{ articulo: '1' }]);
    let again: unknown;
    service.searchByFamilyVorn(page).subscribe((cached) => (again = cached));
    http.expectNone(() => true);
    expect(again).toBe(products);
    expect(answer(service.searchByFamilyVorn({ ...page, token: 9 }), [])).toEqual([]);
  });

  it('are asked for again while they are empty', () => {
    expect(answer(service.searchByFamilyVorn(page), blankRow)).toEqual([]);
    expect(answer(service.searchByFamilyVorn(page), [{ articulo: '1' }])).toHaveLength(1);
  });
});
