/*
 * Serves the texts of the refund policy and the reasons for a refund, and lets customers open
 * refunds, list them and add photos. A refund keeps references to its order and its order line:
 * ownership is read from the order, and the units already returned are counted on the line.
 * `AgregarOrdenDev` has to come first, because the photos are sent with the id that it returns.
 */
import { productByCode } from '../catalogue';
import { type Resources, Refusal, get, post } from '../resource';
import type { Refund } from '../state/refunds';
import { orderNamed } from './order-rows';
import { SESSION_KEYS, accepted, orBlank } from './rows';

const SUBJECT_KEYS = [...SESSION_KEYS, 'id_tema'] as const;

/**
 * Opening and listing refunds share these keys, though each reads only some: `fecini` and `fecfin`
 * matter to the listing alone, `articulo`, `id_motivo` and `cantidad` to the opening.
 */
const REFUND_KEYS = [
  ...SESSION_KEYS,
  'id_ordencompra',
  'articulo',
  'id_motivo',
  'comentario',
  'fecha',
  'cantidad',
  'fecini',
  'fecfin',
  'id_devolucion',
  'imagen',
] as const;

/** Subjects and reasons are numbered from 1. */
const POLICIES = [
  {
    subject: 'Satisfacción garantizada',
    paragraphs: [
      'Si un producto llega <b>dañado, incompleto o distinto</b> del que pidió, le devolvemos su dinero.',
      'Adjunte fotos del producto y de su empaque para que revisemos su caso más rápido.',
    ],
  },
  {
    subject: 'Plazos para solicitar una devolución',
    paragraphs: [
      'Puede solicitarla para los pedidos entregados en los <b>últimos 60 días</b>.',
      'Revisamos cada solicitud en 48 horas hábiles.',
    ],
  },
  {
    subject: 'Productos que no admiten devolución por cambio de opinión',
    paragraphs: ['<ul><li>Alimentos frescos</li><li>Ropa interior</li><li>Cosméticos abiertos</li></ul>'],
  },
  {
    subject: 'Reembolsos',
    paragraphs: [
      'El dinero vuelve por el mismo medio con el que pagó.',
      'En una tarjeta puede tardar de 5 a 10 días hábiles en verse.',
    ],
  },
];

/**
 * A refund stores the number of its reason, which is the position here plus one. Add new reasons
 * at the end, or the stored numbers come to mean other texts.
 */
const REASONS = [
  'El producto llegó dañado',
  'El producto no funciona',
  'Recibí un producto distinto del que pedí',
  'Faltan piezas o accesorios que aparecen en la descripción del producto',
  'Ya no lo necesito',
];

/**
 * Flattens the order and the line into plain fields. `mensaje` stays blank for a refund that
 * exists; a quantity that is too high is answered with a text there and the id 0.
 */
const refundRow = ({ id, order, line, quantity, reason, comment, requested, status }: Refund) => ({
  id_devolucion: id,
  id_ordencompra: order.id,
  articulo: line.product.code,
  descripcion: line.product.name,
  id_motivo: reason,
  comentario: comment,
  fecha: requested,
  cantidad: quantity,
  estado: status,
  mensaje: '',
});

export const refunds: Resources = {
  ConsultaTemasDev: get(SUBJECT_KEYS, () =>
    POLICIES.map(({ subject }, index) => ({ id_tema: index + 1, descripcion: subject })),
  ),

  ConsultaDetTemasDev: get(SUBJECT_KEYS, ({ query }) => {
    const id_tema = Number(query.id_tema);
    // "0", "5" and "abc" look up the indexes -1, 4 and NaN, none of which has an entry, so this
    // one lookup covers every bad number.
    const policy = POLICIES[id_tema - 1];
    if (!policy) throw new Refusal(404, `there is no subject "${query.id_tema}"`);
    return policy.paragraphs.map((detalle) => ({ id_tema, detalle }));
  }),

  ConsultaMotDev: get(SESSION_KEYS, () =>
    REASONS.map((descripcion, index) => ({ id_motivo: index + 1, descripcion })),
  ),

  AgregarOrdenDev: get(REFUND_KEYS, (context) => {
    const { query, world } = context;
    const order = orderNamed(context, query.id_ordencompra);
    const product = productByCode(query.articulo);
    // Products are compared by identity. An unknown article leaves `product` empty, which matches
    // no line and so ends in the 404 below.
    const line = order.lines.find((line) => line.product === product);
    const [quantity, reason, requested] = [
      Number(query.cantidad),
      Number(query.id_motivo),
      Number(query.fecha),
    ];
    if (order.status !== 'ENT' || !line)
      throw new Refusal(404, `"${query.articulo}" was not delivered with this order`);
    if (!REASONS[reason - 1]) throw new Refusal(404, `there is no reason "${query.id_motivo}"`);
    // Written as a negation so that NaN, from a text that is no number, is refused too.
    if (!(requested > 0)) throw new Refusal(400, '"fecha" is the time in milliseconds');
    if (!Number.isInteger(quantity) || quantity < 1) throw new Refusal(400, '"cantidad" counts from 1');
    // Of a line of 3 units with 1 returned, 2 more can go back; asking for 3 makes 4 and is turned
    // down. This is answered with a row and not thrown, so the customer gets a message to read.
    if (line.returned + quantity > line.quantity)
      return [{ id_devolucion: 0, mensaje: 'La cantidad supera las unidades que quedan por devolver' }];

    // Counted only after all the checks, since a refusal thrown later would leave units marked as
    // returned without a refund.
    line.returned += quantity;
    const refund: Refund = {
      id: world.nextId(),
      order,
      line,
      quantity,
      reason,
      comment: query.comentario,
      requested,
      status: 'Solicitada',
      photos: [],
    };
    // The newest goes to the front, and the listing keeps that order.
    world.refunds.unshift(refund);
    return [refundRow(refund)];
  }),

  ConsultaDetOrdDev: get(REFUND_KEYS, ({ customer, query, world }) => {
    // Both ends of the period are included. A bound that is no number makes its comparison false
    // for all refunds and leads to the blank row.
    const rows = world.refunds
      .filter(({ order }) => order.owner === customer.id)
      .filter(({ requested }) => requested >= Number(query.fecini) && requested <= Number(query.fecfin))
      .map(refundRow);
    return orBlank(rows, ['id_devolucion', 'id_ordencompra', 'descripcion', 'fecha', 'cantidad', 'estado']);
  }),

  AgregaImagenOrdenDev: post([...SESSION_KEYS, 'id_devolucion', 'imagen'], ({ body, customer, world }) => {
    // The id is compared without conversion, so the body has to carry it in the type that the
    // refund has. Another customer's refund gives the same 404 as one that does not exist.
    const refund = world.refunds.find(
      ({ id, order }) => id === body.id_devolucion && order.owner === customer.id,
    );
    if (!refund) throw new Refusal(404, `this customer has no refund "${body.id_devolucion}"`);
    const photo = String(body.imagen);
    if (!photo.startsWith('data:image/jpeg;base64,'))
      throw new Refusal(400, '"imagen" is a JPEG as a data URL');
    // The data URL is kept whole, with its prefix, after the photos sent before.
    refund.photos.push(photo);
    return [accepted];
  }),
};
