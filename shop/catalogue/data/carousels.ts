import type { Banner } from '../types';
import { SOCIAL, WEB } from './shapes';

/** The three carousels of the suggestions: above them, among them, and what is new. */
export const carousels = {
  main: [
    {
      id: 'casa-nueva',
      picture: {
        headline: 'Estrená sala este mes',
        text: 'Sofás, sillones y comedores',
        icons: ['couch-and-lamp', 'armchair', 'dining-table'],
        colour: '#6b4a9e',
      },
      target: { category: '12', family: '1201' },
    },
    {
      id: 'productores',
      picture: {
        headline: 'Algo para cada quien',
        text: 'Dulces, vitaminas, pañales y más de un mismo proveedor',
        icons: ['baby-bottle', 'lollipop', 'first-aid-kit'],
        colour: '#ffc845',
      },
      target: { provider: '402' },
    },
    {
      id: 'cancha',
      picture: {
        headline: 'A la cancha con Golazur',
        text: 'Balones para todos los equipos',
        icons: ['soccer-ball', 'basketball', 'volleyball'],
        colour: '#2e7d4f',
      },
      target: { brand: 'Golazur' },
    },
    {
      id: 'tasa-cero',
      picture: {
        headline: 'Llevalo hoy, pagalo a pocos',
        text: 'Cuotas con tasa cero',
        icons: ['credit-card', 'money-bag', 'alarm-clock'],
        colour: '#1f6f78',
        ...SOCIAL,
      },
      target: { list: 'tasaCero' },
    },
  ],
  featured: [
    {
      id: 'menos-5000',
      picture: {
        headline: 'Todo a menos de ₡5,000',
        text: 'Cositas para la casa y la familia',
        icons: ['coin', 'shopping-bags', 'sparkles'],
        colour: '#c41f40',
      },
      target: { list: 'menos5000' },
    },
    {
      id: 'belleza',
      picture: {
        headline: 'Tu piel lo va a notar',
        text: 'Cremas, sueros y protección solar',
        icons: ['lotion-bottle', 'blossom', 'sun'],
        colour: '#f48fb1',
      },
      target: { category: '15', family: '1503', subfamily: '150301' },
    },
    {
      id: 'juegos-de-mesa',
      picture: {
        headline: 'Noche de juegos',
        text: 'Para toda la familia',
        icons: ['game-die', 'puzzle-piece', 'chess-pawn'],
        colour: '#002856',
      },
      target: { category: '21', family: '2101', subfamily: '210101' },
    },
    {
      id: 'mascotas',
      picture: {
        headline: 'Consentí a tu mascota',
        text: 'Alimento, juegos y paseo',
        icons: ['dog', 'bone', 'cat'],
        colour: '#e08a00',
        ...WEB,
      },
      target: { category: '20' },
    },
  ],
  newProducts: [
    {
      id: 'nuevo-celular',
      picture: {
        headline: 'Nuevo: Trópico Max 5G',
        text: 'Cámara que responde de noche',
        icons: ['mobile-phone', 'camera', 'high-voltage'],
        colour: '#2471a3',
      },
      target: { product: '0100004' },
    },
    {
      id: 'nueva-cafetera',
      picture: {
        headline: 'Nueva: espresso Fornella',
        text: 'El café de la esquina, en tu cocina',
        icons: ['coffee-maker', 'hot-beverage', 'croissant'],
        colour: '#6d4534',
      },
      target: { product: '1100049' },
    },
    {
      id: 'nueva-bicicleta',
      picture: {
        headline: 'Nueva: bici eléctrica',
        text: 'Subí la cuesta sin sudar',
        icons: ['bicycle', 'high-voltage', 'deciduous-tree'],
        colour: '#66b87a',
      },
      target: { product: '2200036' },
    },
    {
      id: 'nueva-consola',
      picture: {
        headline: 'Nueva: consola Pixarel',
        text: 'Con dos controles',
        icons: ['video-game', 'joystick', 'television'],
        colour: '#8c2f39',
      },
      target: { product: '0100171' },
    },
  ],
} satisfies Record<string, Banner[]>;
