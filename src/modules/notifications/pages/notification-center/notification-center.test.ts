/*
 * Checks the order in which the notification centre requests its three lists. The shop's answers
 * are held back and given one by one, so a request that does not wait for the one before it shows
 * up at once.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import {
  NotificationService,
  ORDERS_NOTIFICATIONS,
} from '@/modules/notifications/providers/notification-service';
import { openScreen, settle, setUpApp, signIn } from '@/testing/app';
import { lateResponse } from '@/testing/shop';
import { NotificationCenterPage } from './notification-center';

it('asks for one list at a time and for the visible one first, also when the home asks for all of them', async () => {
  const { shop } = setUpApp();
  // The order of this array is the order expected of the requests: the orders list comes first
  // because its tab is the visible one.
  const responses = ['ConsultaNotificacionesOC', 'ConsultaNotificaciones', 'Ofertas'].map((resource) => {
    const { response, give } = lateResponse();
    shop.on(resource, response);
    return { resource, give };
  });
  signIn();
  const service = TestBed.inject(NotificationService);
  // The centre opens on the first tab with an unread notice.
  const unread = { uniqueId: '8', read: 'N', message: 'Pedido', titulo: null, image: null };
  // Stored before the screen opens, since the page chooses its tab while it is being created.
  service.storeNotifications(ORDERS_NOTIFICATIONS, [unread]);
  await openScreen(NotificationCenterPage);
  void service.downloadNotifications();
  // In round one, exactly one request may have gone out, in round two two, and so on. Each answer
  // lets the next request go.
  for (const [index, { give }] of responses.entries()) {
    await settle();
    const expected = responses.slice(0, index + 1).map(({ resource }) => resource);
    expect(shop.requests.map(({ resource }) => resource)).toEqual(expected);
    give([{ id_notificacion: 8 }]);
  }
});
