/*
 * Lists the cleaning goods of the catalogue as one typed constant, in a family for laundry and one
 * for kitchen and bathroom. Brands, origin and scents are stated for the category, and the way of
 * washing only for laundry. Sizes are given for detergents alone; elsewhere the quantity is part
 * of the item's name, as in 'Suavizante de 1 L'.
 */
import type { CategoryTable } from '../tables';

/**
 * In '2,5 kg x2.3' the weight has a decimal comma and the factor a decimal point, so the two
 * cannot be read by the same number rule. The word 'ropa' occurs in the family 'Lavado de ropa'
 * and in two product names, yet the catalogue test wants the first six results for 'ropa' to lie
 * in 'Ropa y calzado'. More names with that word here make it worth running that test.
 */
export const cleaning: CategoryTable = {
  name: 'Limpieza',
  icon: 'sponge',
  colour: '#d3eef5',
  supermarket: true,
  brands: 'Brillasol, Espumilla, Limpidor, Rindesol',
  specs: {
    'Empaque reciclable': 'Sí, No',
    'País de origen': 'Costa Rica, El Salvador',
    Aroma: 'Lavanda, Limón, Floral, Sin aroma',
  },
  families: [
    {
      name: 'Lavado de ropa',
      pitch: ['Para sacar las manchas y cuidar los colores.'],
      specs: { Lavado: 'A mano y en lavadora' },
      subfamilies: [
        {
          name: 'Detergentes',
          sizes: '1 kg, 2,5 kg x2.3, 5 kg x4.2',
          sizeIs: 'Presentación',
          items: `
            box/bubbles 2490 Detergente en polvo
            detergent 3490 Detergente concentrado
            bottle/teddy-bear 2290 Jabón para ropa de bebé`,
        },
        {
          name: 'Suavizantes y blanqueadores',
          pitch: ['Para que la ropa quede como nueva.'],
          items: `
            bottle/blossom 2290 Suavizante de 1 L
            bottle/t-shirt 2890 Quitamanchas
            bottle/sparkles 1190 Cloro de 1 galón`,
        },
      ],
    },
    {
      name: 'Limpieza de cocina y baño',
      pitch: ['Para una casa limpia en menos tiempo.'],
      subfamilies: [
        {
          name: 'Lavaplatos y desinfectantes',
          items: `
            jar/fork-and-knife-with-plate 1290 Lavaplatos en crema
            spray-bottle 1890 Desengrasante de cocina
            spray-bottle 1690 Limpiador de vidrios
            spray-bottle 2190 Desinfectante multiusos
            bottle/toilet 1590 Limpiador de inodoro
            can/mosquito 2990 Insecticida en aerosol`,
        },
        {
          name: 'Papel y desechables',
          specs: { Aroma: '' },
          items: `
            roll-of-paper 2990 Papel higiénico, 12 rollos
            roll-of-paper 1890 Toallas de cocina, 3 rollos
            box/fork-and-knife 990 Servilletas, 200 unidades
            box/wastebasket 1690 Bolsas para basura, 20 unidades
            fork-and-knife-with-plate 1490 Platos compostables, 25 unidades`,
        },
        {
          name: 'Escobas y esponjas',
          specs: { Aroma: '' },
          items: `
            broom 2490 Escoba de cerdas suaves
            bucket 12900 Balde con trapeador giratorio
            sponge 890 Esponjas, 4 unidades
            gloves 1290 Guantes de hule
            wastebasket 6900 Basurero de pedal
            basket 9900 Canasta para ropa`,
        },
      ],
    },
  ],
};
