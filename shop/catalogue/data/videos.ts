interface Video {
  /** One short word: the app puts its button into the middle of the picture. */
  cover: string;
  title: string;
  colour: string;
  scenes: [text: string, icon: string][];
}

/** What the videos of a product tell; it suits all products. */
export const videos: Video[] = [
  {
    cover: 'Caja',
    title: 'Al recibir la caja',
    colour: '#6d4534',
    scenes: [
      ['Revise que venga cerrada', 'locked'],
      ['Ábrala con cuidado', 'scissors'],
      ['Guárdela unos días', 'calendar'],
    ],
  },
  {
    cover: 'Guía',
    title: 'Cómo empezar',
    colour: '#002856',
    scenes: [
      ['Saque todo de la caja', 'package'],
      ['Siga las indicaciones', 'open-book'],
      ['¡A disfrutar!', 'party-popper'],
    ],
  },
  {
    cover: 'Uso',
    title: 'Para que dure más',
    colour: '#6b4a9e',
    scenes: [
      ['Limpie con un paño suave', 'sponge'],
      ['Úselo con cuidado', 'thumbs-up'],
      ['Revise todo cada mes', 'magnifying-glass-tilted-left'],
    ],
  },
  {
    cover: 'Tips',
    title: 'Antes de botar la factura',
    colour: '#1f6f78',
    scenes: [
      ['Pruebe su compra', 'thumbs-up'],
      ['Guarde la factura', 'receipt'],
      ['Pida el cambio a tiempo', 'alarm-clock'],
    ],
  },
];
