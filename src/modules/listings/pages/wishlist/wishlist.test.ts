/*
 * Opens the wish list page against a simulated shop and checks the texts it shows, the requests it
 * sends and the messages it gives. The tests share `app`, which is set up anew before each of them
 * with two lists and their products. A test replaces the shop's answers before the step that
 * triggers the requests, and several answers given for one resource are used in order.
 * `lateResponse` holds an answer back until the test gives it, which makes the states between a
 * request and its response visible.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it } from 'vitest';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { Hearts } from '@/modules/wish-lists/providers/hearts';
import { WishListHelperService } from '@/modules/wish-lists/providers/wish-list-helper-service';
import { openScreen, settle, setUpApp, signIn, TestApp, TestScreen } from '@/testing/app';
import { lateResponse } from '@/testing/shop';
import { Events } from '@/util/events';
import { textOf } from '@/util/texts';
import { WishlistPage } from './wishlist';

const {
  WS_CONSULT_LIST_USER: LISTS,
  WS_CONSULT_PRODUCT_LIST_USER: PRODUCTS,
  WS_DELETE_LIST_USER: DELETE_LIST,
  WS_DELETE_PRODUCT_LIST_USER: DELETE,
} = RESTConfig;
const NOT_SAVED = 'No pudimos guardar la informacion';

const house = { id_listadeseos: 3, nombre: 'Casa' };
const trip = { id_listadeseos: 4, nombre: 'Viaje' };
/**
 * The code doubles as the description, so the names on the page tell which rows came through.
 * `fields` comes last and may override both.
 */
const row = (code: string, fields = {}) => ({ articulo: code, descripcion: code, precio: 1500, ...fields });

let app: TestApp;

/**
 * Waits until the skeleton is gone, so that a test starts after the first read has ended, whether
 * it succeeded or failed.
 */
async function open() {
  const screen = await openScreen(WishlistPage);
  await expect.poll(() => screen.element.querySelector('app-skeleton')).toBeNull();
  return screen;
}

/** Returns to the lists, and resolves to the answer that they then wait for. */
async function comeBack(screen: TestScreen<WishlistPage>) {
  // The held answer has to be in place before the page is entered again, because entering starts
  // the read that asks for it.
  const late = lateResponse();
  app.shop.on(LISTS, late.response);
  await screen.leave();
  await screen.enter();
  return late;
}

beforeEach(() => {
  app = setUpApp();
  signIn();
  // The shop gives Viaje before Casa, while the tests expect Casa first: the order on the page is
  // alphabetical, not the shop's.
  app.shop.on(LISTS, [trip, house]).on(DELETE, []);
  // The shop may write the same code with and without zeros in front.
  const other = row('0A', { descripcion: 'A' });
  // Request fields arrive as text, hence '3' and not 3. Casa holds A and B, and Viaje holds 0A
  // under the name A, so the page reads A, B, A.
  app.shop.on(PRODUCTS, ({ id_listadeseos }) => (id_listadeseos === '3' ? [row('A'), row('B')] : [other]));
});

it('shows four products of each list, the days until a sold-out one is back, and a blank row as an empty list', async () => {
  // The three values cover the three wordings: 0 days names no return, 1 takes the singular and 3
  // the plural.
  const soldOut = [0, 1, 3].map((days) => row(`D${days}`, { udsdisponibles: 0, diasdisponible: days }));
  // The first answer goes to Casa and the second to Viaje. Casa has six rows, of which four show,
  // which leaves the 2 of '2 productos más'.
  app.shop.on(PRODUCTS, [...soldOut, row('A', { udsdisponibles: 2 }), row('B'), row('C')], [row('')]);
  const screen = await open();
  expect(screen.texts('h2, .name, footer, app-list-state')).toEqual([
    'Casa',
    'D0',
    'D1',
    'D3',
    'A',
    '2 productos más',
    'Viaje',
    'Tu lista se encuentra vacia.',
  ]);
  expect(screen.texts('.notice')).toEqual([
    'Este producto no está disponible.',
    'Este producto no está disponible, volverá en 1 día.',
    'Este producto no está disponible, volverá en 3 días.',
  ]);
  expect(app.shop.sent(PRODUCTS)[0]).toMatchObject({ id_listadeseos: '3', pagina: '1', registros: '300' });
});

it('offers a retry in the place of products that cannot be read, and keeps those that it shows', async () => {
  // The first read takes two answers: Casa fails and Viaje gets A. The retry takes the other two:
  // Casa gets B, and Viaje fails but keeps its A.
  app.shop.on(PRODUCTS, new Error('offline'), [row('A')], [row('B')], new Error('offline'));
  const screen = await open();
  const states = () => screen.texts('h2, .name, app-list-state p');
  expect(states()).toEqual(['Casa', textOf('messages.noAnswer'), 'Viaje', 'A']);
  await screen.press('Presiona para reintentar.');
  await expect.poll(states).toEqual(['Casa', 'B', 'Viaje', 'A']);
  // One toast for two failures: the first read reports its failure in the list's own place, and
  // only the later read uses a toast.
  expect(app.dialogs.toasts).toEqual([textOf('messages.noAnswer')]);
});

it('keeps the lists on a return until the new ones have come, but not for another customer', async () => {
  const screen = await open();
  const late = await comeBack(screen);
  expect(screen.texts('h2')).toEqual(['Casa', 'Viaje']);
  late.give([trip]);
  await expect.poll(() => screen.texts('h2')).toEqual(['Viaje']);

  // This answer is never given, so the names of the former customer would stay in view if the
  // change of customer did not drop them.
  app.shop.on(LISTS, lateResponse().response);
  signIn({ userId: 8 });
  await settle();
  expect(screen.texts('h2')).toEqual([]);
});

it('shows a new list in its alphabetical place on the return, and calls it empty only once its products are read', async () => {
  const screen = await open();
  app.shop.on(LISTS, [trip, { id_listadeseos: 5, nombre: 'Nueva' }, house]);
  // Brings the new list into memory before the return, from where the page can show it while its
  // own request still waits.
  await TestBed.inject(WishListHelperService).reloadLists();
  const late = await comeBack(screen);
  const states = () => screen.texts('h2, app-list-state p');
  // Nueva shows its name but no state yet: its products are undefined, which is not the same as an
  // empty array.
  expect(states()).toEqual(['Casa', 'Nueva', 'Viaje']);
  // The failure of the lists leaves Casa and Viaje with their earlier products. Nueva has none to
  // fall back on, so it alone offers the retry.
  late.give(new Error('offline'));
  await expect.poll(states).toEqual(['Casa', 'Nueva', textOf('messages.noAnswer'), 'Viaje']);

  app.shop.on(LISTS, [trip, { id_listadeseos: 5, nombre: 'Nueva' }, house]).on(PRODUCTS, []);
  await screen.press('Presiona para reintentar.');
  await expect
    .poll(() => screen.texts('app-list-state p'))
    .toEqual(Array(3).fill('Tu lista se encuentra vacia.'));
});

// A removal takes A out of both lists, since 0A is the same product, and leaves B. In both cases
// the page reads the lists again, and that failing read adds the second toast.
it.each([
  ['hides a removed product', null, ['B'], ['Producto eliminado', textOf('messages.noAnswer')]],
  [
    'keeps a product that could not be removed',
    new Error('failed'),
    ['A', 'B', 'A'],
    [NOT_SAVED, textOf('messages.noAnswer')],
  ],
])('%s, although no list can be read afterwards', async (_, response, names, toasts) => {
  const screen = await open();
  app.shop.on(DELETE, response).on(PRODUCTS, new Error('offline'));
  // Queued answers for the dialogs: first the entry of the product's menu, then the button that
  // confirms.
  app.dialogs.willPress('Eliminar de la lista', 'Eliminar');
  await screen.press('Opciones');
  await settle();
  expect(screen.texts('.name')).toEqual(names);
  expect(app.dialogs.toasts).toEqual(toasts);
});

it('shows a new list, but not a product that is removed while the lists are read', async () => {
  const screen = await open();
  const late = await comeBack(screen);
  // Meant for the read that the removal starts. The read from the return is still waiting for
  // `late`.
  app.shop.on(LISTS, [{ id_listadeseos: 5, nombre: 'Nueva' }, trip, house]);
  const lateProducts = lateResponse();
  app.shop.on(PRODUCTS, lateProducts.response);
  app.dialogs.willPress('Eliminar de la lista', 'Eliminar');
  await screen.press('Opciones');
  await expect.poll(() => screen.texts('.name')).toEqual(['B']);
  // Answers the read that the removal has replaced. Its result must not bring A back.
  late.give([trip, house]);
  await settle();
  expect(screen.texts('.name')).toEqual(['B']);
  lateProducts.give([row('B')]);
  await expect.poll(() => screen.texts('h2')).toEqual(['Casa', 'Nueva', 'Viaje']);
});

it('empties a list only once it is deleted, and then clears the hearts that no other list holds', async () => {
  const screen = await open();
  // Notes each product whose heart is reported as changed, with what `Hearts` says of it at that
  // very moment.
  const cleared: string[] = [];
  TestBed.inject(Events)
    .on(AppConfig.event.ITEM_CHANGED_IN_WISHLIST_LIST)
    .subscribe(({ product }) =>
      cleared.push(`${product.productCode} ${TestBed.inject(Hearts).has(product)}`),
    );
  app.shop.on(DELETE_LIST, new Error('offline'), [house]);
  // Two attempts, each with a menu entry and a confirmation. The shop fails the first and accepts
  // the second.
  app.dialogs.willPress('Eliminar', 'Aceptar', 'Eliminar', 'Aceptar');

  await screen.press('Opciones de la lista');
  expect(app.dialogs.toasts).toEqual([NOT_SAVED]);
  // The products are not touched while the list itself still exists.
  expect(app.shop.sent(DELETE)).toEqual([]);

  const late = lateResponse();
  app.shop.on(LISTS, [trip]).on(DELETE, late.response);
  await screen.press('Opciones de la lista');
  await expect.poll(() => screen.texts('h2')).toEqual(['Viaje']);
  // The list is gone from view although the removal of its products still waits. Until that is
  // answered no heart changes, and no indicator blocks the page.
  expect([cleared, app.dialogs.indicators]).toEqual([[], 0]);
  late.give(null);
  await settle();
  expect(app.shop.sent(DELETE)).toMatchObject([
    { articulo: 'A', id_listadeseos: '3' },
    { articulo: 'B', id_listadeseos: '3' },
  ]);
  // A is missing here because Viaje still holds it as 0A, so its heart has to stay.
  expect(cleared).toEqual(['B false']);
});
