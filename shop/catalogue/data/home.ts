/*
 * Gathers furniture, linen, kitchenware and decoration in one nested constant, third in `tables`.
 * Its levels go from general to particular: origin and warranty for the whole category, materials
 * and care for a family, then sizes, colours or a season for a subfamily. Size factors belong to
 * the subfamily that states them, so equal labels in two places are unrelated numbers. The object
 * is complete once the module has loaded and depends on no other table, so a group can be edited
 * without touching the other categories.
 */
import type { CategoryTable } from '../tables';

/**
 * Beds and bedding share the labels individual, matrimonial and queen but not the factors: a bed
 * of 139900 costs 139900 x 1.6 = 223840 as a queen, while sheets of 18900 cost 18900 x 1.45 =
 * 27405. A new size therefore needs a factor in both places. Bedroom furniture restates `Armado`
 * and `Limpieza` because the family's values, assembly required and a damp cloth, do not fit it.
 * Christmas goods are kept out of the ornaments because `season` marks a whole subfamily. Each
 * text in `items` starts with a line break and indentation, which a reader has to skip.
 */
export const home: CategoryTable = {
  name: 'Hogar y muebles',
  icon: 'couch-and-lamp',
  colour: '#f6e3cf',
  brands: 'Casa Yurro, Maderal, Nidoval, Telar Azul, Cedral Vivo',
  specs: { 'País de origen': 'Costa Rica, Brasil, India', Garantía: '6 meses, 12 meses' },
  families: [
    {
      name: 'Muebles',
      brands: 'Maderal, Casa Yurro, Cedral Vivo',
      pitch: [
        'De líneas limpias, también para apartamentos pequeños.',
        'De armado sencillo, con manual en español.',
      ],
      specs: { Armado: 'Requiere armado', Limpieza: 'Con paño húmedo' },
      subfamilies: [
        {
          name: 'Sala',
          variants: { Color: 'gris, beige, azul' },
          count: 5,
          items: `
            couch-and-lamp 249900 Sofá de tres plazas
            couch-and-lamp 389900 Sofá esquinero
            armchair 119900 Sillón individual
            tv-stand 89900 Mueble para televisor`,
        },
        {
          name: 'Dormitorio',
          pitch: ['Para dormir de verdad.'],
          specs: { Armado: 'No requiere', Limpieza: 'Con aspiradora' },
          sizes: 'individual, matrimonial x1.3, queen x1.6',
          sizeIs: 'Tamaño',
          items: `
            bed 139900 Cama con respaldar
            mattress 179900 Colchón ortopédico
            bed 99900 Base para cama`,
        },
        {
          name: 'Comedor y oficina',
          items: `
            chair 34900 Silla de comedor
            office-chair 74900 Silla ergonómica de oficina
            dining-table 159900 Juego de comedor de cuatro puestos
            bookcase 64900 Librero de cinco niveles
            desk 84900 Escritorio con gavetas
            wardrobe 169900 Ropero de tres puertas`,
        },
      ],
    },
    {
      name: 'Cama y baño',
      brands: 'Telar Azul, Nidoval, Casa Yurro',
      pitch: ['Con suavidad desde el primer lavado.', 'De tela fresca, para descansar mejor.'],
      specs: { Material: 'Algodón, Algodón y poliéster, Bambú', Lavado: 'Agua fría, Agua tibia' },
      subfamilies: [
        {
          name: 'Ropa de cama',
          sizes: 'individual, matrimonial x1.25, queen x1.45',
          sizeIs: 'Tamaño',
          items: `
            bedding 18900 Juego de sábanas de 200 hilos
            bedding 32900 Edredón reversible
            pillow 9900 Almohada de firmeza media
            mattress 14900 Protector de colchón impermeable`,
        },
        {
          name: 'Toallas y baño',
          pitch: ['De secado rápido, para todos los días.'],
          variants: { Color: 'blanco, gris, verde' },
          count: 4,
          items: `
            towel 7900 Toalla de baño
            towel 12900 Juego de tres toallas
            shower-curtain 8900 Cortina de baño
            bath-mat 6500 Alfombra antideslizante`,
        },
      ],
    },
    {
      name: 'Cocina y mesa',
      brands: 'Fornella, Nidoval, Casa Yurro',
      pitch: ['Para ir de la cocina a la mesa sin pena.', 'De lavado fácil y larga vida.'],
      specs: { 'Contacto con alimentos': 'Apto', Lavado: 'A mano' },
      subfamilies: [
        {
          name: 'Ollas y sartenes',
          sizes: '20 cm, 24 cm x1.25, 28 cm x1.5',
          sizeIs: 'Diámetro',
          items: `
            cooking 11900 Sartén antiadherente
            shallow-pan-of-food 16900 Sartén honda con tapa
            pot 19900 Olla de acero
            pot-of-food 24900 Cacerola de hierro esmaltado`,
        },
        {
          name: 'Vajilla y cristalería',
          items: `
            fork-and-knife-with-plate 29900 Vajilla de 16 piezas
            fork-and-knife 14900 Cubiertos de 24 piezas
            wine-glass 11900 Copas para vino, 4 unidades
            glass-of-milk 7900 Vasos altos, 6 unidades
            hot-beverage 3900 Taza de cerámica
            bowl-with-spoon 5900 Tazón para sopa
            chorreador 13900 Chorreador de café con base de madera`,
        },
        {
          name: 'Utensilios y conservación',
          pitch: ['Para tener la cocina en orden.'],
          items: `
            kitchen-knife 8900 Cuchillo de chef
            kitchen-knife 24900 Juego de cinco cuchillos
            chopsticks 2900 Palillos de bambú, 5 pares
            jar 6900 Frascos herméticos, 3 unidades
            bento-box 7900 Lonchera con divisiones
            spoon 5900 Juego de cucharones de silicona`,
        },
      ],
    },
    {
      name: 'Decoración e iluminación',
      pitch: ['Para cambiar un cuarto en una tarde.'],
      specs: { Uso: 'Interior' },
      subfamilies: [
        {
          name: 'Iluminación',
          specs: { Potencia: '7 W, 9 W, 12 W' },
          items: `
            light-bulb 1900 Bombillo LED
            light-bulb 8900 Bombillo inteligente de colores
            lamp 18900 Lámpara de mesa
            floor-lamp 39900 Lámpara de pie
            red-paper-lantern 9900 Lámpara colgante de papel`,
        },
        {
          name: 'Adornos',
          items: `
            framed-picture 14900 Cuadro de paisaje tropical
            mirror 24900 Espejo redondo
            potted-plant 12900 Planta artificial en maceta
            ten-oclock 16900 Reloj de pared
            amphora 11900 Florero de barro
            candle 4900 Vela aromática de vainilla
            basket 9900 Canasta tejida a mano`,
        },
        {
          name: 'Navidad',
          pitch: ['Para recibir la Navidad en casa.'],
          season: 'Navidad',
          items: `
            christmas-tree 49900 Árbol de Navidad de 1,8 m
            christmas-tree 24900 Árbol de Navidad de 1,2 m
            glowing-star 4900 Estrella luminosa
            bell 3900 Campanas decorativas, 6 unidades
            snowman 8900 Muñeco de nieve de tela
            ribbon 2900 Cinta decorativa de 10 m
            nativity 12900 Portal tallado en madera`,
        },
      ],
    },
  ],
};
