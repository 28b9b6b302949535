import type { HomeSection } from '../types';

/** The tabs of the home, one of every kind, in the colours of the shop. */
export const sections: HomeSection[] = [
  { id: 1, name: 'De todo un poco', kind: 'DE_TODO_UN_POCO', colour: '002856' },
  { id: 2, name: 'Promociones', kind: 'PROMOCIONES', colour: 'c41f40' },
  { id: 3, name: 'Re Zivor', kind: 'MI_SUPER', colour: '2e7d4f' },
  { id: 4, name: 'Temporadas', kind: 'TEMPORADAS', colour: 'b85c00' },
  { id: 5, name: 'Tecnología', kind: 'OTROS', colour: '2471a3', categories: ['10'] },
  { id: 6, name: 'Semana del hogar', template: 'PROMOCIONES', colour: '6b4a9e', categories: ['12', '11'] },
  {
    id: 7,
    name: 'Moda y belleza',
    template: 'CATEGORIAS',
    colour: 'a83268',
    categories: ['14', '15'],
  },
  { id: 8, name: 'Categorías', kind: 'CATEGORÍAS', colour: '1f6f78' },
  { id: 9, name: 'Favoritos', kind: 'FAVORITOS', colour: '8c2f39' },
  { id: 10, name: 'Próximamente', kind: 'OTROS', colour: '5a6472', hidden: true },
];
