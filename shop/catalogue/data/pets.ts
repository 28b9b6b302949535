import type { CategoryTable } from '../tables';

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
      pitch: ['% para compañeros de toda raza y tamaño.'],
      specs: { Etapa: 'Cachorro, Adulto, Senior', Raza: 'Pequeña, Mediana, Grande' },
      subfamilies: [
        {
          name: 'Alimento para perros',
          sizes: '2 kg, 8 kg x3.4, 20 kg x7.8',
          sizeIs: 'Peso',
          count: 14,
          items: `
            pet-food 5900 Alimento seco de pollo para perro
            pet-food 6400 Alimento seco de res para perro
            dog 6900 Alimento seco para cachorro`,
        },
        {
          name: 'Paseo y juego para perros',
          items: `
            guide-dog 7900 Correa retráctil
            dog-face 4900 Collar ajustable
            tennis 2900 Pelotas para perro, 3 unidades
            bone 3900 Hueso de hule resistente
            bed 19900 Cama para perro
            soap 4500 Champú antipulgas`,
        },
      ],
    },
    {
      name: 'Gatos y otros',
      pitch: ['% que hasta el gato más exigente acepta.'],
      specs: { Etapa: 'Cría, Adulto' },
      subfamilies: [
        {
          name: 'Gatos',
          items: `
            pet-food 6900 Alimento seco de salmón para gato
            canned-food 890 Paté de atún para gato
            cat 5900 Arena aglomerante de 10 kg
            yarn 2900 Juguete con plumas
            cat-face 29900 Torre rascadora
            fish 1900 Bocadillos de pescado para gato`,
        },
        {
          name: 'Peces, aves y roedores',
          specs: { Etapa: '', Uso: 'Interior' },
          items: `
            tropical-fish 34900 Pecera con filtro de 20 L
            fish 2490 Alimento en hojuelas para peces
            parrot 3490 Semillas para aves
            hamster 24900 Jaula de dos pisos
            rabbit-face 4900 Heno para conejos
            turtle 2900 Alimento para tortugas`,
        },
      ],
    },
  ],
};
