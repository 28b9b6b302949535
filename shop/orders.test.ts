import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';

import { DAY, HOUR, atHour, workingDaysAfter } from './clock';
import { STEP_TIME, seedOrders, stepsOf } from './state/orders';
import { testShop } from './test-client';

const openWorld = testShop();
let shop: ReturnType<typeof openWorld>;
let world = 0;

beforeEach(() => {
  shop = openWorld(`orders-${++world}`);
});

/** There are two of it. */
const CHARGER = '0100047';

const unitsLeft = async () =>
  (await shop.rows('ConsultaArticuloswebv2', { articulo: CHARGER }))[0]?.['udsdisponibles'];

/** A customer whose cart holds both chargers and nothing else. */
async function buyer(email: string, password: string) {
  const session = await shop.signIn(email, password);
  const order = async () => (await shop.rows('ConsultaOC', { ...session, estado: 'REC' }))[0] ?? {};
  const own = { ...session, id_ordencompra: Number((await order())['id_ordencompra']) };
  const send = async (resource: string, values = {}) =>
    (await shop.rows(resource, { ...own, ...values }))[0]?.['estado'];
  for (const { articulo } of await shop.rows('ConsultaDetOC', own))
    await send('EliminaDetOC', { articulo, cantidad: 1 });
  const line = { articulo: CHARGER, cantidad: 2, precio: 12_028.32, impuesto: 3127.36, totallinea: 27_184 };
  await send('AgregaDetOC', line);
  return { own, order, send, change: (resource: string) => send(resource, line) };
}

const ONE_CHARGER = {
  articulo: CHARGER,
  cantidad: 1,
  precio: 12_028.32,
  impuesto: 1563.68,
  totallinea: 13_592,
};

const delivery = { id_flete: 1, costoentrega: 2500, id_direccion: 501 };
const placing = { ...delivery, estado: 'PROC', pagada: 'S', metodopago: 'efectivo' };

test('what one customer has reserved is gone for another, until it is released or expires', async () => {
  const first = await buyer('cliente@quobi.test', 'Cliente1');
  const second = await buyer('rapida@quobi.test', 'Rapida12');
  expect([await first.change('ReservaArticulo'), await second.change('ReservaArticulo')]).toEqual([0, 1]);
  expect(await unitsLeft()).toBe(0);

  await first.change('LiberaArticulo');
  expect(await second.change('ReservaArticulo')).toBe(0);

  await shop.steer({ expireReservations: true });
  expect(await unitsLeft()).toBe(2);
  expect(await second.order()).toMatchObject({ TiempoVencido: 'S' });
});

test('an order is placed once, and only with its right total', async () => {
  const { own, change, send, order } = await buyer('cliente@quobi.test', 'Cliente1');
  await change('ReservaArticulo');
  expect((await shop.get('ModificarOC', { ...own, ...placing, total: 27_184 })).status).toBe(400);

  const place = () => send('ModificarOC', { ...placing, total: 29_684 });
  expect([await place(), await place(), await change('LiberaArticulo')]).toEqual([0, 0, 1]);
  expect(await unitsLeft()).toBe(0);
  expect(await order()).toEqual({});
});

test.each([
  ['QUOBI10', 'accepted', 0, 26_966],
  ['TECNO15', 'accepted', 0, 25_606],
  ['MENOS2000', 'accepted', 0, 27_684],
  ['ENVIOGRATIS', 'accepted', 0, 27_184],
  ['A1B2C3', 'accepted', 0, 24_684],
  ['AMIGO1010', 'refused', 1, 29_684],
])(
  'the discount code %s is %s with status %i; the order then costs %i, and 29684 after a save without the code',
  async (code, _, status, total) => {
    const { send, order } = await buyer('cliente@quobi.test', 'Cliente1');
    const save = () => send('ModificarOC', { ...delivery, estado: 'REC' });
    await save();
    expect(await send('APLICACUPON', { codCanje: code })).toBe(status);
    expect(await order()).toMatchObject({ total });
    await save();
    expect(await order()).toMatchObject({ total: 29_684, cupon: null });
  },
);

test('each step of an order is a new notice, unread, and that of the step before can still be marked as read', async () => {
  const { own, send } = await buyer('rapida@quobi.test', 'Rapida12');
  await send('ModificarOC', { ...placing, total: 29_684 });
  const unread = async () => {
    const notices = await shop.rows('ConsultaNotificacionesOC', own);
    return notices.filter(({ leida }) => leida === 'N').map(({ id_notificacion: id }) => Number(id));
  };
  const [placed = 0] = await unread();

  vi.setSystemTime(Date.now() + STEP_TIME);
  onTestFinished(() => void vi.useRealTimers());
  expect(await send('MarcaLeidaNotif', { id_notificacion: placed })).toBe(0);
  expect(await unread()).toEqual([expect.any(Number)]);
});

test('a parcel by post can be followed as soon as the order is placed, and is delivered on the day of its last step', async () => {
  const { own, send } = await buyer('cliente@quobi.test', 'Cliente1');
  const byPost = { id_flete: 4, costoentrega: 3390, envia: 'CCR', fechaentrega: Date.now() + 5 * DAY };
  await send('ModificarOC', { ...placing, ...byPost, total: 30_574 });
  const [order] = await shop.rows('ConsultaOC', { ...own, estado: 'PROC' });
  const answer = await shop.get('TrazabilidadPedidos', {
    ...own,
    NumeroEnvio: String(order?.['rastreoCCR']),
  });
  const { listadoField } = (await answer.json()) as { listadoField: string };
  expect(JSON.parse(listadoField)).toHaveLength(1);

  await shop.steer({ deliverOrders: true });
  const steps = await shop.rows('SeguimientoOC', own);
  const [delivered] = await shop.rows('ConsultaOC', { ...own, estado: 'ENT' });
  expect(delivered?.['fechaentrega']).toBe(String(steps.at(-1)?.['fecha']));
});

test('at whatever hour of the week the shop starts, its past orders have no step in the future, and none is late', () => {
  onTestFinished(() => void vi.useRealTimers());
  const faults = [];
  for (let hour = 0; hour < 7 * 24; hour++) {
    const now = Date.parse('2027-01-03T00:30-06:00') + hour * HOUR;
    vi.setSystemTime(now);
    for (const order of seedOrders().filter(({ status }) => status !== 'REC')) {
      const last = stepsOf(order).at(-1)?.time ?? NaN;
      const promised = atHour(0, Number(order.details['fechaentrega']));
      const isLate = (order.status === 'ENT' ? last : now) >= promised + DAY;
      if (!(last <= now) || isLate) faults.push([new Date(now), order.id]);
    }
  }
  expect(faults).toEqual([]);
});

test.each([
  ['a friend', 2, 0, 'AMIGO1001'],
  ['a friend', 1, 1, 'AMIGO1001'],
  ['the customer themselves', 2, 1, 'AMIGO1010'],
])(
  'the code of %s, on a first order of %i of the chargers, gets the status %i',
  async (_, units, status, codCanje) => {
    const { send } = await buyer('rapida@quobi.test', 'Rapida12');
    if (units === 1) await send('ModificaDetOC', ONE_CHARGER);
    expect(await send('APLICACUPON', { codCanje })).toBe(status);
  },
);

test.each([
  ['QUOBI10', null],
  ['AMIGO1001', null],
  ['A1B2C3', 'A1B2C3'],
])(
  'after one of two chargers has gone, an order with the code %s has the code %s',
  async (codCanje, cupon) => {
    const { change, order, send } = await buyer('rapida@quobi.test', 'Rapida12');
    await send('APLICACUPON', { codCanje });
    await change('ModificaDetOC');
    expect(await order()).toMatchObject({ cupon: codCanje });
    await send('ModificaDetOC', ONE_CHARGER);
    expect(await order()).toMatchObject({ cupon });
  },
);

test('a gift card pays one order, and nobody else can use it during the checkout', async () => {
  const first = await buyer('cliente@quobi.test', 'Cliente1');
  const second = await buyer('rapida@quobi.test', 'Rapida12');
  const apply = ({ send }: typeof first) => send('APLICACUPON', { codCanje: 'A1B2C3' });
  await first.change('ReservaArticulo');
  expect([await apply(first), await apply(second)]).toEqual([0, 1]);

  await shop.steer({ expireReservations: true });
  expect(await apply(second)).toBe(0);
  expect(await first.order()).toMatchObject({ cupon: null, descuento: 0 });
  await second.send('ModificarOC', { ...placing, id_direccion: 511, cupon: 'A1B2C3', total: 24_684 });
  expect(await second.order()).toEqual({});
  expect(await apply(first)).toBe(1);
});

test('the postal service tells the time of Costa Rica', async () => {
  const order = { ...(await shop.signIn()), id_ordencompra: 800_092 };
  const steps = await shop.rows<{ fecha: number }>('SeguimientoOC', order);
  const answer = await shop.get('TrazabilidadPedidos', { ...order, NumeroEnvio: 'PY000800092CR' });
  const { listadoField } = (await answer.json()) as { listadoField: string };
  const events: { FECHA_HORA: string }[] = JSON.parse(listadoField);
  const [, day, month, year, clock] =
    /^(\d\d)\/(\d\d)\/(\d{4}) (\d\d:\d\d [AP]M)$/.exec(String(events.at(-1)?.FECHA_HORA)) ?? [];
  const toMinutes = (time = NaN) => Math.floor(time / 60_000);
  expect(toMinutes(Date.parse(`${month}/${day}/${year} ${clock} GMT-0600`))).toBe(
    toMinutes(steps.at(-1)?.fecha),
  );
});

test.each([
  ['2026-12-31T12:00', 3, '2027-01-04T12:00'],
  ['2027-01-02T20:00', 1, '2027-01-04T20:00'],
  ['2027-01-03T08:00', 6, '2027-01-09T08:00'],
])('what is sent on %s and takes %i working days arrives on %s', (sent, days, arrival) => {
  const inCostaRica = (time: string) => Date.parse(`${time}-06:00`);
  expect(workingDaysAfter(inCostaRica(sent), days)).toBe(inCostaRica(arrival));
});
