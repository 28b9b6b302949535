/*
 * Holds the baby goods of the catalogue as a single typed constant, from diapers and food to
 * strollers and cribs. The category sets the brands, the origin and an age range, and families add
 * what is particular to them, such as the BPA statement for food and the maximum weight for
 * strollers. It is data alone, read by whoever imports the constant.
 */
import type { CategoryTable } from '../tables';

/**
 * Values listed under variants, such as 'M, G, XG', must not repeat, because the catalogue test
 * wants the members of a group to differ in them. Formula and purées have a tax rate of their own,
 * 1 percent, for which the same test expects tax / net to be close to 0.01. They also state their
 * own age, 'Desde los 6 meses', beside the category's '0 a 3 años'. Names of items may contain
 * commas, as in 'Toallitas húmedas, 100 unidades', so only line breaks part the rows.
 */
export const babies: CategoryTable = {
  name: 'Bebés',
  icon: 'baby-bottle',
  colour: '#fdf0c6',
  supermarket: true,
  brands: 'Cunita Azul, Nanabí, Cobijín',
  specs: {
    'Empaque reciclable': 'Sí, No',
    'País de origen': 'Costa Rica, Chile, México',
    Edad: '0 a 3 años',
  },
  families: [
    {
      name: 'Pañales e higiene',
      pitch: ['Con ajuste suave, para noches tranquilas.'],
      specs: { 'Probado dermatológicamente': 'Sí' },
      subfamilies: [
        {
          name: 'Pañales',
          variants: { Talla: 'M, G, XG' },
          count: 5,
          specs: { Unidades: '40' },
          items: `
            diaper 8900 Pañales de noche
            diaper 7490 Pañales clásicos
            diaper 9900 Pañales tipo calzoncito`,
        },
        {
          name: 'Baño del bebé',
          pitch: ['Para que la hora del baño sea un juego.'],
          specs: { 'Probado dermatológicamente': '' },
          items: `
            bottle/rubber-duck 3490 Champú sin lágrimas
            box/baby-bottle 1890 Toallitas húmedas, 100 unidades
            soap 1290 Jabón de glicerina
            rubber-duck 2490 Patito para la tina
            bathtub 14900 Tina con soporte`,
        },
      ],
    },
    {
      name: 'Comida del bebé',
      pitch: ['Sin BPA y de lavado fácil.'],
      specs: { 'Libre de BPA': 'Sí' },
      subfamilies: [
        {
          name: 'Fórmulas y compotas',
          pitch: ['Para sus primeras comidas.'],
          taxPercent: 1,
          specs: { Edad: 'Desde los 6 meses' },
          items: `
            can/baby-bottle 12900 Fórmula infantil de 800 g
            jar/green-apple 690 Compota de manzana
            jar/pear 690 Compota de pera
            box/bowl-with-spoon 2490 Cereal de arroz
            jar/carrot 790 Papilla de zanahoria y pollo`,
        },
        {
          name: 'Chupones y vajilla',
          items: `
            baby-bottle 4900 Chupón anticólicos de 250 ml
            cup-with-straw 3900 Vaso con pajilla
            spoon 2900 Cucharitas de silicona
            bowl-with-spoon 6900 Plato con ventosa`,
        },
      ],
    },
    {
      name: 'Paseo y cuarto del bebé',
      pitch: ['Con certificación de seguridad y tela lavable.'],
      specs: { Tela: 'Lavable', 'Peso máximo': '15 kg' },
      subfamilies: [
        {
          name: 'Coches, sillas y cunas',
          variants: { Color: 'gris, azul, rosado' },
          count: 4,
          items: `
            stroller 89900 Coche plegable
            car-seat 74900 Silla para carro
            crib 119900 Cuna convertible
            box/teddy-bear 34900 Gimnasio de actividades`,
        },
      ],
    },
  ],
};
