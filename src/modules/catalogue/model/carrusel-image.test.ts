import { expect, it } from 'vitest';
import { CarruselImageMapper } from './carrusel-image';

it.each([
  [{ id_imagen: 5, descripcion: 'verano' }, '5'],
  [{ id_imagen: '0', descripcion: 'verano' }, 'verano'],
  [{ descripcion: 'verano' }, 'verano'],
  [{}, null],
])('takes the id of the picture %o from its description when it has none', (row, imageId) => {
  expect(CarruselImageMapper.convertResponseToModel(row).imageId).toBe(imageId);
});

it('takes a 0, as a number or as a text, for a place that the picture does not lead to', () => {
  const row = {
    articulo: 0,
    id_categoria: '0',
    id_familia: 0,
    id_subfamilia: '',
    lista_articulos: '0',
    marca: 7,
  };
  expect(CarruselImageMapper.convertResponseToModel(row)).toMatchObject({
    showProductCode: null,
    showCategoryId: null,
    showFamilyId: null,
    showSubFamilyId: null,
    showList: null,
    showBrand: '7',
  });
});
