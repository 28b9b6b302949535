import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { setUpApp, signIn } from '@/testing/app';
import { at } from '@/testing/at';
import { lateResponse, TestShop } from '@/testing/shop';
import { StringUtils } from '@/util/string-utils';
import { DEALS_NOTIFICATIONS, NotificationService } from './notification-service';

let shop: TestShop;
let service: NotificationService;
let session: SessionManagerService;

const resources = () => shop.requests.map(({ resource }) => resource);
const query = (index: number) => StringUtils.objectToQueryString(at(shop.requests, index).fields);
const download = () => service.downloadNotifications();

beforeEach(() => {
  // The month before has no 31st.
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
    const [from, to] = [new Date(2027, 2, 3, 12).getTime(), new Date(2027, 2, 31, 12).getTime()];
    expect(query(0)).toBe(
      `id_usuario=5&token=77&fecinicio=${from}&fecfin=${to}&tipo=&id_notificacion=&id_oferta=&leida=`,
    );
    expect(query(3)).toBe('token=77&id_oferta=8&id_usuario=5&pagina=');
    expect(service.unread()).toBe(2);
  });

  it('are counted as far as they have come, and fetched again after a failure', async () => {
    shop.on('Ofertas', new Error('down'), [{ id_oferta: 8, leida: 'N' }]);
    await download();
    expect([service.status(), service.unread()]).toEqual(['failed', 1]);
    await download();
    expect([service.status(), service.unread()]).toEqual(['started', 2]);
  });

  it('name every offer, also one whose products cannot be read', async () => {
    shop.on('ArtsXOferta', new Error('down'), [{ articulo: 'A1' }]);
    await download();
    expect(service.getStoredNotifications(DEALS_NOTIFICATIONS)).toMatchObject([
      { uniqueId: '8', details: [] },
      { uniqueId: '9', details: [{ productCode: 'A1' }] },
    ]);
  });

  it('are fetched again when the network returns and the session is restored', async () => {
    await download();
    await session.getSession().save();
    await session.getSession().restore();
    await download();
    expect(service.unread()).toBe(2);
  });

  it('are gone with the session, also those still under way, and the next customer has their own', async () => {
    const late = lateResponse();
    shop.on('Ofertas', late.response, [{ id_oferta: 8, leida: 'N' }]);
    const interrupted = download();
    await expect.poll(resources).toContain('Ofertas');
    void session.getSession().reset();
    late.give([{ id_oferta: 7, leida: 'N' }]);
    await interrupted;
    expect(service.unread()).toBe(0);

    signIn({ userId: 6, token: 78 });
    shop.on('ConsultaNotificaciones', []);
    await download();
    expect(service.unread()).toBe(1);
  });
});
