/*
 * Declares the drinks range as one constant, built when the module loads and listed eighth in
 * `tables`. Facts shared by a whole group sit at the category or family, and a subfamily adds or
 * restates what differs for its own goods. No logic runs here: the object is plain data whose
 * products are still packed as text in `items`, so a reader of the table has to split that text
 * first. The type import is erased when compiled, which leaves the table without runtime imports.
 */
import type { CategoryTable } from '../tables';

/**
 * One line of `items` is one product: picture, price and name, divided by the first two spaces, so
 * the comma in "Té verde, 20 sobres" does no harm. In lists, a comma followed by a space divides
 * entries and a bare comma is a decimal: "4,5 %, 5,2 %" is two values. Size factors take a point
 * instead: "2,5 L x3.2" on a mango nectar of 590 means 590 x 3.2 = 1888. Neither the category nor
 * the family of beers, wines and liquors names brands, so a subfamily added there needs its own
 * `brands`.
 */
export const drinks: CategoryTable = {
  name: 'Bebidas',
  icon: 'tropical-drink',
  colour: '#fde2c4',
  supermarket: true,
  specs: { 'Empaque reciclable': 'Sí, No', 'País de origen': 'Costa Rica' },
  families: [
    {
      name: 'Café y té',
      taxPercent: 1,
      brands: 'Altura Brava, Cafetal Don Lencho, Neblina',
      pitch: ['Para una pausa a media tarde.'],
      subfamilies: [
        {
          name: 'Café',
          pitch: ['De altura, con tueste en pequeñas tandas.'],
          sizes: '250 g, 500 g x1.85',
          sizeIs: 'Peso',
          count: 14,
          specs: { Tueste: 'Claro, Medio, Oscuro', Altura: '1200 msnm, 1500 msnm, 1800 msnm' },
          items: `
            bag/mountain 3290 Café molido
            bag/chorreador 3590 Café en grano
            bag/trophy 4290 Café de especialidad
            bag/hot-beverage 3190 Café descafeinado`,
        },
        {
          name: 'Té y chocolate',
          items: `
            box/teacup-without-handle 1490 Té verde, 20 sobres
            box/blossom 1690 Té de manzanilla, 20 sobres
            box/ginger-root 1890 Té de jengibre y limón
            bag/mate 2490 Yerba para infusión
            can/chocolate-bar 2190 Chocolate en polvo`,
        },
      ],
    },
    {
      name: 'Refrescos y agua',
      brands: 'Fruticas, Cerro Frío, Burbutica',
      pitch: ['Para la sed de verdad. Mejor con hielo.'],
      subfamilies: [
        {
          name: 'Jugos y gaseosas',
          sizes: '355 ml, 1 L x1.9, 2,5 L x3.2',
          sizeIs: 'Contenido',
          count: 14,
          items: `
            carton/mango 590 Néctar de mango
            carton/tangerine 690 Jugo de naranja
            bottle/lime 550 Refresco de cas
            cup-with-straw 650 Gaseosa de cola
            carton/pineapple 690 Jugo de piña con jengibre`,
        },
        {
          name: 'Agua y energizantes',
          items: `
            bottle/droplet 690 Agua mineral de 1 L
            bottle/lemon 790 Agua con gas y limón
            carton/coconut 1190 Agua de pipa
            can/high-voltage 1290 Bebida energizante
            bottle/grapes 990 Bebida hidratante de uva`,
        },
      ],
    },
    {
      name: 'Cervezas, vinos y licores',
      pitch: ['Para compartir con buena compañía. Venta solo a mayores de edad.'],
      subfamilies: [
        {
          name: 'Cervezas',
          specs: { Alcohol: '4,5 %, 5,2 %', Envase: 'Botella de vidrio, Lata' },
          brands: 'Jícaro Artesanal, Cebada del Sur',
          sizes: '355 ml, 6 unidades x5.5',
          sizeIs: 'Presentación',
          items: `
            beer-mug 1290 Cerveza rubia
            beer-mug 1490 Cerveza roja
            clinking-beer-mugs 1790 Cerveza IPA tropical`,
        },
        {
          name: 'Vinos y licores',
          specs: { 'País de origen': '', Envase: 'Botella de vidrio' },
          brands: 'Solmarina, Cañaveral Viejo, Bodega del Puerto',
          items: `
            wine-glass 8900 Vino tinto reserva
            clinking-glasses 7900 Vino blanco
            bottle-with-popping-cork 12900 Vino espumante
            tumbler-glass 14900 Ron añejo
            bottle/hot-beverage 9900 Licor de café
            tropical-drink 4900 Mezcla para piña colada`,
        },
      ],
    },
  ],
};
