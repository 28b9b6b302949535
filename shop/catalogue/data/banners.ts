import type { Banner } from '../types';
import { SOCIAL, WEB } from './shapes';

/** The carousel that the home shows on all its tabs: one banner for each kind of target. */
export const banners: Banner[] = [
  {
    id: 'bienvenida',
    picture: {
      headline: 'Todo llega a tu casa',
      text: 'Envíos a los 84 cantones del país',
      icons: ['delivery-truck', 'package', 'house-with-garden'],
      colour: '#002856',
    },
    target: {},
  },
  {
    id: 'frutas',
    picture: {
      headline: 'Fresco de la finca',
      text: 'Frutas y verduras cosechadas esta semana',
      icons: ['pineapple', 'avocado', 'carrot'],
      colour: '#ffc845',
    },
    target: { category: '13', family: '1302' },
  },
  {
    id: 'cafe',
    picture: {
      headline: 'Café recién tostado',
      text: 'De la montaña a tu taza',
      icons: ['hot-beverage', 'chorreador', 'croissant'],
      colour: '#6d4534',
    },
    target: { category: '17', family: '1701', subfamily: '170101' },
  },
  {
    id: 'descuentos',
    picture: {
      headline: 'Hasta 40 % de descuento',
      text: 'En productos seleccionados',
      icons: ['shopping-bags', 'party-popper', 'sparkles'],
      colour: '#ed2f51',
      ...SOCIAL,
    },
    target: { list: 'descuentos' },
  },
  {
    id: 'orvanta',
    picture: {
      headline: 'Semana Orvanta',
      text: 'Celulares, televisores y más',
      icons: ['television', 'mobile-phone', 'headphone'],
      colour: '#2471a3',
      ...WEB,
    },
    target: { brand: 'Orvanta' },
  },
];
