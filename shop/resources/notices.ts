import { notices as news } from '../catalogue/data/notices';
import { DAY, OPENED, atHour } from '../clock';
import { posterPicture } from '../pictures';
import { type RequestContext, type Resources, Refusal, get } from '../resource';
import { type Order, stepsOf } from '../state/orders';
import { SESSION_KEYS, accepted } from './rows';

export const NOTICE_KEYS = [
  'id_usuario',
  'token',
  'fecinicio',
  'fecfin',
  'tipo',
  'id_notificacion',
  'id_oferta',
  'leida',
] as const;

interface Notice {
  id: number;
  kind: 'general' | 'offers' | 'points' | 'orders';
  date: number;
  title?: string;
  text: string;
  image?: string;
  /** The customer read it before the shop was started. */
  isRead?: boolean;
}

const ORDER_NEWS: Record<Order['status'], string> = {
  REC: '',
  PROC: 'ya está facturado',
  ALISTO: 'se está alistando',
  EMP: 'está empacado',
  RUTA: 'va en camino',
  ENT: 'fue entregado. ¡Que lo disfrute!',
};

const TYPES = [
  'Noticias de Quobi',
  'Novedades y promociones',
  'Estado de mis pedidos',
  'Puntos y recompensas',
];

/** The app has to send these back as it got them. */
const OWN_SETTINGS = {
  notificacionespn: 'S',
  notificacionespd: 'N',
  notificacionespp: 'S',
  notificacionespyp: 'N',
};
const SETTINGS_KEYS = [...SESSION_KEYS, ...Object.keys(OWN_SETTINGS), 'configuracion'];

export const notices: Resources = {
  ConsultaNotificaciones: noticesOf('general'),
  ConsultaNotificacionesOC: noticesOf('orders'),
  ConsultaNotificacionesPG: noticesOf('points'),
  ConsultaNotificacionesOfertas: noticesOf('offers'),

  ConsultaTipoNotificaciones: get(SESSION_KEYS, () =>
    TYPES.map((descripcion, index) => ({ id_tiponotificacion: index + 1, descripcion })),
  ),

  ConsultaConfNotif: get(SETTINGS_KEYS, ({ customer }) => [
    { ...OWN_SETTINGS, configuracion: customer.noticeSettings ?? '1$S,2$S,3$S,4$N,', ...accepted },
  ]),

  ModificaConfNotif: get(SETTINGS_KEYS, ({ customer, query }) => {
    if (Object.entries(OWN_SETTINGS).some(([key, value]) => query[key] !== value))
      throw new Refusal(400, "the shop's own settings were changed");
    if (!/^(\d+\$[SN],)+$/.test(query['configuracion'] ?? '')) throw new Refusal(400, 'unreadable settings');
    customer.noticeSettings = query['configuracion'];
    return [accepted];
  }),

  MarcaLeidaNotif: get(NOTICE_KEYS, (context) => {
    const { id_notificacion: id } = context.query;
    const notice = noticesFor(context).find((notice) => notice.id === Number(id));
    if (!notice) throw new Refusal(404, `the customer has no notice "${id}"`);
    context.customer.read.add(notice.id);
    return [accepted];
  }),
};

/** Those of the requested period, the latest first. */
function noticesOf(kind: Notice['kind']) {
  return get(NOTICE_KEYS, (context) => {
    const [from, to] = [Number(context.query.fecinicio), Number(context.query.fecfin) || Infinity];
    return noticesFor(context)
      .filter((notice) => notice.kind === kind && from <= notice.date && notice.date <= to)
      .sort((a, b) => b.date - a.date)
      .map(({ id, date, title, text, image, isRead }) => ({
        id_notificacion: id,
        tipo: null,
        fecha: date,
        titulo: title ?? null,
        mensaje: text,
        imagen: image ?? null,
        multimedio: 'imagen',
        leida: isRead || context.customer.read.has(id) ? 'S' : 'N',
        estado: null,
      }));
  });
}

function noticesFor({ customer, world }: RequestContext): Notice[] {
  const orders = world.orders.filter(({ owner }) => owner === customer.id);
  return [
    ...news.map(({ daysAgo, picture, ...notice }) => ({
      ...notice,
      date: Math.min(OPENED, atHour(8, OPENED - daysAgo * DAY)),
      ...(picture && { image: posterPicture(picture) }),
    })),
    ...orders.flatMap(stepsAsNotices),
  ];
}

/** Each step has an id of its own: it is unread although the customer has read the notices of the earlier steps. */
const stepsAsNotices = (order: Order): Notice[] =>
  stepsOf(order)
    .filter(({ status }) => status !== 'REC')
    .map(({ status, time }, index) => ({
      id: order.id * 10 + index,
      kind: 'orders',
      date: time,
      text: `Su pedido ${order.id} ${ORDER_NEWS[status]}`,
      isRead: !order.moving && status !== order.status,
    }));
