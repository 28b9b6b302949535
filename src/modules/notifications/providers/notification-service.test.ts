import { TestBed } from '@angular/core/testing';
import { defer } from 'rxjs';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { restClient } from '@/testing/rest-client';
import { Events } from '@/util/events';
import { RESTClient } from '@/util/rest-client';
import { NotificationService } from './notification-service';

const { event } = AppConfig;

/** What the shop answers, by resource. */
let answers: Record<string, unknown>;
let asked: string[];
let counts: number[];
let service: NotificationService;
let session: SessionManagerService;

const get = (resource: string, query: string) =>
  defer(async () => {
    asked.push(`${resource}?${query}`);
    if (answers[resource] instanceof Error) throw answers[resource];
    return answers[resource];
  });
const resources = () => asked.map((request) => request.split('?')[0]);
const download = async () => {
  service.downloadNotifications();
  await vi.advanceTimersByTimeAsync(5000);
};

beforeEach(() => {
  // The month before has no 31st.
  vi.useFakeTimers({ now: new Date(2027, 2, 31, 12) });
  answers = {
    ConsultaNotificaciones: [
      { id_notificacion: 1, leida: 'N' },
      { id_notificacion: 2, leida: null },
      { id_notificacion: '', leida: 'N' },
    ],
    ConsultaNotificacionesOC: [{ id_notificacion: 3, leida: 'S' }],
    Ofertas: [{ id_oferta: 8, leida: 'N' }, { id_oferta: 9 }],
    ArtsXOferta: [{ articulo: 'A1' }],
  };
  asked = [];
  counts = [];
  TestBed.configureTestingModule({ providers: [{ provide: RESTClient, useValue: restClient({ get }) }] });
  session = TestBed.inject(SessionManagerService);
  session.getSession().setPrincipal({ userId: 5, token: 77 });
  service = TestBed.inject(NotificationService);
  TestBed.inject(Events)
    .on(event.NOTIFICATIONS_PROCESSED)
    .subscribe((count) => counts.push(count));
});

afterEach(() => vi.useRealTimers());

describe('the notices of a customer', () => {
  it('are fetched once a session, list after list, and counted each time', async () => {
    await download();
    await download();
    expect(resources()).toEqual([
      ...['ConsultaNotificaciones', 'ConsultaNotificacionesOC', 'Ofertas', 'ArtsXOferta', 'ArtsXOferta'],
    ]);
    const [from, to] = [new Date(2027, 2, 3, 12).getTime(), new Date(2027, 2, 31, 12).getTime()];
    expect(asked[0].split('?')[1]).toBe(
      `id_usuario=5&token=77&fecinicio=${from}&fecfin=${to}&tipo=&id_notificacion=&id_oferta=&leida=`,
    );
    expect(asked[3]).toBe('ArtsXOferta?token=77&id_oferta=8&id_usuario=5&pagina=');
    expect(counts).toEqual([2, 2]);
  });

  it('are fetched again after a failure', async () => {
    answers['Ofertas'] = new Error('down');
    await download();
    expect(counts).toEqual([]);
    answers['Ofertas'] = [];
    await download();
    expect(counts).toEqual([1]);
  });

  it('are gone with the session, also those still under way, and the next customer has their own', async () => {
    await download();
    service.downloadNotifications();
    session.getSession().reset().subscribe();
    await vi.advanceTimersByTimeAsync(5000);
    expect(counts).toEqual([2, 0]);

    session.getSession().setPrincipal({ userId: 6, token: 78 });
    answers['ConsultaNotificaciones'] = [];
    await download();
    expect(counts).toEqual([2, 0, 1]);
  });
});
