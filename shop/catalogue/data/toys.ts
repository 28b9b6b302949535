import type { CategoryTable } from '../tables';

export const toys: CategoryTable = {
  name: 'Juguetes',
  icon: 'teddy-bear',
  colour: '#ffe0b8',
  brands: 'Trompolino, Jugarama, Bloquín, Chirulí',
  season: 'Navidad',
  specs: {
    Edad: 'Desde 3 años',
    Certificación: 'EN 71, ASTM F963',
    'País de origen': 'China, México, Costa Rica',
  },
  families: [
    {
      name: 'Juegos y construcción',
      pitch: ['Para armar, pensar y volver a empezar.'],
      specs: { Edad: 'Desde 8 años', Instrucciones: 'En español' },
      subfamilies: [
        {
          name: 'Juegos de mesa',
          pitch: ['Para juntar a toda la familia alrededor de la mesa.'],
          items: `
            game-die 12900 Juego de mesa de aventuras
            chess-pawn 14900 Ajedrez de madera
            puzzle-piece 8900 Rompecabezas de 500 piezas
            puzzle-piece 12900 Rompecabezas de 1000 piezas
            joker 3900 Naipes ilustrados
            bullseye 9900 Tiro al blanco magnético`,
        },
        {
          name: 'Bloques y ciencia',
          items: `
            toy-blocks 16900 Bloques de construcción, 250 piezas
            toy-blocks 29900 Bloques de construcción, 600 piezas
            robot 34900 Robot para programar
            microscope 24900 Microscopio para niños
            telescope 39900 Telescopio de iniciación
            magnet 9900 Losetas magnéticas, 40 piezas`,
        },
      ],
    },
    {
      name: 'Muñecas y vehículos',
      pitch: ['Para dejar volar la imaginación.'],
      subfamilies: [
        {
          name: 'Muñecas y peluches',
          items: `
            teddy-bear 9900 Oso de peluche
            sloth 11900 Perezoso de peluche
            nesting-dolls 14900 Muñecas apilables de madera
            unicorn 10900 Unicornio de peluche
            princess 16900 Muñeca con accesorios
            castle 39900 Castillo de muñecas`,
        },
        {
          name: 'Carros, trenes y helicópteros',
          specs: { Baterías: 'Incluidas, No incluidas' },
          items: `
            racing-car 14900 Carro a control remoto
            locomotive 29900 Tren eléctrico con rieles
            fire-engine 11900 Camión de bomberos
            helicopter 24900 Helicóptero a control remoto
            tractor 8900 Tractor con remolque
            rocket 12900 Cohete con astronautas`,
        },
      ],
    },
    {
      name: 'Aire libre y fiesta',
      pitch: ['Para gastar energía en el patio.'],
      subfamilies: [
        {
          name: 'Juegos de patio',
          items: `
            kite 4900 Papalote de colores
            yo-yo 1900 Yoyo profesional
            water-pistol 6900 Pistola de agua
            playground-slide 69900 Tobogán plegable
            kick-scooter 34900 Patineta con manubrio
            bubbles 2900 Máquina de burbujas`,
        },
        {
          name: 'Fiestas',
          season: '',
          pitch: ['Para una fiesta que se recuerde.'],
          specs: { Edad: '', Certificación: '' },
          items: `
            balloon 2900 Globos de colores, 50 unidades
            piata 12900 Piñata de burrito
            party-popper 3900 Lanzador de confeti
            candle 1900 Velas de cumpleaños
            wrapped-gift 1500 Papel de regalo
            magic-wand 7900 Juego de magia`,
        },
      ],
    },
  ],
};
