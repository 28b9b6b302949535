/*
 * Lists tools, building materials and garden goods in one constant of plain data, which `tables`
 * places fifteenth. Brands and specs given for the category describe the usual case, and families
 * or subfamilies state them again where the goods come from other makers or have other properties.
 * A subfamily needs little of its own: the one for electricity and plumbing has just a name and
 * its product lines. The `Garantía` key ties in with the warranty text of a product, which is
 * looked up under exactly that name, accent included.
 */
import type { CategoryTable } from '../tables';

/**
 * Write a warranty as a bare period such as "12 meses", because `warrantyOf` puts the attribute's
 * value unchanged at the start of a sentence. Paint combines `variants` with `sizes`: the factor
 * x4.3 takes interior paint from 14900 a gallon to 14900 x 4.3 = 64070 a bucket. Its coverage is
 * worded per gallon, so it holds for both sizes. `sizes` can stand without `sizeIs`, as it does
 * there. Screws and safety gear repeat just one of the family's two pitches, since the one about
 * grip and balanced weight would not fit a box of bolts.
 */
export const hardware: CategoryTable = {
  name: 'Ferretería y jardín',
  icon: 'hammer-and-wrench',
  colour: '#fbe6b8',
  brands: 'Ferrotico, Tenazor, Martelo Sur, Jardinal',
  specs: { Garantía: '6 meses, 12 meses, 24 meses', 'País de origen': 'Costa Rica, China, Brasil' },
  families: [
    {
      name: 'Herramientas',
      pitch: ['Con buen agarre y peso equilibrado.', 'Para la casa y para el taller.'],
      subfamilies: [
        {
          name: 'Herramienta manual',
          specs: { Material: 'Acero al carbono, Acero cromado' },
          items: `
            hammer 6900 Martillo de uña
            screwdriver 8900 Juego de desatornilladores
            wrench 7900 Llave ajustable
            carpentry-saw 6500 Serrucho para madera
            axe 14900 Hacha con mango de fibra
            clamp 5900 Prensa en C
            tape-measure 3900 Cinta métrica de 5 m
            toolbox 34900 Caja con 80 herramientas`,
        },
        {
          name: 'Herramienta eléctrica',
          specs: { Potencia: '650 W, 750 W' },
          items: `
            drill 39900 Taladro percutor
            drill 64900 Taladro inalámbrico con dos baterías
            angle-grinder 44900 Esmeriladora angular
            circular-saw 59900 Sierra circular
            leaf-blower 49900 Sopladora de hojas
            pressure-washer 89900 Hidrolavadora`,
        },
        {
          name: 'Tornillería y seguridad',
          pitch: ['Para la casa y para el taller.'],
          items: `
            nut-and-bolt 2900 Tornillos surtidos, 200 piezas
            nut-and-bolt 1900 Tuercas y arandelas, 100 piezas
            rescue-workers-helmet 7900 Casco de seguridad
            safety-vest 4900 Chaleco reflectivo
            gloves 2900 Guantes de trabajo
            goggles 3500 Lentes de protección
            locked 6900 Candado de acero de 50 mm
            chains 5900 Cadena galvanizada de 2 m`,
        },
      ],
    },
    {
      name: 'Construcción y pintura',
      brands: 'Ferrotico, Tenazor, Martelo Sur',
      pitch: ['Para obras grandes y arreglos de fin de semana.'],
      subfamilies: [
        {
          name: 'Pintura',
          brands: 'Pintarela, Ferrotico, Tenazor',
          variants: { Color: 'blanco, celeste, amarillo' },
          sizes: '1 galón, 1 cubeta x4.3',
          count: 4,
          specs: { Acabado: 'Mate, Satinado', Rendimiento: '35 m² por galón, 40 m² por galón' },
          items: `
            paint-can 14900 Pintura para interiores
            paint-can 19900 Pintura para exteriores
            paint-can 24900 Impermeabilizante para techo`,
        },
        {
          name: 'Brochas y materiales',
          specs: { Garantía: '', 'País de origen': 'Costa Rica' },
          items: `
            paintbrush 1900 Brocha de 2 pulgadas
            paint-roller 3900 Rodillo con bandeja
            brick 450 Ladrillo de barro
            bucket 2900 Balde para mezcla
            ladder 49900 Escalera de madera de 6 peldaños
            tube/window 3500 Sellador de silicona para ventanas`,
        },
        {
          name: 'Electricidad y plomería',
          items: `
            power-strip 3900 Regleta con seis tomas
            outlet 1500 Tomacorriente doble
            fire-extinguisher 19900 Extintor de 5 libras
            shower 24900 Ducha eléctrica
            toilet 89900 Inodoro de bajo consumo
            faucet 14900 Grifo para fregadero`,
        },
      ],
    },
    {
      name: 'Jardín',
      brands: 'Jardinal, Ferrotico',
      pitch: ['Para un patio verde todo el año.'],
      subfamilies: [
        {
          name: 'Plantas y siembra',
          brands: 'Jardinal, Verdolaga Sur',
          specs: {
            Garantía: '',
            'País de origen': 'Costa Rica',
            Luz: 'Buena luz natural',
            Riego: 'Al secarse la tierra',
          },
          items: `
            potted-plant 6900 Helecho en maceta
            cactus 3900 Cactus pequeño
            bag/herb 1500 Semillas de culantro
            bag/tomato 1500 Semillas de tomate
            bag/bell-pepper 1500 Semillas de chile dulce
            rose 5900 Rosal injertado
            bag/sunflower 1500 Semillas de girasol
            hibiscus 4900 Amapola en bolsa`,
        },
        {
          name: 'Riego y parrilla',
          pitch: ['Para disfrutar el patio todo el año.'],
          specs: { Uso: 'Exterior' },
          items: `
            hose 12900 Manguera de 15 m
            watering-can 5900 Regadera de 8 L
            scissors 7900 Tijera de podar
            grill 59900 Parrilla de carbón
            bag/fire 3500 Carbón vegetal de 3 kg
            umbrella-on-ground 44900 Sombrilla para patio`,
        },
      ],
    },
  ],
};
