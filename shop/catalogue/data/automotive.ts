/*
 * Describes the goods for cars and motorcycles as one typed constant, in two families: parts and
 * tires, then accessories. Brands, warranty and origin are given once for the whole category, and
 * the compatibility only for the parts.
 */
import type { CategoryTable } from '../tables';

/**
 * The subfamily 'Carro' has a name that other products contain, such as 'Batería para carro de 12
 * V' here and 'Silla para carro' among the baby goods. A search for 'Carro' must still list the
 * whole subfamily before them, which the catalogue test checks, so take care when renaming
 * departments to such common words.
 */
export const automotive: CategoryTable = {
  name: 'Automotriz',
  icon: 'automobile',
  colour: '#d8dee6',
  brands: 'Cuestarriba, Motorelio, Rutaviva',
  specs: { Garantía: '3 meses, 12 meses', 'País de origen': 'Japón, Corea del Sur, Brasil' },
  families: [
    {
      name: 'Repuestos y llantas',
      pitch: ['Para calles de lastre y cuestas de verdad.'],
      specs: { Compatibilidad: 'Sedán y SUV' },
      subfamilies: [
        {
          name: 'Llantas y rines',
          sizes: 'aro 14, aro 15 x1.15, aro 17 x1.5',
          sizeIs: 'Medida',
          items: `
            tire 34900 Llanta radial
            tire 49900 Llanta todo terreno
            alloy-wheel 44900 Rin de aleación`,
        },
        {
          name: 'Aceites, fluidos y baterías',
          items: `
            bottle/automobile 24900 Aceite sintético de 1 galón
            bottle/oil-drum 8900 Aceite para motor de 1 L
            bottle/fuel-pump 4900 Aditivo para gasolina
            bottle/snowflake 3900 Refrigerante para radiador
            car-battery 64900 Batería para carro de 12 V`,
        },
      ],
    },
    {
      name: 'Accesorios para carro y moto',
      pitch: ['Para andar siempre con todo en orden.'],
      subfamilies: [
        {
          name: 'Carro',
          items: `
            webcam 39900 Cámara para parabrisas
            sponge 4900 Kit de lavado
            evergreen-tree 1290 Aromatizante de pino
            seat 24900 Forros para asientos
            warning 6900 Triángulos de seguridad
            vacuum 19900 Aspiradora para carro
            box/sun 7900 Parasol plegable`,
        },
        {
          name: 'Moto',
          items: `
            motorcycle-helmet 49900 Casco integral
            gloves 14900 Guantes para moto
            bag/motorcycle 19900 Cobertor para moto
            box/motorcycle 34900 Baúl para moto
            locked 12900 Candado de disco`,
        },
      ],
    },
  ],
};
