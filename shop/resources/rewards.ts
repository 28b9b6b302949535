/*
 * Answers the requests about friend codes, invitations, coupons, points and promotion banners, and
 * serves two small web pages. Much of it is fixed data with dates counted from `OPENED`; the
 * friend code comes from the customer, and the earned coupons depend on the orders in the world.
 * The handlers store nothing themselves: checking a code or inviting a friend only tests the
 * request and answers it.
 */
import { DAY, OPENED } from '../clock';
import { posterPicture } from '../pictures';
import { type Resources, Page, Refusal, get } from '../resource';
import { friendCode } from '../state/codes';
import { SESSION_KEYS, accepted, orBlank, refused } from './rows';

/**
 * Used both by `ConsultaTyC_IA` and by the invitation page, so that the two show the same
 * conditions.
 */
const TERMS =
  'El descuento de ₡5,000 vale una vez, en el primer pedido de una cuenta nueva, con ₡25,000 o más en productos.';

/**
 * Makes a resource that needs no parameters and answers with HTML instead of rows. Title and text
 * go into the markup as they stand, so a "<" in them would start a tag.
 */
const webPage = (title: string, text: string) =>
  get(
    [],
    () =>
      new Page(
        'text/html',
        `<!doctype html><meta charset="utf-8"><title>Quobi</title><h1>${title}</h1><p>${text}</p>`,
      ),
  );

/** Referrals, invitations, points and promotions. */
export const rewards: Resources = {
  ConsultaCodigoRA: get(SESSION_KEYS, ({ customer }) => [
    {
      CodRA: friendCode(customer).text,
      Texto1:
        '<h2 style="font-size:20px;color:#002856">Regale ₡5,000 y gane un descuento</h2><p>Por cada amigo que haga su primera compra.</p>',
      Texto2:
        '<p>Comparta su código. Cuando su amigo reciba su <b>primer pedido</b>, usted recibe un cupón.</p>',
    },
  ]),
  ConsultaMontoRA: get(SESSION_KEYS, ({ customer }) => [{ MonRA: friendCode(customer).amount }]),
  ConsultaTyC_IA: get(SESSION_KEYS, () => [{ descripcion: 'Invite a un amigo', tyc: TERMS }]),

  /** Whoever has bought here has earned two, which the cart accepts. */
  ConsultaCuponesRA: get(SESSION_KEYS, ({ customer, world }) => {
    // One order of the customer in any status but 'REC' is enough; a customer whose orders are all
    // 'REC' has earned nothing yet.
    const hasBought = world.orders.some(({ owner, status }) => owner === customer.id && status !== 'REC');
    const coupons = [
      { Cupon: 'MENOS2000', Vence: OPENED + 12 * DAY },
      { Cupon: 'ENVIOGRATIS', Vence: OPENED + 30 * DAY },
    ];
    // Without a purchase the answer is one row with a blank `Cupon` and `Vence`, not an empty
    // list.
    return orBlank(hasBought ? coupons : [], ['Cupon', 'Vence']);
  }),

  ActualizaCodIA: get(['id_usuario', 'cupon', 'token'], ({ customer, query }) => [
    query.cupon === friendCode(customer).text ? accepted : refused('El código no es suyo'),
  ]),

  InvitarAmigo: get([...SESSION_KEYS, 'nombre', 'correo'], ({ customer, query }) => {
    // An empty name or an address without "@" is refused; beyond that the address is not examined.
    if (!query.nombre || !query.correo.includes('@')) throw new Refusal(400, 'nobody to invite');
    return [{ estado: 0, mensaje: `Invitación de ${customer.profile.nombre} enviada` }];
  }),

  ConsultaActPromociones: get(SESSION_KEYS, () => [
    {
      enviogratis: 'S',
      enviogratisbanner: posterPicture({
        headline: 'Envío gratis',
        icons: ['delivery-truck'],
        colour: '#2471a3',
      }),
      id_categoriaEG: '10',
      tarjetaregalo: 'N',
      recomendarunamigo: 'N',
      descuentoproximacompra: 'N',
      descuentocontimercarrito: 'N',
    },
  ]),
  ConsultaPuntos: get(SESSION_KEYS, () => [{ puntos: 600, fechapuntos: OPENED }]),
  ConsultaCupones: get(SESSION_KEYS, () => [
    { codigo: 'QUOBI10', descripcion: '10 % de descuento', fechavencimiento: OPENED + 30 * DAY, estado: 'A' },
  ]),

  '/web/': webPage('Invite a un amigo', TERMS),
  '/web/download-app': webPage('Descargue Quobi', 'Búsquela en la tienda de aplicaciones de su teléfono.'),
};
