/*
 * Holds the promotional offers as plain data: each one pairs HTML copy with a poster and the key
 * of the product list behind it. The array is built once when the module loads, and each importer
 * gets the same objects, so changing one in place changes it everywhere.
 */
import type { Poster } from '../types';

/** An offer in the customers' notifications, and the list behind it. */
export interface Offer {
  id: number;
  /** Both HTML. */
  title: string;
  text: string;
  picture: Poster;
  /**
   * Typed as a plain string, so a misspelt key such as 'tasacero' for 'tasaCero' still compiles.
   */
  list: string;
}

/**
 * Titles are HTML even when they hold no tags, so a literal & or < must be escaped. The instalment
 * table is typed by hand: 120,000 over 3, 6 and 12 months gives 40,000, 20,000 and 10,000, so a
 * new price means redoing all three.
 */
export const offers: Offer[] = [
  {
    id: 41,
    title: '<b>Hasta 40 % menos</b> en toda la tienda',
    text: '<p>Solo por estos días: productos con <b style="color:#c41f40">30 % o más</b> de descuento.</p>',
    picture: {
      headline: 'Rebajas grandes',
      icons: ['shopping-bags', 'party-popper'],
      colour: '#ed2f51',
    },
    list: 'descuentos',
  },
  {
    id: 42,
    title: 'Todo a menos de ₡5,000',
    text: '<p>Llene el carrito sin vaciar la billetera.</p><ul><li>Cocina</li><li>Juguetes</li><li>Mascotas</li></ul>',
    picture: { headline: 'A menos de ₡5,000', icons: ['coin', 'sparkles'], colour: '#ffc845' },
    list: 'menos5000',
  },
  {
    id: 43,
    title: 'Cuotas con <i>tasa cero</i>',
    text: `
<p><img src="/pictures/rararuzararodururari/Rot-zoom-35x35.gif" width="20" height="20" alt=""> Llévelo hoy y páguelo a pocos.</p>
<table width="600" border="1" style="width:600px; min-width:600px; border-collapse:collapse; text-align:center">
  <tr><th width="150">Precio</th><th width="150">3 meses</th><th width="150">6 meses</th><th width="150">12 meses</th></tr>
  <tr style="white-space:nowrap"><td>₡120,000</td><td>₡40,000</td><td>₡20,000</td><td>₡10,000</td></tr>
</table>`,
    picture: { headline: 'Tasa cero', icons: ['credit-card', 'money-bag'], colour: '#1f6f78' },
    list: 'tasaCero',
  },
];
