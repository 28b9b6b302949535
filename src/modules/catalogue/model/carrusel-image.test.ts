import { expect, it } from 'vitest';
import { CarruselImageMapper } from './carrusel-image';

it.each([
  [{ id_imagen: 5, descripcion: 'verano' }, '5'],
  [{ id_imagen: 0, descripcion: 'verano' }, 'verano'],
  [{ descripcion: 'verano' }, 'verano'],
  [{}, null],
])('takes the id of the picture %o from its description when it has none', (row, imageId) => {
  expect(CarruselImageMapper.convertResponseToModel(row).imageId).toBe(imageId);
});
