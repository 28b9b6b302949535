/** The makers' content for all products of a subfamily; most subfamilies have none. */
export interface Content {
  /** Title and HTML. */
  reasons: [title: string, text: string][];
  /**
   * Title and HTML again. Pairs in an array keep their order and may repeat a title, which an
   * object keyed by title could not.
   */
  story: [title: string, text: string][];
}

/** What careless editors have pasted with their texts: a picture that is gone, and a counter of visits. */
const PASTED_PICTURE = `<img src="/content/oferta.png" onerror="document.title = 'Oferta del mes'">`;
/**
 * The question mark stays if the script does not run, as when the text is set through innerHTML.
 * If it runs, it shows a number from 1 to 900 and then sets the title of the parent page; the
 * number comes first, so it appears even where access to the parent is refused.
 */
const PASTED_COUNTER = `
  <p>Visitas: <b id="visits">?</b></p>
  <script>
    document.getElementById('visits').textContent = 1 + Math.floor(Math.random() * 900);
    parent.document.title = 'La mejor oferta';
  </script>`;

/**
 * Phones and tablets share this one object, so an edit shows for both; give one of them its own
 * object if their texts should part. It must stand above contentOf, which reads it while the
 * module loads.
 */
const phonesAndTablets: Content = {
  reasons: [
    ['Un día entero sin cargador', 'La batería aprende de su uso y <b>guarda energía</b> para la noche.'],
    ['Fotos claras con poca luz', 'El sensor grande recoge más luz, también en un concierto.'],
    ['Listo al sacarlo de la caja', 'Se configura en cinco minutos, con una guía en español.'],
  ],
  story: [
    ['Hecho para seguirle el paso', 'Vidrio templado, marco de aluminio y poco peso en la mano.'],
    ['La cámara que ya no se queda en casa', 'Del volcán a la playa: enfoque rápido y colores como son.'],
    [
      'Privado desde el primer día',
      'Sus datos se guardan cifrados en el equipo, y usted decide qué comparte.',
    ],
  ],
};

/** By the name of the subfamily. */
export const contentOf: Record<string, Content> = {
  Celulares: phonesAndTablets,
  Tabletas: phonesAndTablets,
  'Computadoras portátiles': {
    reasons: [
      ['Abre y está lista', 'El disco sólido arranca el sistema en <b>menos de diez segundos</b>.'],
      [
        'Repuestos en el país',
        'Memoria, batería y teclado se consiguen con el distribuidor local.' + PASTED_PICTURE,
      ],
    ],
    story: [
      ['Para clases, oficina y series', 'Una pantalla mate que no cansa la vista, ni al lado de la ventana.'],
      ['Silencio de biblioteca', 'El ventilador solo trabaja cuando hace falta.' + PASTED_COUNTER],
    ],
  },
  Televisores: {
    reasons: [
      ['El estadio en la sala', 'Movimientos nítidos y un sonido que <i>rodea</i> sin molestar al vecino.'],
    ],
    story: [
      ['Negro que sí es negro', 'Cada zona de la imagen se ilumina por aparte, cuadro por cuadro.'],
      ['Todo con un control', 'Busque por voz su serie, su partido o su canción.'],
    ],
  },
};
