/*
 * Describes the books, school and office category as one nested table: category, then families,
 * then subfamilies, with the products written as text rows at the bottom. Brands, specs, tax and
 * sales pitch can be stated at more than one level, so a group's details are spread over its
 * ancestors as well as itself. The import is type-only and vanishes when compiled, which leaves
 * this module as pure data with no runtime dependency. The compiler checks the shape of the object
 * but not the text inside the rows, where a missing price would go unnoticed.
 */
import type { CategoryTable } from '../tables';

/**
 * A row is an icon, a whole price without separators, and a name that runs to the end of the line:
 * 'notebook 1290 Cuaderno cosido de 100 hojas'. Names may therefore hold commas or a slash, as in
 * 'Papel bond, 500 hojas' and 'Violín 4/4', whereas in brands and specs a comma and space parts
 * two values. Each items text starts with a line break and keeps its indentation. Icons repeat, so
 * they can't identify a product. The children's books restate Páginas as '64, 96' against the
 * family's '144, 180, 240'. The season must match a season's name letter for letter.
 */
export const office: CategoryTable = {
  name: 'Libros, escuela y oficina',
  icon: 'books',
  colour: '#dfe0f5',
  brands: 'Lapizul, Cuadernia, Papelote, Oficlic',
  specs: { 'Empaque reciclable': 'Sí, No', 'País de origen': 'Costa Rica, México, Colombia' },
  families: [
    {
      name: 'Libros',
      taxPercent: 0,
      brands: 'Editorial Sotacaballo, Letras del Valle, Tinta de Río',
      pitch: ['En edición cuidada y papel agradable.'],
      specs: { Páginas: '144, 180, 240', Idioma: 'Español', Encuadernación: 'Rústica, Tapa dura' },
      subfamilies: [
        {
          name: 'Literatura',
          count: 10,
          items: `
            closed-book 9900 Cuentos «La lluvia larga»
            green-book 11900 Novela «La finca de los espejos»
            blue-book 12900 Novela «Cartas a Puerto Viejo»
            orange-book 8900 Poemario «Para un tren»
            open-book 14900 Novela «El último boyero»
            notebook 10900 Crónicas «La calle ancha»
            closed-book 13900 Novela «Siete noches en Talamanca»
            green-book 9900 Poemario «El silencio del yigüirro»
            blue-book 15900 Novela «La casa de adobe»
            orange-book 11900 Cuentos «Mareas de setiembre»`,
        },
        {
          name: 'Infantil y cocina',
          count: 8,
          specs: { Páginas: '64, 96' },
          items: `
            book/sloth 6900 Cuento «El perezoso que quería correr»
            book/frog 6900 Cuento «Rana roja y rana azul»
            book/turtle 7900 Cuento «Tortuga vuelve a casa»
            book/volcano 3900 Libro para colorear «Los volcanes»
            book/cook 16900 Recetario «Cocina tica de la abuela»
            book/pot-of-food 14900 Recetario «Sopas para días de lluvia»
            book/birthday-cake 15900 Recetario «Queques sin secretos»
            book/bird 18900 Guía «Aves del patio»`,
        },
      ],
    },
    {
      name: 'Útiles escolares',
      season: 'Regreso a clases',
      pitch: ['Para todo el curso lectivo.'],
      specs: { Nivel: 'Escuela, Colegio' },
      subfamilies: [
        {
          name: 'Cuadernos y papel',
          items: `
            notebook 1290 Cuaderno cosido de 100 hojas
            spiral-notepad 1890 Cuaderno de resortes
            notebook-with-decorative-cover 2490 Libreta de tapa dura
            page-facing-up 3290 Papel bond, 500 hojas
            file-folder 390 Folder carta
            bookmark-tabs 1290 Notas adhesivas`,
        },
        {
          name: 'Escritura y arte',
          items: `
            pencil 1490 Lápices de grafito, 12 unidades
            crayon 2490 Crayones, 24 colores
            pen 1690 Lapiceros, 10 unidades
            artist-palette 4900 Témperas, 12 colores
            paintbrush 2490 Pinceles, 6 unidades
            scissors 990 Tijera escolar
            triangular-ruler 1890 Juego de geometría`,
        },
        {
          name: 'Bultos y loncheras',
          variants: { Color: 'azul, rosado, negro' },
          count: 4,
          specs: { Cierre: 'Con zíper' },
          items: `
            backpack 19900 Bulto escolar
            backpack 27900 Bulto con ruedas
            lunch-box 9900 Lonchera térmica`,
        },
      ],
    },
    {
      name: 'Oficina',
      pitch: ['Para un escritorio en orden.'],
      subfamilies: [
        {
          name: 'Archivo y escritorio',
          items: `
            paperclip 690 Clips metálicos, 100 unidades
            pushpin 790 Tachuelas, 50 unidades
            file-cabinet 69900 Archivador de tres gavetas
            card-index-dividers 1890 Separadores, 12 unidades
            calculator 8900 Calculadora de escritorio
            tear-off-calendar 3900 Calendario de escritorio
            fountain-pen 24900 Pluma fuente
            package 1290 Caja de cartón para envíos`,
        },
      ],
    },
    {
      name: 'Instrumentos musicales',
      brands: 'Sonarix, Compás Real',
      pitch: ['Con buen timbre para aprender o para tocar en grupo.'],
      specs: { 'Empaque reciclable': '', Garantía: '6 meses, 12 meses', Incluye: 'Estuche' },
      subfamilies: [
        {
          name: 'Instrumentos',
          items: `
            guitar 59900 Guitarra eléctrica
            musical-keyboard 119900 Teclado de 61 teclas
            violin 89900 Violín 4/4
            maracas 6900 Maracas
            drum 34900 Tambor
            flute 8900 Flauta dulce
            trumpet 99900 Trompeta`,
        },
      ],
    },
  ],
};
