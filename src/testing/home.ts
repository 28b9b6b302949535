import { HomeSection } from '@/modules/catalogue/model/home-section';

/** The parameter of a tab's screen. */
export const section = { sectionId: 6, color: '6b4a9e' } as HomeSection;

/** `count` product rows, with the codes from `first` on. */
export const productRows = (count: number, first = 1, more: object = {}) =>
  Array.from({ length: count }, (_, index) => ({
    articulo: String(first + index),
    descripcion: `Producto ${first + index}`,
    precio: 1000,
    ...more,
  }));
