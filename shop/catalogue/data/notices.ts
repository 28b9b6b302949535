import type { Poster } from '../types';

/** News for every customer. */
export interface News {
  id: number;
  kind: 'general' | 'points';
  /** Both HTML; those of points are plain text. */
  title?: string;
  text: string;
  picture?: Poster;
  /** Before the start of the shop. */
  daysAgo: number;
}

export const notices: News[] = [
  {
    id: 101,
    kind: 'general',
    title: '<b>Ya llegamos a Osa y Golfito</b>',
    text: '<p>Entregamos en los 84 cantones del país, también en la <b>Zona Sur</b>.</p>',
    picture: { headline: 'A todo el país', icons: ['delivery-truck', 'package'], colour: '#2471a3' },
    daysAgo: 1,
  },
  {
    id: 102,
    kind: 'general',
    title: 'Horario de fin de año',
    text: '<p>El centro de atención abre de <u>8 a. m. a 4 p. m.</u></p><p>Los pedidos se reciben siempre.</p>',
    daysAgo: 6,
  },
  {
    id: 103,
    kind: 'general',
    text: '<p>Cuéntenos cómo le fue: califique lo que compró y ayude a otros a escoger.</p>',
    daysAgo: 19,
  },
  { id: 104, kind: 'general', text: '<p>Estrenamos la sección de mascotas.</p>', daysAgo: 75 },
  {
    id: 105,
    kind: 'points',
    title: 'Puntos por su compra',
    text: 'Ganó 100 puntos con su último pedido.',
    picture: { icons: ['coin'], colour: '#fff3d1', width: 300, height: 300 },
    daysAgo: 0,
  },
  {
    id: 106,
    kind: 'points',
    text: 'Ganó 500 puntos porque un amigo aceptó su invitación.',
    picture: { icons: ['party-popper'], colour: '#e7f1f8', width: 300, height: 300 },
    daysAgo: 3,
  },
];
