/*
 * Sets out vitamins, first aid, measuring devices and personal care as static data, seventh in
 * `tables`. What suits medicines in general, such as shelf life and storage, is stated once for
 * the category, and the groups below add their own specs, for example a daily dose for vitamins or
 * a warranty for devices. Product lines stay as text until the table is read, so their layout of
 * picture, price and name is a rule that the type checker cannot enforce.
 */
import type { CategoryTable } from '../tables';

/**
 * Just the second word of a line is the price; later digits belong to the name, as in "Vitamina
 * D3" or "Omega 3". Sizes are factors on that price, and the first size has none: a multivitamin
 * of 6900 for 30 units becomes 6900 x 1.7 = 11730 for 60 and 6900 x 2.3 = 15870 for 90, so a unit
 * gets cheaper as the pack grows. `Garantía` appears only beside the devices; a product without
 * such an attribute gets the 60-day sentence from `warrantyOf`.
 */
export const health: CategoryTable = {
  name: 'Salud y bienestar',
  icon: 'stethoscope',
  colour: '#d9f0dc',
  brands: 'Vitasur, Farmalia Norte, Bienviva, Salucor',
  specs: {
    'País de origen': 'Costa Rica, Alemania, Estados Unidos',
    Vencimiento: '18 meses, 24 meses',
    Conservación: 'Lugar fresco y seco',
  },
  families: [
    {
      name: 'Vitaminas y nutrición',
      pitch: ['Para completar una alimentación variada.'],
      specs: { Toma: 'Una al día, Dos al día', 'Libre de gluten': 'Sí' },
      subfamilies: [
        {
          name: 'Vitaminas',
          sizes: '30 unidades, 60 unidades x1.7, 90 unidades x2.3',
          sizeIs: 'Presentación',
          items: `
            jar/pill 6900 Multivitamínico diario
            jar/tangerine 4900 Vitamina C masticable
            jar/sun 5900 Vitamina D3
            jar/fish 9900 Omega 3
            jar/bone 6500 Calcio con magnesio`,
        },
        {
          name: 'Proteínas y deportes',
          sizes: '500 g, 900 g x1.6',
          sizeIs: 'Contenido',
          specs: { Sabor: 'Fresa, Frutos rojos' },
          items: `
            jar/flexed-biceps 18900 Proteína de suero
            jar/seedling 16900 Proteína vegetal
            jar/high-voltage 12900 Bebida isotónica en polvo
            jar/sheaf-of-rice 14900 Mezcla de fibra`,
        },
      ],
    },
    {
      name: 'Botiquín y aparatos',
      pitch: ['Para tener a mano en la casa, el carro o el trabajo.'],
      specs: { Uso: 'Personal' },
      subfamilies: [
        {
          name: 'Primeros auxilios',
          items: `
            adhesive-bandage 1900 Curitas, 50 unidades
            box/adhesive-bandage 3500 Gasas estériles, 25 unidades
            face-mask 3900 Mascarillas, 50 unidades
            lotion-bottle 2500 Alcohol en gel de 500 ml
            first-aid-kit 14900 Botiquín familiar
            box/gloves 4900 Guantes de nitrilo, 100 unidades`,
        },
        {
          name: 'Medición y movilidad',
          pitch: ['Para cuidarse en casa.'],
          specs: { Vencimiento: '', Conservación: '', Garantía: '6 meses, 12 meses' },
          items: `
            thermometer 4900 Termómetro digital
            device/red-heart 29900 Tensiómetro de brazo
            bathroom-scale 16900 Báscula digital
            device/drop-of-blood 24900 Glucómetro con 25 tiras
            crutch 19900 Muletas de aluminio
            manual-wheelchair 149900 Silla de ruedas plegable
            stethoscope 17900 Estetoscopio`,
        },
      ],
    },
    {
      name: 'Cuidado personal',
      brands: 'Salucor, Bienviva, Dermasolé',
      specs: { Vencimiento: '', Conservación: '', Uso: 'Diario' },
      pitch: ['Para todos los días, sin perfumes fuertes.'],
      subfamilies: [
        {
          name: 'Higiene bucal',
          pitch: ['Para una sonrisa sana.'],
          items: `
            toothbrush 1500 Cepillo de dientes suave
            toothbrush 24900 Cepillo eléctrico recargable
            tube/tooth 1900 Pasta dental blanqueadora
            bottle/herb 3500 Enjuague bucal de menta
            box/tooth 1700 Hilo dental de 50 m`,
        },
        {
          name: 'Baño y desodorantes',
          items: `
            soap 900 Jabón de avena
            lotion-bottle 2500 Jabón líquido de manos
            bottle/shower 3900 Gel de ducha de maracuyá
            sponge 1500 Esponja de baño
            deodorant 2500 Desodorante en barra
            box/droplet 2900 Toallas húmedas, 80 unidades`,
        },
      ],
    },
  ],
};
