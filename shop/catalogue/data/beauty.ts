/*
 * Lays out cosmetics, perfumes and care for skin and hair as one typed constant without logic. One
 * list of brands serves the whole category, while specs narrow down from origin and shelf life to
 * the type of skin or hair. The perfumes work differently from the rest: they have just two rows
 * for each subfamily and get their variety from named lines and from sizes. Those for women are
 * also tied to a season, which is given by its name.
 */
import type { CategoryTable } from '../tables';

/**
 * The order of families matters to a link: in data/carousels.ts the text about creams, serums and
 * sun protection leads to family 1503 and subfamily 150301, and here skin care is the first
 * subfamily of the third family. Check that link after moving either. 'Suero con vitamina C'
 * contains the words of another check in the catalogue test, where the first result for 'vitamina
 * c' must have a name that begins with them, so this serum may not lead. A line can have spaces
 * and digits, as 'Vetiver 21' does, and ends only at its comma.
 */
export const beauty: CategoryTable = {
  name: 'Belleza y perfumería',
  icon: 'lipstick',
  colour: '#f3d9ee',
  brands: 'Florelia Sur, Dermasolé, Aromina, Rizalia, Botanela',
  specs: {
    'País de origen': 'Costa Rica, España, México',
    'Libre de crueldad': 'Sí',
    Vencimiento: '24 meses, 36 meses',
  },
  families: [
    {
      name: 'Maquillaje y uñas',
      pitch: ['Para lucir bien de la mañana a la noche.'],
      subfamilies: [
        {
          name: 'Labios y rostro',
          variants: { Color: 'rojo, rosado, café' },
          count: 4,
          specs: { Acabado: 'Mate, Satinado, Brillante', 'Tipo de piel': 'Todo tipo, Sensible' },
          items: `
            lipstick 5900 Labial cremoso
            lipstick 7900 Labial líquido mate
            lip-gloss 3900 Brillo para labios
            compact 9900 Rubor compacto`,
        },
        {
          name: 'Ojos y uñas',
          items: `
            mascara 6900 Máscara de pestañas a prueba de agua
            eyeshadow 12900 Paleta de 12 sombras
            mascara 3900 Delineador de ojos
            nail-polish 2900 Esmalte de secado rápido
            makeup-brush 11900 Juego de ocho brochas`,
        },
      ],
    },
    {
      name: 'Perfumes',
      pitch: ['Con notas frescas que acompañan todo el día.', 'Para regalar sin equivocarse.'],
      specs: { Intensidad: 'Suave, Media, Alta' },
      subfamilies: [
        {
          name: 'Perfumes de mujer',
          season: 'Día de la Madre',
          specs: { Familia: 'Floral' },
          lines: 'Jazmín de Noche, Brisa Rosa, Orquídea, Luna Clara, Guaria',
          sizes: '50 ml, 100 ml x1.6',
          sizeIs: 'Contenido',
          items: `
            perfume 24900 Agua de perfume
            perfume 14900 Colonia`,
        },
        {
          name: 'Perfumes de hombre',
          specs: { Familia: 'Amaderada' },
          lines: 'Cedro, Marea, Vetiver 21, Cumbres',
          sizes: '50 ml, 100 ml x1.6',
          sizeIs: 'Contenido',
          items: `
            cologne 25900 Agua de tocador
            cologne 13900 Colonia fresca`,
        },
      ],
    },
    {
      name: 'Piel y cabello',
      pitch: ['Con ingredientes suaves y aroma discreto.'],
      subfamilies: [
        {
          name: 'Cuidado de la piel',
          specs: { 'Tipo de piel': 'Seca, Mixta, Grasa, Sensible' },
          sizes: '50 ml, 100 ml x1.6',
          sizeIs: 'Contenido',
          items: `
            lotion-bottle 9900 Crema hidratante de día
            jar/crescent-moon 11900 Crema de noche
            bottle/tangerine 14900 Suero con vitamina C
            tube/sun 12900 Protector solar FPS 50
            tube/cucumber 5900 Mascarilla de pepino`,
        },
        {
          name: 'Cuidado del cabello',
          specs: { 'Tipo de cabello': 'Rizado, Liso, Teñido, Todo tipo' },
          sizes: '400 ml, 750 ml x1.6',
          sizeIs: 'Contenido',
          items: `
            bottle/coconut 4900 Champú de coco
            bottle/avocado 4900 Acondicionador de aguacate
            jar/coconut 7900 Mascarilla capilar de coco
            tube/hair-pick 6900 Crema para cabello rizado`,
        },
        {
          name: 'Barbería y aparatos',
          pitch: ['Para un acabado de salón sin salir de casa.'],
          specs: { 'Libre de crueldad': '', Vencimiento: '', Garantía: '6 meses, 12 meses' },
          items: `
            razor 5900 Rasuradora de tres hojas
            hair-clipper 24900 Cortadora de cabello
            hair-dryer 22900 Secadora de cabello iónica
            hair-straightener 26900 Plancha de cerámica
            scissors 7900 Tijera de peluquería`,
        },
      ],
    },
  ],
};
