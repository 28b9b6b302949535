import { TestBed } from '@angular/core/testing';
import { firstValueFrom, from, ObservableInput } from 'rxjs';
import { beforeEach, describe, expect, it } from 'vitest';
import { AppConfig } from '@/config/config';
import { CarruselImageMapper } from '@/modules/catalogue/model/carrusel-image';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { withQuery } from '@/platform/http/rest-client';
import { setUpApp, signIn } from '@/testing/app';
import { TestShop } from '@/testing/shop';
import { StringUtils } from '@/util/string-utils';
import { ProductService } from './product-service';

const found = { article: '77', searchPaginationId: 'B9' };
const banner = CarruselImageMapper.convertResponseToModel({ lista_articulos: 'L1', marca: 'Sol & Mar' });
const blankRow = [{ articulo: ' ', descripcion: null }];

let service: ProductService;
let shop: TestShop;

beforeEach(() => {
  ({ shop } = setUpApp());
  signIn({ userId: 12, token: 345 });
  service = TestBed.inject(ProductService);
});

/** The result of a read or a write, or "failed". */
const outcome = <T>(request: ObservableInput<T>) => firstValueFrom(from(request)).catch(() => 'failed');

it.each<[string, () => ObservableInput<unknown>, string]>([
  [
    'getProduct',
    () => service.getProduct('77'),
    'ConsultaArticuloswebv2?id_usuario=12&token=345&pagina=&registros=&categoria=&tipo=&articulo=77&id_busqueda=',
  ],
  [
    'addSavedProducts',
    () => service.addSavedProducts(found),
    'AgregaGuardados?id_usuario=12&token=345&pagina=&registros=&categoria=&tipo=&articulo=77&id_busqueda=B9',
  ],
  ['getProductMedia', () => service.getProductMedia('77'), 'ConsultaIVG?token=345&articulo=77'],
  ['getProductGroups', () => service.getProductGroups('77'), 'CriteriosAgrupa?articulo=77'],
  ['getDetBanner', () => service.getDetBanner(), 'DetArtBanner'],
  ['getAttributes', () => service.getAttributes(), 'ConsultaAtributos?token=345'],
  [
    'getProductRecommendations',
    () => service.getProductRecommendations({ userId: null, article: '77' }),
    'ConsultaRecomendacion?token=345&id_usuario=&articulo=77&fecha=&estrellas=&detalle=',
  ],
  [
    'getGlobalCarrusel',
    () => service.getGlobalCarrusel({ anonymous: true }),
    'CARRUSELPRINCIPAL?token=&id_usuario=',
  ],
  [
    'getBannerProductBrandList',
    () => service.getBannerProductBrandList({ pageId: 1, pageRows: 50 }, banner),
    'ConsultaMarcaArtsBanner?token=345&id_usuario=12&pagina=1&registros=50' +
      '&id_lista=L1&marca=Sol%20%26%20Mar&id_proveedor=',
  ],
  [
    'getPromoProductsResume',
    () => {
      signIn({ userId: 0, token: 0 });
      return service.getPromoProductsResume('1', 2);
    },
    'ConsultaPromocionesIni?id_usuario=&token=&pagina=1&registros=2&categoria=&tipo=1&articulo=&id_busqueda=',
  ],
  [
    'search',
    () => service.search({ criterion: 'sofá cama', pageId: 1, pageRows: 50 }),
    'BusquedaArts?id_usuario=12&token=345&criterio=sof%C3%A1%20cama&id_atributo=&valor=&pagina=1&registros=50' +
      '&ordenar=&id_busqueda=&precio_ini=&precio_fin=',
  ],
  [
    'searchFiltered',
    () => service.searchFiltered({ criterion: 'cama', filterAttr: '3$Azul$', searchPaginationId: 'B9' }),
    'ConsultaArtsXAtribBusqueda?id_usuario=12&token=345&id_busqueda=B9&id_atributo=3%24Azul%24&pagina=' +
      '&resultado=cama&ordenar=',
  ],
  [
    'searchByFamily',
    () => service.searchByFamily({ categoryCode: '4', familyCode: '7', page: 1, records: 50 }),
    'ConsultaArtsXCF?id_usuario=12&token=345&categoria=4&familia=7&subfamilia=&pagina=1&registros=50',
  ],
  [
    'registerProductWithoutAvailable',
    () =>
      service.registerProductWithoutAvailable({ article: '77', requestedQuantity: 3, availableQuantity: 0 }),
    'AgregaNoDisponibles?id_usuario=12&token=345&articulo=77&cantidad_solicitada=3&cantidad_disponibles=0',
  ],
])('%s sends exactly what the shop expects', async (_, send, address) => {
  await outcome(send());
  const sent = shop.requests.map(({ resource, fields }) =>
    withQuery(resource, StringUtils.objectToQueryString(fields)),
  );
  expect(sent).toEqual([address]);
});

describe('the one blank row', () => {
  it('is no product of most lists', async () => {
    shop.on('HistoricoBusqueda', blankRow, [{ articulo: 5 }]).on('LupaArtsV2', blankRow);
    expect(await outcome(service.getRecentViewedProducts({}))).toEqual([]);
    expect(await outcome(service.searchNew({}))).toEqual([]);
    expect(await outcome(service.getRecentViewedProducts({}))).toMatchObject([{ productCode: '5' }]);
  });

  it('stays in the lists whose callers look for it', async () => {
    shop.on('ConsultaSimilares', blankRow);
    expect(await outcome(service.getSimilarProducts({ article: '77' }))).toHaveLength(1);
  });

  it('belongs to no list that ends in it', async () => {
    shop.on('ConsultaSimilares', [{ articulo: 'A1' }, { articulo: 0, descripcion: '', precio: null }]);
    expect(await outcome(service.getSimilarProducts({ article: '77' }))).toMatchObject([
      { productCode: 'A1' },
    ]);
  });
});

it.each([
  [[], 'is gone'],
  [blankRow, 'is gone'],
  [null, 'cannot be read'],
  ['<p>Wi-Fi</p>', 'cannot be read'],
  [{ Message: 'Error' }, 'cannot be read'],
  [[{ estado: 1, mensaje: 'Error' }], 'cannot be read'],
  [[{ articulo: '77', precio: 'consultar' }], 'cannot be read'],
  [[{ articulo: '77', precio: 1130, precio_siv: '1.000,00' }], 'cannot be read'],
  [[{ articulo: '77', precio: 1130, precio_siv: 1000, impuesto: {} }], 'cannot be read'],
])('the response %j means that the product %s', async (body, meaning) => {
  shop.on('ConsultaArticuloswebv2', [{ articulo: '77', precio: '1130' }], body);
  expect(await outcome(service.getProduct('77'))).toMatchObject({ price: 1130 });
  expect(await outcome(service.getProduct('77'))).toBe('failed');
  expect(await outcome(service.findProduct('77'))).toBe(meaning === 'is gone' ? null : 'failed');
});

it('asks once more before a product counts as gone', async () => {
  shop.on('ConsultaArticuloswebv2', [], [{ articulo: '77' }]);
  expect(await outcome(service.findProduct('77'))).toMatchObject({ productCode: '77' });
});

it.each([
  [null, 'failed'],
  [[], 'failed'],
  [[{ articulo: null, estado: '', mensaje: ' ' }], 'failed'],
  [[{ estado: 'OK' }], expect.objectContaining({ state: 'OK' })],
])('reads the response %o to saving a product', async (body, result) => {
  shop.on('AgregaGuardados', body);
  expect(await outcome(service.addSavedProducts(found))).toEqual(result);
});

describe('carousels', () => {
  const rows = [{ imagen: 'a.png' }, { imagen: '  ' }, { imagen: 'b.png' }];

  it('drops what has no picture', async () => {
    shop.on('CarruselPrincipalDeTodoUnPoco', rows).on('CarruselDestacadosDeTodoUnPoco', rows);
    expect(await outcome(service.getMainImageCarrusel())).toMatchObject([
      { image: 'a.png' },
      { image: 'b.png' },
    ]);
    const images = await firstValueFrom(service.getFeaturedImageCarrusel());
    expect(images.map(({ image }) => image?.[0]).join('')).toBe('ab');
  });

  it('forgets the global one when it cannot be loaded', async () => {
    const attributes = TestBed.inject(SessionManagerService);
    attributes.set(AppConfig.session.GLOBAL_CARRUSEL, [banner]);
    shop.on('CARRUSELPRINCIPAL', new Error('down'));
    await outcome(service.getGlobalCarrusel());
    expect(attributes.get(AppConfig.session.GLOBAL_CARRUSEL)).toBeNull();
  });
});

describe('pages of an aisle', () => {
  const load = () => outcome(service.searchByFamilyVorn({ categoryCode: '4', page: 1, records: 50 }));

  it('are requested once in each session', async () => {
    shop.on('ConsultaArtsXCFPag', [{ articulo: '1' }], []);
    const products = await load();
    expect(await load()).toBe(products);
    expect(shop.requests).toHaveLength(1);
    signIn({ userId: 12, token: 9 });
    expect(await load()).toEqual([]);
  });

  it('are requested again while they are empty', async () => {
    shop.on('ConsultaArtsXCFPag', blankRow, [{ articulo: '1' }]);
    expect(await load()).toEqual([]);
    expect(await load()).toHaveLength(1);
  });
});
