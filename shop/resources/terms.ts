/*
 * Answers the terms and conditions of the shop as one row that holds a piece of HTML.
 */
import { deliveryTimes } from '../catalogue/data/delivery';
import { type Resources, get } from '../resource';
import { SESSION_KEYS } from './rows';

/**
 * The text is put together once, when the module loads, and the delivery times in its table come
 * from the catalogue's data. A change to those times therefore shows here without an edit, but
 * only after a restart.
 */
const detalle = `
<h1>Términos y condiciones de uso</h1>
<p>Al crear una cuenta o comprar en Quobi usted acepta las condiciones que siguen. Esta es una tienda de
<em>demostración</em>: nada se cobra y nada se envía.</p>
<h2>1. Su cuenta</h2>
<p>La cuenta es personal. Mantenga en secreto su contraseña y su respuesta de seguridad, y avísenos si cree que
alguien más las conoce.</p>
<h2>2. Precios y pagos</h2>
<ul>
  <li>Los precios están en <strong>colones</strong> e incluyen el impuesto al valor agregado.</li>
  <li>Puede pagar con tarjeta, SINPE Móvil, en cuotas o en efectivo contra entrega.</li>
  <li>Por cada compra recibe una factura electrónica en su correo.</li>
</ul>
<h2>3. Entregas</h2>
<table>
  <tr><th>Zona</th><th>Plazo</th></tr>
  <tr><td>Gran Área Metropolitana</td><td>${deliveryTimes.metropolitan}</td></tr>
  <tr><td>Resto del país</td><td>${deliveryTimes.elsewhere}</td></tr>
</table>
<h2>4. Cambios y devoluciones</h2>
<p>Tiene 60 días para solicitar el cambio de un producto que llegue con un defecto.</p>
<h2>5. Sus datos</h2>
<p>Usamos sus datos para atender sus pedidos y recomendarle productos. Puede corregirlos o cerrar su cuenta desde su
perfil.</p>`;

/**
 * The session fields are part of the request, but the handler does not read them: the text is the
 * same for all customers.
 */
export const terms: Resources = {
  ConsultaTerminosCondiciones: get(SESSION_KEYS, () => [{ detalle }]),
};
