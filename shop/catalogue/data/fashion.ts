/*
 * Describes clothing, shoes and accessories as nested data: the category holds families, these
 * hold subfamilies, and the products are lines of text inside those. Broad values stand at the
 * top, and a deeper level writes the same key again where its goods need something narrower. The
 * subfamilies are cut by what has to differ between products, because `variants`, `season` and
 * `specs` are stated for a whole subfamily while a product line has room only for picture, price
 * and name. Nothing is computed here, so a slip in the text shows up only where the table is read.
 */
import type { CategoryTable } from '../tables';

/**
 * Women's and men's shoes are apart because one `variants` covers all lines beside it: 36 to 38
 * for the first, 40 to 42 for the second. Two keys there are independent choices, so a shirt with
 * 3 colours and 2 sizes has at most 6 pairs. Swimwear restates `Material` and `Corte`, since the
 * linen and loose cut listed for the family do not suit it. `pitch` is an array and not a comma
 * list because its sentences contain commas themselves. A picture may repeat, as `jeans` and
 * `coat` do, so it cannot serve as the key of a product.
 */
export const fashion: CategoryTable = {
  name: 'Ropa y calzado',
  icon: 't-shirt',
  colour: '#f9d9df',
  brands: 'Montelago, Pura Hebra, Costaluna, Guarumo, Nube y Lino',
  specs: {
    'País de origen': 'Costa Rica, Colombia, Guatemala',
    Lavado: 'A mano, Agua fría, Ciclo delicado',
  },
  count: 4,
  families: [
    {
      name: 'Mujer',
      pitch: ['De corte cómodo que combina con todo.', 'De tela fresca, para los días de calor.'],
      specs: { Material: 'Algodón, Lino, Viscosa', Corte: 'Regular, Holgado, Entallado' },
      subfamilies: [
        {
          name: 'Blusas y vestidos',
          variants: { Color: 'celeste, rosado, blanco' },
          items: `
            womans-clothes 12900 Blusa manga corta
            womans-clothes 15900 Blusa de lino
            dress 24900 Vestido midi
            dress 19900 Vestido de verano`,
        },
        {
          name: 'Pantalones y deportivo',
          variants: { Talla: 'S, M, L' },
          specs: { Material: 'Algodón y elastano' },
          items: `
            jeans 19900 Jeans tiro alto
            shorts 11900 Short deportivo
            running-shirt 9900 Camiseta para correr`,
        },
        {
          name: 'Trajes de baño',
          pitch: ['Para la playa, la piscina y el río.'],
          variants: { Talla: 'S, M, L' },
          season: 'Verano',
          specs: { Material: 'Poliamida y elastano', Corte: 'Entallado' },
          items: `
            bikini 14900 Bikini de dos piezas
            one-piece-swimsuit 17900 Vestido de baño entero`,
        },
      ],
    },
    {
      name: 'Hombre',
      pitch: ['Para aguantar el ritmo de la semana.', 'De tela fresca y costuras firmes.'],
      specs: { Material: 'Algodón, Lino, Algodón y elastano', Corte: 'Regular, Slim' },
      subfamilies: [
        {
          name: 'Camisas y camisetas',
          variants: { Color: 'azul, gris, verde', Talla: 'M, L' },
          count: 5,
          items: `
            t-shirt 7900 Camiseta cuello redondo
            t-shirt 9900 Camiseta con bolsillo
            necktie 15900 Camisa con corbata
            coat 34900 Chaqueta ligera`,
        },
        {
          name: 'Pantalones y ropa interior',
          pitch: ['De tela fresca y costuras firmes.'],
          variants: { Talla: 'M, L, XL' },
          specs: { Material: 'Algodón y elastano', Corte: 'Regular' },
          items: `
            jeans 21900 Jeans corte recto
            shorts 13900 Bermuda con bolsillos
            briefs 8900 Calzoncillos, 3 unidades
            socks 4900 Medias deportivas, 3 pares`,
        },
      ],
    },
    {
      name: 'Calzado',
      brands: 'Trocha, Pasitrote, Costaluna',
      pitch: ['Con plantilla acolchada y suela antideslizante.'],
      specs: { Lavado: 'Con paño húmedo', Suela: 'Goma, EVA, Poliuretano' },
      subfamilies: [
        {
          name: 'Calzado de mujer',
          variants: { Talla: '36, 37, 38' },
          items: `
            high-heeled-shoe 24900 Zapato de tacón
            flat-shoe 17900 Flats de cuero
            womans-sandal 14900 Sandalia de plataforma
            womans-boot 39900 Bota alta`,
        },
        {
          name: 'Calzado de hombre',
          variants: { Talla: '40, 41, 42' },
          items: `
            running-shoe 34900 Tenis para correr
            mans-shoe 39900 Zapato de cuero
            hiking-boot 49900 Bota para montaña
            thong-sandal 6900 Sandalia de playa`,
        },
      ],
    },
    {
      name: 'Accesorios',
      brands: 'Montelago, Costaluna, Guarumo',
      count: 10,
      pitch: ['Para completar el conjunto.'],
      specs: { Lavado: '', Garantía: '3 meses, 6 meses' },
      subfamilies: [
        {
          name: 'Bolsos y maletas',
          items: `
            handbag 27900 Bolso de mano
            clutch-bag 16900 Cartera de fiesta
            backpack 24900 Mochila urbana
            luggage 54900 Maleta de cabina
            purse 8900 Monedero
            briefcase 44900 Maletín para computadora`,
        },
        {
          name: 'Joyería y complementos',
          season: 'Día de la Madre',
          items: `
            ring 19900 Anillo de plata
            earrings 24900 Aretes con piedra
            watch 39900 Reloj clásico
            sunglasses 14900 Anteojos de sol
            scarf 9900 Bufanda tejida
            womans-hat 12900 Sombrero de ala ancha
            billed-cap 8900 Gorra bordada`,
        },
        {
          name: 'Para la lluvia',
          pitch: ['Para que el aguacero no le arruine el día.'],
          season: 'Época lluviosa',
          items: `
            closed-umbrella 6900 Paraguas plegable
            umbrella 9900 Paraguas grande
            coat 14900 Capa impermeable
            rubber-boot 13900 Botas de hule`,
        },
      ],
    },
  ],
};
