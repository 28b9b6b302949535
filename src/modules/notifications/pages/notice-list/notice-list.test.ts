/*
 * Drives NoticeListPage against a fake shop and a fake clock, from the download of the notices to
 * the marks that are sent back. The clock matters because a list counts as seen only after 500 ms
 * in front. The tests therefore move time by hand and then look at the screen, at the requests the
 * shop received and at the service's count of unread notices.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { NotificationService } from '@/modules/notifications/providers/notification-service';
import { SessionService } from '@/modules/session/providers/session-service';
import { openScreen, settle, setUpApp, signIn } from '@/testing/app';
import { lateResponse, TestShop } from '@/testing/shop';
import { NoticeListPage } from './notice-list';

const MARK = 'MarcaLeidaNotif';
/**
 * The general and the orders list both get these rows. The first two count as unread, one by 'N'
 * and one by false, so the two lists together hold four unread notices. The third has null and is
 * not expected on the screen.
 */
const notices = [
  {
    id_notificacion: 1,
    tipo: 4,
    leida: 'N',
    mensaje: '<b>Uno</b><script>x()</script>',
    fecha: '2024-03-05T15:07',
  },
  { id_notificacion: 2, leida: false, mensaje: 'Dos', titulo: 'Título' },
  { id_notificacion: 3, leida: null, mensaje: 'Tres' },
];

let shop: TestShop;

/**
 * Moving the clock runs the timers that are due and the promises between them; settle then lets
 * the screen catch up before anything is expected of it.
 */
async function pass(ms: number): Promise<void> {
  await vi.advanceTimersByTimeAsync(ms);
  await settle();
}

/**
 * The download is not awaited, because the clock stands still until pass moves it. That second is
 * over before the screen opens, so it does not count towards the time the list has been in front.
 */
async function open(kind: string) {
  void TestBed.inject(NotificationService).downloadNotifications();
  await pass(1000);
  return openScreen(NoticeListPage, { kind });
}

beforeEach(() => {
  // The fake clock has to be in place before the app is set up, so that timers started from then
  // on obey it.
  vi.useFakeTimers();
  ({ shop } = setUpApp());
  shop
    .on('ConsultaNotificaciones', notices)
    .on('ConsultaNotificacionesOC', notices)
    .on('Ofertas', [])
    .on(MARK, null);
  signIn();
});

afterEach(() => vi.useRealTimers());

// The same message is cleaned HTML in the general list but appears with its tags, as plain text,
// in the orders list, which shows no titles either. Only the first row has a date, hence the
// single time.
it.each([
  ['general', ['Uno', 'Dos'], ['Título']],
  ['orders', [notices[0]?.mensaje, 'Dos'], []],
])('shows the %s notices', async (kind, messages, titles) => {
  const screen = await open(kind);
  expect(screen.texts('.message')).toEqual(messages);
  expect(screen.texts('.title')).toEqual(titles);
  expect(screen.texts('time')).toEqual(['05/03/2024 3:07 PM']);
});

it.each([
  ['opens the page of a link in a general notice', 'general', false],
  ['opens the products of an offer in place of the page of a link in its text', 'deals', true],
])('%s', async (_, kind, opens) => {
  const text = '<a href="https://www.quobi.test/hogar">Ver</a>';
  shop
    .on('ConsultaNotificaciones', [{ ...notices[0], mensaje: text }])
    .on('Ofertas', [{ id_oferta: 41, leida: 'S', descripcion: text }]);
  const screen = await open(kind);
  // Without cancelable, preventDefault would have no effect and defaultPrevented would stay false
  // for deals too. It can be read straight after the dispatch, because fireOpenOffer prevents the
  // default before its first await.
  const press = new MouseEvent('click', { bubbles: true, cancelable: true });
  screen.element.querySelector('a')?.dispatchEvent(press);
  expect(press.defaultPrevented).toBe(opens);
});

it('marks its own list, and only after it has stayed in front', async () => {
  const screen = await open('general');
  // 400 ms is short of the 500 ms limit, and leaving clears the timer. The next visit starts from
  // zero, so it needs its own full 500 ms.
  await pass(400);
  await screen.leave();
  await pass(5000);
  expect(shop.sent(MARK)).toEqual([]);

  await screen.enter();
  await pass(500);
  // The notice's id goes out twice, as id_notificacion and as id_oferta, because the mapper copies
  // uniqueId into offerId.
  expect(shop.addresses).toContain(
    `${MARK}?id_usuario=5&token=77&fecinicio=&fecfin=&tipo=4&id_notificacion=1&id_oferta=1&leida=N`,
  );
  expect(screen.texts('.unread')).toEqual([]);
  // Four notices were unread; the two of the general list are marked, and the two of the orders
  // list remain.
  expect(TestBed.inject(NotificationService).unread()).toBe(2);
});

it('says which notices are unread until it has been left, not only until they are marked', async () => {
  const screen = await open('orders');
  await pass(5000);
  expect(screen.texts('.unread')).toEqual([]);
  expect(screen.texts('.visually-hidden')).toEqual(['Sin leer:', 'Sin leer:']);
  // Leaving empties the page's own list of unread ids. On the return it is built afresh from
  // notices that are all read by now.
  await screen.leave();
  await screen.enter();
  expect(screen.texts('.visually-hidden')).toEqual([]);
});

it('leaves a notice unread whose mark fails, and does not keep trying', async () => {
  // The first mark succeeds and the following ones fail, so "Uno" becomes read and "Dos" does not.
  shop.on(MARK, null, new Error('down'));
  const screen = await open('general');
  // Three seconds leave room for many more attempts, yet the count has to stop at three. The three
  // notices still unread are "Dos" and the two of the orders list.
  for (let step = 0; step < 6; step++) await pass(500);
  expect(screen.texts('.unread')).toEqual(['Dos']);
  expect(shop.sent(MARK)).toHaveLength(3);
  expect(TestBed.inject(NotificationService).unread()).toBe(3);
});

it("keeps a late mark away from the next customer's notices", async () => {
  const late = lateResponse();
  shop.on(MARK, late.response);
  const screen = await open('general');
  await pass(500);
  await screen.leave();
  void TestBed.inject(SessionService).reset();
  // Both customers get the same rows with the same ids, so a late mark matched by id alone would
  // wrongly turn one of the new customer's notices read.
  signIn({ userId: 6, token: 78 });
  void TestBed.inject(NotificationService).downloadNotifications();
  await pass(1000);
  late.give([]);
  await pass(0);
  expect(screen.texts('.unread')).toHaveLength(2);
});

it('distinguishes a failed download from an empty list', async () => {
  // The download in open and the one the page starts itself both fail. The retry then succeeds
  // with a row that leaves nothing to show, which must read as an empty list and not as a failure.
  shop.on('ConsultaNotificaciones', new Error('down'), new Error('down'), [{ id_notificacion: '' }]);
  const screen = await open('general');
  await screen.press('Presiona para reintentar.');
  expect(screen.texts('app-list-state')).toEqual(['Por el momento no tienes notificaciones.']);

  // While the refresh is under way, the message about the empty list has to go; once it fails, the
  // button to retry takes its place.
  const late = lateResponse();
  shop.on('ConsultaNotificaciones', late.response);
  void TestBed.inject(NotificationService).refresh();
  await pass(0);
  expect(screen.texts('app-list-state')).toEqual([]);
  late.give(new Error('down'));
  await pass(0);
  expect(screen.texts('app-list-state button')).toEqual(['Presiona para reintentar.']);
});
