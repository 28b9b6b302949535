/*
 * Lists the shopping seasons with their wording, icon and colour. Two of them also point at
 * picture dimensions shared through the shapes module, so a change to those constants reaches them
 * too.
 */
import type { Season } from '../types';
import { SOCIAL, WEB } from './shapes';

/**
 * Category families refer to a season by its name, as 'Verano' and 'Regreso a clases' show, so
 * renaming one here means changing that text there as well. An entry without a shape leaves the
 * field undefined.
 */
export const seasons: Season[] = [
  {
    id: 1,
    name: 'Regreso a clases',
    description: 'Todo para el curso lectivo',
    icon: 'backpack',
    colour: '#ffc845',
  },
  {
    id: 2,
    name: 'Verano',
    description: 'Playa, montaña y días de sol',
    icon: 'beach-with-umbrella',
    colour: '#5bc8e8',
    shape: SOCIAL,
  },
  {
    id: 3,
    name: 'Época lluviosa',
    description: 'Que el aguacero no te agarre afuera',
    icon: 'umbrella-with-rain-drops',
    colour: '#7f9fc9',
    shape: WEB,
  },
  {
    id: 4,
    name: 'Día de la Madre',
    description: 'Regalos para la reina de la casa',
    icon: 'bouquet',
    colour: '#f48fb1',
  },
  {
    id: 5,
    name: 'Navidad',
    description: 'Luces, regalos y sorpresas',
    icon: 'christmas-tree',
    colour: '#66b87a',
  },
];
