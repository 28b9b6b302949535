/*
 * Supplies the shop's announcements and the messages about points won, as one fixed list. Longer
 * HTML bodies are kept in constants above the list, and they must stay there because the list
 * reads them while the module loads. The `kind` of an entry decides how its strings are to be
 * shown, and its age is relative, so the news does not grow stale as the calendar moves on.
 */
import type { Poster } from '../types';

/** News for every customer. */
export interface News {
  /**
   * Unique across both kinds: general news has 101 to 104, and the points continue with 105 and
   * 106.
   */
  id: number;
  /**
   * Check this before showing an entry: markup in a "points" text would appear as literal
   * characters, while a general text shown as plain would expose its tags.
   */
  kind: 'general' | 'points';
  /** `title` and `text` are HTML, but plain text where `kind` is "points". */
  title?: string;
  /**
   * Required, unlike the title, so an entry without a title still has something to show. The
   * number of points won exists only in this wording; no field holds it as a number.
   */
  text: string;
  /**
   * Its size may be left out, as in entry 101, while both points entries ask for a square of 300
   * by 300. A picture inside the HTML, as in the newsletter, is separate from this one.
   */
  picture?: Poster;
  /** Before the start of the shop. */
  daysAgo: number;
}

/** As a word processor copies it. */
const OPENING_HOURS = `
<p class="MsoNormal" style="margin:0cm 0cm 8.0pt 0cm;line-height:107%;font-size:11.0pt;font-family:'Calibri',sans-serif"><span lang="ES-CR" style="mso-ansi-language:ES-CR">El centro de atención abre as&iacute;:<o:p></o:p></span></p>
<table class="MsoTableGrid" border="1" cellspacing="0" cellpadding="0" width="624" style="width:468.0pt;border-collapse:collapse;border:none">
 <tr>
  <td width="312" valign="top" style="width:234.0pt;border:solid windowtext 1.0pt;padding:0cm 5.4pt 0cm 5.4pt"><p class="MsoNormal"><b>De lunes a viernes<o:p></o:p></b></p></td>
  <td width="312" valign="top" style="width:234.0pt;border:solid windowtext 1.0pt;padding:0cm 5.4pt 0cm 5.4pt"><p class="MsoNormal">7:00&nbsp;a.&nbsp;m. a 5:30&nbsp;p.&nbsp;m.<o:p></o:p></p></td>
 </tr>
 <tr>
  <td width="312" valign="top" style="width:234.0pt;border:solid windowtext 1.0pt;padding:0cm 5.4pt 0cm 5.4pt"><p class="MsoNormal"><b>Sábados<o:p></o:p></b></p></td>
  <td width="312" valign="top" style="width:234.0pt;border:solid windowtext 1.0pt;padding:0cm 5.4pt 0cm 5.4pt"><p class="MsoNormal">7:00&nbsp;a.&nbsp;m. a 4:30&nbsp;p.&nbsp;m.<o:p></o:p></p></td>
 </tr>
</table>`;

/** From the newsletter, which is 600 pixels wide. */
const NEWSLETTER = `
<table width="600" cellpadding="10" bgcolor="#e7f1f8">
  <tr>
    <td colspan="2"><img src="/pictures/rararuzararodururari/2000001_2_600.jpg" width="580" height="240" alt="Alimento para perros"></td>
  </tr>
  <tr>
    <td width="40"><img src="/pictures/rararuzararodururari/Rot-zoom-35x35.gif" height="32" alt="Descuento"></td>
    <td width="560" style="white-space:nowrap">Estrenamos la sección de <b>mascotas</b>, con precios de apertura para los de cuatro patas.</td>
  </tr>
</table>`;

/**
 * Grouped by kind and, within a kind, newest first: 1, 6, 19 and 75 days, then 0 and 3. The whole
 * list is therefore not in order of date, and a view that mixes both kinds has to sort by
 * `daysAgo`. Entries 103, 104 and 106 have no title.
 */
export const notices: News[] = [
  {
    id: 101,
    kind: 'general',
    title: '<b>Ya llegamos a Osa y Golfito</b>',
    text: '<p>Entregamos en los 84 cantones del país, también en la <b>Zona Sur</b>.</p>',
    picture: { headline: 'A todo el país', icons: ['delivery-truck', 'package'], colour: '#2471a3' },
    daysAgo: 1,
  },
  {
    id: 102,
    kind: 'general',
    title: 'Nuevo horario de atención',
    text: OPENING_HOURS,
    daysAgo: 6,
  },
  {
    id: 103,
    kind: 'general',
    text: NEWSLETTER,
    daysAgo: 19,
  },
  {
    id: 104,
    kind: 'general',
    text: '<p>Cuéntenos cómo le fue: califique lo que compró y ayude a otros a escoger.</p>',
    daysAgo: 75,
  },
  {
    id: 105,
    kind: 'points',
    title: 'Puntos de bienvenida',
    text: 'Ganó 100 puntos por usar la aplicación.',
    picture: { icons: ['coin'], colour: '#fff3d1', width: 300, height: 300 },
    daysAgo: 0,
  },
  {
    id: 106,
    kind: 'points',
    text: 'Ganó 500 puntos en el sorteo de la semana.',
    picture: { icons: ['party-popper'], colour: '#e7f1f8', width: 300, height: 300 },
    daysAgo: 3,
  },
];
