/*
 * Visits the page twice, the second time with a failing request, and checks both queries and the
 * list that remains.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { openScreen, setUpApp, signIn } from '@/testing/app';
import { NotificationRewardsPage } from './notification-rewards';

afterEach(() => vi.useRealTimers());

it("requests this month's points on each visit, and keeps them when a later request fails", async () => {
  // Months count from zero, so this is 15 March; the query runs from the first of March to the
  // last millisecond of the 15th.
  vi.useFakeTimers({ now: new Date(2027, 2, 15, 10, 30) });
  const { shop } = setUpApp();
  shop.on('ConsultaNotificacionesPG', [{ id_notificacion: 1, mensaje: '<b>100</b>' }], new Error('down'));
  signIn();
  const screen = await openScreen(NotificationRewardsPage);
  await screen.leave();
  await screen.enter();
  const endOfDay = new Date(2027, 2, 15, 23, 59, 59, 999);
  const query = { fecinicio: String(+new Date(2027, 2, 1)), fecfin: String(+endOfDay), tipo: '1' };
  expect(shop.sent('ConsultaNotificacionesPG')).toMatchObject([query, query]);
  expect(screen.texts('li')).toEqual(['<b>100</b>']);
});
