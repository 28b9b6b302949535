import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { settle, setUpApp, signIn } from '@/testing/app';
import { at } from '@/testing/at';
import { lateResponse, TestShop } from '@/testing/shop';
import { Events } from '@/util/events';
import { StringUtils } from '@/util/string-utils';
import { DEALS_NOTIFICATIONS, GENERAL_NOTIFICATIONS, NotificationService } from './notification-service';
import { ReadMarks } from './read-marks';

let shop: TestShop;
let service: NotificationService;
let session: SessionManagerService;

const resources = () => shop.requests.map(({ resource }) => resource);
const query = (index: number) => StringUtils.objectToQueryString(at(shop.requests, index).fields);
const download = () => service.downloadNotifications();

beforeEach(() => {
  // February has no 31st: a month before 31 March is 3 March, with which the requested period begins.
  vi.useFakeTimers({ now: new Date(2027, 2, 31, 12) });
  ({ shop } = setUpApp());
  shop
    .on('ConsultaNotificaciones', [
      { id_notificacion: 1, leida: 'N' },
      { id_notificacion: 2, leida: null },
      { id_notificacion: '', leida: 'N' },
    ])
    .on('ConsultaNotificacionesOC', [{ id_notificacion: 3, leida: 'S' }])
    .on('Ofertas', [{ id_oferta: 8, leida: false }, { id_oferta: 9 }])
    .on('ArtsXOferta', [{ articulo: 'A1' }]);
  session = TestBed.inject(SessionManagerService);
  signIn();
  service = TestBed.inject(NotificationService);
});

afterEach(() => vi.useRealTimers());

describe('the notices of a customer', () => {
  it('are fetched once a session, list after list', async () => {
    await download();
    await download();
    expect(resources()).toEqual([
      ...['ConsultaNotificaciones', 'ConsultaNotificacionesOC', 'Ofertas', 'ArtsXOferta', 'ArtsXOferta'],
    ]);
    const [from, to] = [new Date(2027, 2, 3, 12).getTime(), new Date(2027, 3, 1).getTime() - 1];
    expect(query(0)).toBe(
      `id_usuario=5&token=77&fecinicio=${from}&fecfin=${to}&tipo=&id_notificacion=&id_oferta=&leida=`,
    );
    expect(query(3)).toBe('token=77&id_oferta=8&id_usuario=5&pagina=');
    expect(service.unread()).toBe(2);
  });

  it('are counted as far as they have come, and only the list that has failed is fetched again', async () => {
    shop
      .on('ConsultaNotificaciones', new Error('down'), [{ id_notificacion: 1, leida: 'N' }])
      .on('Ofertas', [{ id_oferta: 8, leida: 'N' }]);
    await download();
    expect(service.unread()).toBe(1);
    await download();
    expect(service.unread()).toBe(2);
    expect(shop.sent('Ofertas')).toHaveLength(1);
  });

  it('are fetched again after more than a minute away, also where that interrupts the first time', async () => {
    const late = lateResponse();
    shop.on('Ofertas', late.response, []);
    const interrupted = download();
    await expect.poll(resources).toContain('Ofertas');
    const news = [3, 2, 1].map((id) => ({ id_notificacion: id, leida: 'N' }));
    shop.on('ConsultaNotificaciones', news);
    const comeBack = async (away: number) => {
      TestBed.inject(Events).publish(AppConfig.event.APP_PLATFORM_RESUME, away);
      await settle();
    };
    await comeBack(61_000);
    late.give([]);
    await interrupted;
    await settle();
    expect(service.unread()).toBe(3);

    shop.on('ConsultaNotificaciones', []);
    await comeBack(59_000);
    expect(service.unread()).toBe(3);
  });

  it('stay when they cannot be fetched again, and what was seen meanwhile is not unread again', async () => {
    await download();
    const late = lateResponse();
    shop
      .on('ConsultaNotificaciones', late.response)
      .on('Ofertas', new Error('down'))
      .on('MarcaLeidaNotif', null);
    TestBed.inject(Events).publish(AppConfig.event.APP_PLATFORM_RESUME, 61_000);
    await settle();
    const marks = TestBed.inject(ReadMarks);
    await Promise.all([1, 2].map(() => marks.markAllAsRead(GENERAL_NOTIFICATIONS)));
    expect(shop.sent('MarcaLeidaNotif')).toHaveLength(1);
    late.give([1, 4].map((id) => ({ id_notificacion: id, leida: 'N' })));
    await settle();
    expect(service.getStoredNotifications(GENERAL_NOTIFICATIONS)).toMatchObject([
      { uniqueId: '1', read: 'S' },
      { uniqueId: '4', read: 'N' },
    ]);
    expect(service.getStoredNotifications(DEALS_NOTIFICATIONS)).toHaveLength(2);
  });

  it('are not gone after one blank answer', async () => {
    await download();
    shop.on('ConsultaNotificaciones', [], [{ id_notificacion: 4, leida: 'N' }]);
    await service.refresh();
    expect(service.getStoredNotifications(GENERAL_NOTIFICATIONS)).toMatchObject([{ uniqueId: '4' }]);
  });

  it('name every offer, and fetch only those products again that have not come yet', async () => {
    shop.on('ArtsXOferta', new Error('down'), [{ articulo: 'A1' }], [{ articulo: 'A2' }]);
    await download();
    expect(service.getStoredNotifications(DEALS_NOTIFICATIONS)).toMatchObject([
      { uniqueId: '8', details: undefined },
      { uniqueId: '9', details: [{ productCode: 'A1' }] },
    ]);

    shop.on(
      'Ofertas',
      [10, 9, 8].map((id) => ({ id_oferta: id, titulo: 'Hoy' })),
    );
    TestBed.inject(Events).publish(AppConfig.event.APP_PLATFORM_RESUME, 61_000);
    await settle();
    expect(service.getStoredNotifications(DEALS_NOTIFICATIONS)).toMatchObject(
      ['A2', 'A1', 'A2'].map((productCode) => ({ titulo: 'Hoy', details: [{ productCode }] })),
    );
    expect(shop.sent('ArtsXOferta').map((fields) => fields['id_oferta'])).toEqual(['8', '9', '10', '8']);
  });

  it('are fetched again when the network returns and the session is restored', async () => {
    await download();
    await session.getSession().save();
    await session.getSession().restore();
    await download();
    expect(service.unread()).toBe(2);
    expect(shop.sent('ArtsXOferta')).toHaveLength(2);
  });

  it('are gone with the session, also those still under way, and the next customer has their own', async () => {
    const late = lateResponse();
    shop.on('Ofertas', late.response, [{ id_oferta: 8, leida: 'N' }]);
    const interrupted = download();
    await expect.poll(resources).toContain('Ofertas');
    void session.getSession().reset();
    late.give([{ id_oferta: 8, leida: 'N' }]);
    await interrupted;
    expect(service.unread()).toBe(0);

    signIn({ userId: 6, token: 78 });
    shop.on('ConsultaNotificaciones', []);
    await download();
    expect(service.unread()).toBe(1);
    expect(shop.sent('ArtsXOferta').at(-1)).toMatchObject({ id_usuario: '6' });
  });
});
