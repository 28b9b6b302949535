import { expect, it } from 'vitest';
import { canBeShown } from '@/modules/datasets/data-set';
import { CarruselImageMapper } from './carrusel-image';
import { HomeSectionMapper } from './home-section';
import { ProductMapper, ProductPageMapper } from './product';
import { ProductAttributeDetailMapper } from './product-attribute';
import { ProductGroupMapper } from './product-group';
import { RecommendationMapper } from './product-recommendation';
import { HomeProductsByHallwayAndSectionMapper } from './section';

it.each<[string, { convertResponseToModel: (row: unknown) => object }, object, object]>([
  [
    "a number as a section's name",
    HomeSectionMapper,
    { id_seccion: '5', seccion: 2027 },
    { sectionId: 5, sectionName: '2027' },
  ],
  [
    'a number as an attribute',
    ProductAttributeDetailMapper,
    { atributo: 4, caracteristica: 38.5 },
    { attributeDescription: '4', characteristicDescription: '38.5' },
  ],
  [
    "a number as a variant's label",
    ProductGroupMapper,
    { criteriogrupo: 2, valoragrupa: 38 },
    { attributeId: '2', groupLabel: '38' },
  ],
  [
    'an unreadable review date',
    RecommendationMapper,
    { fecha: 'ayer', estrellas: '4' },
    { date: null, stars: 4 },
  ],
  [
    'unused codes that hold 0',
    CarruselImageMapper,
    { articulo: 0, id_familia: '0', marca: '3M', id_imagen: '0', descripcion: 'Ofertas' },
    { showProductCode: null, showFamilyId: null, showBrand: '3M', imageId: 'Ofertas' },
  ],
  ['a review date beyond the calendar', RecommendationMapper, { fecha: 1e20 }, { date: null }],
  [
    'a number as a product code',
    ProductMapper,
    { articulo: 77, precio: '1130' },
    { productCode: '77', price: 1130 },
  ],
  [
    'an unreadable former price',
    ProductMapper,
    { precio: 1130, preciosd: 'N/D' },
    { price: 1130, realPrice: 0 },
  ],
  [
    'true and false as the flags of a product',
    ProductMapper,
    { deseo: true, disponible: true, espromo: false, externo: true, tasacero: true },
    { isInWishList: 'S', isAvailable: 'S', isPromo: 'N', external: 'S', isInstallmentAvailable: 'S' },
  ],
  [
    'true and false as the flags of a section',
    HomeSectionMapper,
    { visible: true, plantilla: false },
    { visible: 'S', template: 'N' },
  ],
])('reads %s', (_, mapper, row, record) => {
  expect(mapper.convertResponseToModel(row)).toMatchObject(record);
});

it.each([
  ['every list', ProductMapper.convertResponseListToModelList],
  ['a page', ProductPageMapper.convertResponseListToModelList],
  ['an aisle', HomeProductsByHallwayAndSectionMapper.convertResponseListToModelList],
  ['a wish list', ProductMapper.convertResponseListToProductsInWishListModel],
])('knows the products whose price cannot be shown in %s', (_, read) => {
  const rows = ['consultar', 1130, '1.130,00', '990.5', false, null].map((precio, index) => ({
    articulo: `A${index}`,
    precio,
  }));
  expect(read(rows)).toHaveLength(rows.length);
  const shown = read(rows).filter(canBeShown);
  expect(shown.map(({ productCode, price }) => [productCode, price])).toEqual([
    ['A1', 1130],
    ['A3', 990.5],
    ['A5', 0],
  ]);
});

it.each([0, '0', ' '])('takes a single row with the product code %o for an empty page', (articulo) => {
  expect(ProductPageMapper.convertResponseListToModelList([{ articulo, descripcion: '' }])).toEqual([]);
});
