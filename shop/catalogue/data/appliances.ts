/*
 * Gives the household appliances of the catalogue as plain data, typed as a CategoryTable and with
 * no logic of its own. Three families nest their subfamilies, and the subfamilies hold the rows of
 * goods. Brands, specs and pitches stand at the level they concern: the warranty is stated once
 * for the category, while capacities stand with the refrigerators, the washing machines and the
 * pots. The import is type-only and leaves nothing at run time. Names of departments matter beyond
 * display, because the catalogue test searches for each one and expects all its products ahead of
 * others.
 */
import type { CategoryTable } from '../tables';

/**
 * Lists in strings part at a comma followed by a space, because a bare comma can be a decimal
 * mark: '1,8 L, 3,5 L x1.4, 5,5 L x1.9' has three entries, and a split at every comma would give
 * six pieces. A row of items is an icon, a whole number and a name, parted by its first two
 * spaces; the name may hold further spaces and commas, as in 'Microondas de 0,7 pies cúbicos'. The
 * template strings open with a line break and keep their indentation, so rows need trimming.
 * Pitches are arrays because their sentences contain commas.
 */
export const appliances: CategoryTable = {
  name: 'Electrodomésticos',
  icon: 'refrigerator',
  colour: '#d7ecec',
  brands: 'Hogarix, Brisol, Fornella, Frialta, Calentia',
  specs: {
    Garantía: '12 meses, 24 meses, 36 meses',
    Voltaje: '110 V, 110 V / 60 Hz',
    'País de origen': 'México, China, Colombia',
  },
  families: [
    {
      name: 'Línea blanca',
      count: 9,
      pitch: ['De bajo consumo, para toda la familia.', 'Con repuestos y taller autorizado en todo el país.'],
      subfamilies: [
        {
          name: 'Refrigeración',
          brands: 'Frialta, Hogarix, Brisol',
          sizes: '9 pies, 11 pies x1.2, 14 pies x1.5',
          sizeIs: 'Capacidad',
          specs: { Acabado: 'Acero inoxidable, Blanco, Grafito', Eficiencia: 'Clase A, Clase A+' },
          items: `
            refrigerator 259900 Refrigeradora de dos puertas
            refrigerator 389900 Refrigeradora con dispensador
            chest-freezer 189900 Congelador horizontal`,
        },
        {
          name: 'Lavado y secado',
          brands: 'Hogarix, Brisol, Lavirela',
          sizes: '9 kg, 13 kg x1.25, 18 kg x1.6',
          sizeIs: 'Capacidad',
          specs: { Acabado: 'Blanco, Grafito', Ciclos: '6, 8, 12' },
          items: `
            washing-machine 189900 Lavadora automática
            washing-machine 139900 Lavadora de dos tinas
            washing-machine 289900 Secadora de gas`,
        },
        {
          name: 'Cocinas y hornos',
          brands: 'Fornella, Calentia, Hogarix',
          specs: { Acabado: 'Acero inoxidable, Blanco, Negro' },
          items: `
            stove 149900 Cocina de gas de 20 pulgadas
            stove 249900 Cocina de gas de 30 pulgadas
            stove 179900 Cocina de gas de 24 pulgadas
            microwave 49900 Microondas de 0,7 pies cúbicos
            microwave 74900 Microondas con grill de 1,1 pies cúbicos
            range-hood 89900 Extractor de grasa`,
        },
      ],
    },
    {
      name: 'Electrodomésticos de cocina',
      pitch: ['Para ganar tiempo en la cocina.', 'Para el uso de todos los días, con repuestos en el país.'],
      subfamilies: [
        {
          name: 'Preparación de alimentos',
          sizes: '',
          specs: { Potencia: '350 W, 450 W', Velocidades: '2, 3' },
          items: `
            blender 24900 Licuadora de vaso de vidrio
            blender 39900 Licuadora para batidos
            hand-mixer 17900 Batidora de mano
            stand-mixer 69900 Batidora de pedestal
            food-processor 34900 Procesador de alimentos
            juicer 14900 Exprimidor de cítricos`,
        },
        {
          name: 'Café y desayuno',
          specs: { Potencia: '800 W, 900 W, 1100 W', Acabado: 'Acero inoxidable, Negro' },
          items: `
            coffee-maker 19900 Cafetera de goteo
            coffee-maker 89900 Cafetera para espresso
            kettle 16900 Hervidor eléctrico
            toaster 14900 Tostador de dos panes
            waffle-iron 18900 Wafflera antiadherente
            device/glass-of-milk 24900 Espumador de leche`,
        },
        {
          name: 'Ollas y freidoras',
          sizes: '1,8 L, 3,5 L x1.4, 5,5 L x1.9',
          sizeIs: 'Capacidad',
          specs: { Potencia: '900 W, 1000 W', Recubrimiento: 'Antiadherente, Cerámico' },
          items: `
            electric-pot 17900 Olla arrocera
            air-fryer 39900 Freidora de aire
            electric-pot 44900 Olla de cocción lenta
            electric-pot 54900 Olla de presión eléctrica`,
        },
      ],
    },
    {
      name: 'Clima y cuidado del hogar',
      pitch: ['Con poco ruido, para el clima de aquí.', 'Para estar a gusto en la casa.'],
      subfamilies: [
        {
          name: 'Ventilación y aire acondicionado',
          specs: { Velocidades: '3, 4, 6', Control: 'Remoto', Ruido: '45 dB, 52 dB' },
          items: `
            fan 18900 Ventilador de pedestal de 16 pulgadas
            tower-fan 24900 Ventilador de torre
            fan 12900 Ventilador de mesa
            air-conditioner 219900 Aire acondicionado inverter de 9000 BTU
            air-conditioner 249900 Aire acondicionado inverter de 12000 BTU
            device/droplet 59900 Deshumidificador de 20 L`,
        },
        {
          name: 'Aspirado, planchado y costura',
          pitch: ['Para dejar la casa al día con menos esfuerzo.'],
          items: `
            vacuum 64900 Aspiradora vertical sin cable
            vacuum 49900 Aspiradora con filtro lavable
            robot-vacuum 139900 Aspiradora robot con mapa
            iron 12900 Plancha de vapor
            iron 34900 Plancha de vapor sin cable
            sewing-machine 119900 Máquina de coser de 32 puntadas`,
        },
      ],
    },
  ],
};
