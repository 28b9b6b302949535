/*
 * Describes the sports and outdoor category as a tree whose leaves are text rows of icon, price
 * and name. Warranty and origin are stated once for the whole category, while families and
 * subfamilies add details of their own, such as the frame and maximum weight of bicycles. Some
 * subfamilies bring their own pitch because the family's would not suit them: the promise of
 * official weight and size fits balls, not a portable goal. The type-only import leaves nothing to
 * load at run time.
 */
import type { CategoryTable } from '../tables';

/**
 * Bicycle sizes take the first wheel as the base. With the factors read as multipliers, 119900 for
 * 'aro 20' becomes 143880 for 'aro 26' at x1.2 and 179850 for 'aro 29' at x1.5. The three bicycles
 * share one icon and differ just in price and name, so neither the icon nor its position is a
 * usable key. The season 'Verano' sits on the mountain and beach family, so it covers camping as
 * well as beach goods, and must keep the exact spelling of the season's name. Spec keys with a
 * space, such as 'Peso máximo', need quotes.
 */
export const sports: CategoryTable = {
  name: 'Deportes y aire libre',
  icon: 'soccer-ball',
  colour: '#cfead9',
  brands: 'Cumbrera, Ráfaga Sur, Golazur, Olavida, Rodática',
  specs: { Garantía: '3 meses, 6 meses, 12 meses', 'País de origen': 'China, Brasil, Taiwán' },
  families: [
    {
      name: 'Equipos y balones',
      brands: 'Golazur, Ráfaga Sur, Saquebola',
      pitch: ['Con el peso y el tamaño oficiales.'],
      specs: { Nivel: 'Recreativo, Competencia' },
      subfamilies: [
        {
          name: 'Balones',
          specs: { Material: 'Poliuretano, Hule, Cuero sintético' },
          items: `
            soccer-ball 9900 Balón de fútbol
            basketball 12900 Balón de baloncesto
            volleyball 11900 Balón de voleibol
            rugby-football 14900 Balón de rugby
            baseball 4900 Bola de béisbol`,
        },
        {
          name: 'Raquetas y más',
          pitch: ['Para jugar en el club o en el patio.'],
          items: `
            tennis 34900 Raqueta de tenis
            ping-pong 12900 Juego de ping-pong
            badminton 14900 Juego de bádminton
            boxing-glove 24900 Guantes de boxeo
            goal-net 29900 Marco portátil
            flying-disc 4900 Disco volador`,
        },
      ],
    },
    {
      name: 'Ciclismo y ruedas',
      brands: 'Rodática, Cumbrera, Pedalero',
      pitch: ['Con ajuste de taller antes de salir.'],
      subfamilies: [
        {
          name: 'Bicicletas',
          sizes: 'aro 20, aro 26 x1.2, aro 29 x1.5',
          sizeIs: 'Tamaño',
          specs: { Marco: 'Aluminio, Acero', 'Peso máximo': '90 kg, 110 kg' },
          items: `
            bicycle 119900 Bicicleta de montaña
            bicycle 99900 Bicicleta urbana
            bicycle 289900 Bicicleta eléctrica`,
        },
        {
          name: 'Patines y protección',
          pitch: ['Para rodar con seguridad.'],
          items: `
            skateboard 29900 Patineta de arce
            roller-skate 39900 Patines de cuatro ruedas
            bike-helmet 19900 Casco para ciclismo
            gloves 8900 Guantes para ciclismo
            bicycle-wheel 12900 Llanta para bicicleta
            locked-with-key 9900 Candado para bicicleta`,
        },
      ],
    },
    {
      name: 'Montaña y playa',
      brands: 'Cumbrera, Olavida, Ráfaga Sur',
      season: 'Verano',
      pitch: ['Para volver con ganas de repetir.'],
      subfamilies: [
        {
          name: 'Campamento',
          items: `
            tent 49900 Tienda de campaña para cuatro personas
            backpack 39900 Mochila de 50 L
            flashlight 8900 Linterna de mano
            compass 6900 Brújula
            camp-stove 24900 Cocina portátil de gas
            sleeping-bag 29900 Saco de dormir
            knot 3900 Cuerda de 10 m`,
        },
        {
          name: 'Playa y agua',
          items: `
            surfboard 129900 Tabla de surf
            diving-mask 14900 Careta con esnórquel
            ring-buoy 7900 Flotador inflable
            canoe 249900 Kayak para dos
            fishing-pole 24900 Caña de pescar
            beach-with-umbrella 19900 Sombrilla de playa
            goggles 6900 Lentes para natación`,
        },
      ],
    },
    {
      name: 'Gimnasio en casa',
      pitch: ['Para entrenar sin salir de la sala.'],
      subfamilies: [
        {
          name: 'Pesas y yoga',
          items: `
            dumbbell 14900 Mancuernas de 5 kg
            dumbbell 89900 Juego de pesas con barra
            yoga-mat 9900 Alfombra de yoga
            jump-rope 3900 Cuerda para saltar
            stopwatch 6900 Cronómetro
            box/person-biking 149900 Bicicleta estacionaria`,
        },
      ],
    },
  ],
};
