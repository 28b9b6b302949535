import { TestBed } from '@angular/core/testing';
import { firstValueFrom, from, ObservableInput } from 'rxjs';
import { beforeEach, expect, it } from 'vitest';
import { setUpApp, signIn } from '@/testing/app';
import { TestShop } from '@/testing/shop';
import { StringUtils } from '@/util/string-utils';
import { HomeSectionService } from './home-section-service';
import { ProductCategoryService } from './product-category-service';
import { SectionService } from './section-service';

/** The request must not send this `userId` and `token`, but those of the session. */
const interest = { code: '4', userId: 99, token: 99 };

let categories: ProductCategoryService;
let sections: SectionService;
let home: HomeSectionService;
let shop: TestShop;

beforeEach(() => {
  ({ shop } = setUpApp());
  categories = TestBed.inject(ProductCategoryService);
  sections = TestBed.inject(SectionService);
  home = TestBed.inject(HomeSectionService);
});

/** The result of a call that sends exactly this request; a request with a token is a customer's. */
async function answer(send: () => ObservableInput<unknown>, request: string, body: object | null) {
  const [resource = '', query = ''] = request.split('?');
  if (query.includes('token=345')) signIn({ userId: 12, token: 345 });
  shop.on(resource, body);
  const result = await firstValueFrom(from(send()));
  expect(shop.sent(resource).map(StringUtils.objectToQueryString)).toEqual([query]);
  return result;
}

it.each<[string, () => ObservableInput<unknown>, object, object]>([
  [
    'Categorias?token=',
    () => categories.getCategories(),
    [{ id_categoria: '4', descripcion: 'Hogar', imagen: 'h.png' }],
    [{ code: '4', key: '4', description: 'Hogar', image: 'h.png' }],
  ],
  [
    'CategoriasPreferidas?id_usuario=12&token=345&id_categoria=',
    () => categories.getUserCategories(),
    [{ id_categoria: '4', descripcion: 'Hogar' }],
    [{ code: '4', key: '4', description: 'Hogar' }],
  ],
  [
    'Familias?token=345&id_categoria=Ni%C3%B1os%201',
    () => categories.getFamilies('Niños 1'),
    [
      { id_familia: '7', descripcion: 'Ropa', nombre: '', orden_pasillo: 0, pasillo_visible: 'S' },
      { id_familia: '8', descripcion: 'Oculta', pasillo_visible: 's' },
      { id_familia: '9', descripcion: 'J', nombre: 'Juguetes', orden_pasillo: '3', pasillo_visible: 'S' },
      { id_familia: '' },
    ],
    [
      expect.objectContaining({ reference: 'Niños 1', code: '7', familyCode: '7', name: 'Ropa', order: 1 }),
      expect.objectContaining({ reference: 'Niños 1', code: '9', name: 'Juguetes', order: 3 }),
    ],
  ],
  [
    'SubFamilias?token=345&id_categoria=4&id_familia=7',
    () => categories.getSubFamilies('4', '7'),
    [{ id_subfamilia: '1', descripcion: 'Zapatos' }],
    [{ subFamilyCode: '1', description: 'Zapatos' }],
  ],
  [
    'ConsultaTipoSeccion?token=345&id_seccion=5&id_usuario=12',
    () => sections.getSectionTypes(5),
    [{ tipo_seccion: 9, descripcion: 'Otro' }],
    [{ sectionType: 9, description: 'Otro' }],
  ],
  [
    'ConsultaArtsSecTipo?token=345&id_seccion=5&id_usuario=12&tipo_seccion=1&pagina=1&registros=2',
    () => sections.getProductsBySectionTypeResume(5, '1', 1, 2),
    [{ articulo: ' ' }],
    [],
  ],
  [
    'ConsultaPasillosSeccion?id_usuario=&token=&id_seccion=5',
    () => sections.getGroups('5'),
    [{ id_pasillo: 0, descripcion: 'Todo', imagen: 'p.png', images: [1] }],
    [{ hallwayId: 0, description: 'Todo', image: 'p.png', images: [] }],
  ],
  [
    'ConsultaImagXPasilloSeccion?id_usuario=12&token=345&id_seccion=5&id_pasillo=2',
    () => sections.getImagesByGroup(5, 2),
    [{ id_imagen: 1, url: 'u' }],
    [{ imageId: 1, url: 'u' }],
  ],
  [
    'ConsultaSeccionPasillo?id_usuario=12&token=345&id_seccion=5&seccion=5&id_pasillo=2',
    () => sections.getSectionsByHallway(5, 2),
    [{ id_seccion: 5, id_pasillo: 2, id_pestana: '03', descripcion: 'Café', imagen: null }],
    [{ sectionId: 5, hallwayId: 2, tabId: '03', description: 'Café', image: null }],
  ],
  [
    'ConsultaArtsXPasSeccion?id_usuario=12&token=345&id_seccion=5&id_pasillo=2&id_pestana=3%2C4%2C&pagina=1&registros=50',
    () => sections.getProductsByHallwaySection(5, 2, '3,4,', 1, 50),
    [
      {
        articulo: '77',
        precio: 1234.5,
        preciosd: 2000,
        detalle: 'x',
        id_pasillo: 2,
        id_pestana: 3,
        grupo: 'S',
      },
    ],
    [
      expect.objectContaining({
        ...{
          productCode: '77',
          price: 1234.5,
          realPrice: 2000,
          details: '',
          isPromo: 'N',
          groupedItems: 'S',
        },
        ...{ tabGroup: '2', tabSection: '3', tabSectionName: '3' },
      }),
    ],
  ],
  [
    'ConsultaSecciones?token=',
    () => home.getSections(),
    [{ id_seccion: 5, seccion: 'Ofertas', orden_mostrar: 2, visible: 'N', tipo: 'OTROS' }, { id_seccion: 4 }],
    [
      expect.objectContaining({
        sectionId: 5,
        sectionName: 'Ofertas',
        order: 2,
        visible: 'N',
        templateType: null,
      }),
      expect.objectContaining({ sectionId: 4 }),
    ],
  ],
  [
    'ConsultaArtsXSec?id_usuario=&token=&id_seccion=5&pagina=1&registros=50',
    () => home.getSectionsProducts({ sectionId: 5, page: 1, records: 50 }),
    [{ articulo: ' ' }],
    [expect.objectContaining({ productCode: null })],
  ],
])('sends "%s" and reads the rows of the response', async (request, send, rows, records) => {
  expect(await answer(send, request, rows)).toEqual(records);
});

it('takes a response without a body for an empty list, and for a change that was made', async () => {
  expect(await answer(() => categories.getFamilies('4'), 'Familias?token=&id_categoria=4', null)).toEqual([]);
  expect(await answer(() => home.getSections(), 'ConsultaSecciones?token=', null)).toEqual([]);
  const added = 'AgregarCategoria?id_usuario=&token=&id_categoria=4';
  expect(await answer(() => categories.addUserCategory(interest), added, null)).toBeUndefined();
});
