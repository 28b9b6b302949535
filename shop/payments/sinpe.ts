/*
 * Plays the service through which the shop finds SINPE Móvil transfers and ties them to orders.
 * The app fetches a token, looks up a payer's transfers, pairs the ones it wants and then applies
 * each to an order. Pairing books the money under a provisional reference, and applying replaces
 * that with the order's. The requests to look up and to pair pass through `checkTill` first.
 */
import { randomUUID } from 'node:crypto';

import { type RequestContext, type Resources, Refusal, get, post } from '../resource';
import { accepted } from '../resources/rows';

const PHONE = '8888-1234';
const TILL = { id_caja: 12, id_usuario: 34 };
/**
 * `InfoSinpe` pads both values to 30 characters, but the token request compares them exactly, so
 * the caller has to trim them.
 */
const ACCOUNT = { username: 'quobi-caja', password: 'clave-de-integracion' };
const TILL_KEYS = ['IdCaja', 'IdCajero', 'CodigoInterno'] as const;

/** The shop's SINPE Móvil resources, and the integration service that knows the transfers. */
export const sinpe: Resources = {
  EstadoSinpeQuobi: get([], () => [{ estado: 'A' }]),

  TelSinpe: get([], () => [{ telefono: PHONE }]),

  // The columns are of a fixed width.
  InfoSinpe: get([], () => [
    {
      ...TILL,
      usuario: ACCOUNT.username.padEnd(30),
      usr_contrasena: ACCOUNT.password.padEnd(30),
      tolerancia_mas: 100,
      tolerancia_menos: 0,
    },
  ]),

  '/integration/api/Integracion/ObtenerToken': post(['username', 'password'], ({ body, world }) => {
    if (body.username !== ACCOUNT.username || body.password !== ACCOUNT.password)
      throw new Refusal(401, 'wrong user or password');
    const token = randomUUID();
    world.integrationTokens.add(token);
    return { caja_id: TILL.id_caja, access_token: token, expires_in: 3600, refresh_token: randomUUID() };
  }),

  '/integration/api/Pago/ConsultaPago': post(
    ['idClienteOrigen', 'Moneda', 'Monto', ...TILL_KEYS],
    (context) => {
      // The token and the till are checked before the amount, so a request with several mistakes
      // is refused for its token first.
      const { body, world } = checkTill(context);
      if (body.Moneda !== 1 || typeof body.Monto !== 'number' || body.Monto <= 0)
        throw new Refusal(400, 'an amount is a number of colones');
      // The bank knows payers by digits alone: "01-1111-1111" becomes "0111111111". The call can
      // also create transfers, so it is more than a query.
      const transfers = world.customersBank.lookUp(
        String(body.idClienteOrigen).replaceAll('-', ''),
        body.Monto,
      );
      return {
        codRespuesta: 0,
        descripcion: 'Consulta realizada',
        pagos: transfers.map(({ reference, payer, amount, received }) => ({
          numTelefonoDestino: PHONE.replace('-', ''),
          numTelefonoOrigen: '87654321',
          moneda: 1,
          monto: amount,
          idClienteOrigen: payer,
          nombreCliente: 'CLIENTE DE PRUEBA',
          codReferencia: reference,
          codReferenciaBanco: `B${reference}`,
          descripcionSinpe: 'Compra en Quobi',
          fechaRecibido: received.toISOString(),
        })),
      };
    },
  ),

  '/integration/api/Pago/VincularPago': post(['codReferencia', ...TILL_KEYS], (context) => {
    const { body, world } = checkTill(context);
    const transfer = world.customersBank.transfer(body.codReferencia);
    if (!transfer) throw new Refusal(404, 'there is no such transfer');
    // This comes before the charge below, so pairing a transfer twice cannot book its money twice.
    if (transfer.paired) return { codRespuesta: 2, descripcion: 'El pago ya fue vinculado' };
    // With one refusal left, the first attempt finds 1, lowers it to 0 and is put off. The second
    // finds 0 and goes on to pair.
    if (transfer.refusals-- > 0) return { codRespuesta: 5, descripcion: 'El pago aún se está acreditando' };
    transfer.paired = true;
    // What it pays for is known only once the app has recorded it.
    const { reference: id, amount } = transfer;
    // Until the transfer is applied, the audit reports this reference as money kept without a
    // sale.
    world.books.charge({ via: 'sinpe', reference: `transfer ${id}`, amount, months: -1, id });
    return { codRespuesta: 0, descripcion: 'Pago vinculado' };
  }),

  AplicaSinpeQuobi: get(
    [
      'codreferencia',
      'codreferencia_banco',
      'cliente_sinpe',
      'monto',
      'fecharecibo',
      'idcliente_quobi',
      'idordencompra',
      'monto_orden',
      'estarjetaregalo',
      'medio',
      'token?',
    ],
    ({ query, world }) => {
      const booking = world.books.kept('sinpe', query.codreferencia);
      // This also catches a missing booking, whose amount is undefined, and an amount that is no
      // number.
      if (booking?.amount !== Number(query.monto)) throw new Refusal(400, 'no such transfer has been paired');
      // The hours are those of a 12-hour clock: 03:05:00 passes, 15:05:00 and 00:05:00 do not.
      if (!/^\d\d\/\d\d\/\d{4} (0[1-9]|1[0-2]):\d\d:\d\d$/.test(query.fecharecibo))
        throw new Refusal(400, 'the time is not "dd/MM/yyyy hh:mm:ss"');
      // From now on the audit adds this money to the order's other transfers, so one order can be
      // paid by several.
      booking.reference = query.idordencompra;
      return [accepted];
    },
  ),

  BitSinpe_Quobi: get(
    ['codReferencia', 'cliente_sinpe', 'monto', 'idOrden', 'cliente_quobi', 'mensaje', 'medio?', 'token?'],
    () => [accepted],
  ),
};

/**
 * Returns the context it was given, with the caller's own type, so that handlers can check and
 * unpack it in one step.
 */
function checkTill<C extends RequestContext & { body: Record<(typeof TILL_KEYS)[number], unknown> }>(
  context: C,
): C {
  const { headers, body, world } = context;
  const [, token = ''] = /^Bearer (.+)$/.exec(headers.authorization ?? '') ?? [];
  if (!world.integrationTokens.has(token)) throw new Refusal(401, 'unknown token');
  // The till and the cashier may come as numbers or as text, such as 12 or "12", but
  // `CodigoInterno` must be the boolean false.
  const [till, cashier] = [body.IdCaja, body.IdCajero].map(Number);
  if (till !== TILL.id_caja || cashier !== TILL.id_usuario || body.CodigoInterno !== false)
    throw new Refusal(400, 'wrong till or cashier');
  return context;
}
