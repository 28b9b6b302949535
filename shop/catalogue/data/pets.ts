/*
 * Describes the pet category as nested data, from shared brands and specs down to rows of icon,
 * price and name. Details sit at the level where they hold: Raza belongs to the dog family, while
 * Etapa is given separately for dog food and for cats. The category carries the supermarket flag
 * although it is a table of its own.
 */
import type { CategoryTable } from '../tables';

/**
 * Sizes are listed from a base that has no factor. Read as multipliers of the row's price, x3.4
 * and x7.8 turn 5900 for 2 kg into 20060 for 8 kg and 46020 for 20 kg, so the price per kilo falls
 * from 2950 to 2301. The count of 14 is not the number of rows, which is 3. An icon such as
 * bag/dog-face joins two picture names with a slash and no spaces, since a space would end the
 * icon.
 */
export const pets: CategoryTable = {
  name: 'Mascotas',
  icon: 'paw-prints',
  colour: '#ead9c8',
  supermarket: true,
  brands: 'Peludón, Michivida, Patitas del Rancho',
  specs: { 'Empaque reciclable': 'Sí, No', 'País de origen': 'Costa Rica, Colombia, Brasil' },
  families: [
    {
      name: 'Perros',
      brands: 'Peludón, Zaguatón, Patitas del Rancho',
      pitch: ['Para el más fiel de la casa.'],
      specs: { Raza: 'Pequeña, Mediana, Grande' },
      subfamilies: [
        {
          name: 'Alimento para perros',
          sizes: '2 kg, 8 kg x3.4, 20 kg x7.8',
          sizeIs: 'Peso',
          count: 14,
          specs: { Etapa: 'Cachorro, Adulto, Senior' },
          items: `
            pet-food 5900 Alimento seco de pollo para perro
            pet-food 6400 Alimento seco de res para perro
            bag/dog-face 6900 Alimento seco para cachorro`,
        },
        {
          name: 'Paseo y juego para perros',
          items: `
            leash 7900 Correa retráctil
            collar 4900 Collar ajustable
            tennis-balls 2900 Pelotas para perro, 3 unidades
            bone 3900 Hueso de hule resistente
            pet-bed 19900 Cama para perro
            bottle/dog-face 4500 Champú antipulgas`,
        },
      ],
    },
    {
      name: 'Gatos y otras mascotas',
      pitch: ['Para el gato más exigente.'],
      subfamilies: [
        {
          name: 'Gatos',
          specs: { Etapa: 'Todas las edades' },
          items: `
            bag/cat-face 6900 Alimento seco de salmón para gato
            can/cat-face 890 Paté de atún para gato
            bag/cat 5900 Arena aglomerante de 10 kg
            feather 2900 Juguete con plumas
            cat-tree 29900 Torre rascadora
            bag/fish 1900 Bocadillos de pescado para gato`,
        },
        {
          name: 'Peces, aves y roedores',
          pitch: ['Para consentir a los más pequeños.'],
          brands: 'Peludón, Charralito, Patitas del Rancho',
          items: `
            fish-tank 34900 Pecera con filtro de 20 L
            can/tropical-fish 2490 Alimento en hojuelas para peces
            bag/parrot 3490 Semillas para aves
            cage 24900 Jaula de dos pisos
            bag/rabbit-face 4900 Heno para conejos
            can/turtle 2900 Alimento para tortugas`,
        },
      ],
    },
  ],
};
