import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { WishListHelperService } from '@/modules/wish-lists/providers/wish-list-helper-service';
import { openScreen, setUpApp, signIn, TestApp } from '@/testing/app';
import { EditWishListPage } from './edit-wishlist';

const { WS_ADD_LIST_USER: ADD, WS_MODIFY_LIST_USER: MODIFY, WS_CONSULT_LIST_USER: LISTS } = RESTConfig;
const house = { id_listadeseos: 3, nombre: 'Casa' };

let app: TestApp;

beforeEach(() => {
  vi.useFakeTimers();
  app = setUpApp();
  signIn();
  app.shop.on(LISTS, [house]).on(ADD, [{ id_listadeseos: 9 }]);
});
afterEach(() => vi.useRealTimers());

it.each([
  [true, [], ['Mi Lista']],
  [true, [house], []],
  [false, [], []],
])('as a modal: %s, with the lists %j, a blank name creates %j', async (modal, lists, names) => {
  app.shop.on(LISTS, lists);
  const screen = await openScreen(EditWishListPage, { modal });
  await screen.fill({ Nombre: '  ' });
  await screen.press('Guardar');
  expect(app.shop.sent(ADD).map(({ nombre }) => nombre)).toEqual(names);
  expect(app.dialogs.toasts).toEqual(names.length ? [] : ['Por favor ingrese los datos solicitados']);
});

it.each([
  [[{ id_listadeseos: 'L9' }], 'L9'],
  [[], null],
  [null, null],
])('closes the modal after the response %j with the id %s', async (response, wishListId) => {
  app.shop.on(ADD, response);
  const screen = await openScreen(EditWishListPage, { modal: true });
  const close = vi.spyOn(screen.fixture.componentInstance.overlay, 'close');
  await screen.fill({ Nombre: 'Viaje' });
  await screen.press('Guardar');
  expect(close).toHaveBeenCalledExactlyOnceWith({ wishListId });
});

it('keeps what was typed after a failure, and leaves half a second after it has saved once', async () => {
  app.shop.on(MODIFY, new Error('offline'), [house]);
  const selectedWishlist = { wishListId: '3', name: 'Casa', description: null };
  const screen = await openScreen(EditWishListPage, { selectedWishlist });
  await screen.fill({ Nombre: 'Sala' });
  await screen.press('Guardar');
  expect(app.dialogs.toasts).toEqual(['No pudimos guardar la informacion']);
  expect(selectedWishlist.name).toBe('Casa');

  await screen.press('Guardar');
  await screen.press('Guardar');
  const query = 'id_usuario=5&token=77&nombre=Sala&descripcion=&id_listadeseos=3&pagina=&registros=';
  expect(app.shop.addresses.filter((one) => one.startsWith(MODIFY))).toEqual(
    Array(2).fill(`${MODIFY}?${query}`),
  );
  expect(app.navigation.pop).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(500);
  expect(app.navigation.pop).toHaveBeenCalledOnce();
});

it.each([
  [
    'has',
    [house, { id_listadeseos: 9, nombre: 'Casa' }],
    ['Casa'],
    [{ id_listadeseos: '9', nombre: 'Playa' }],
  ],
  ['lacks', [house], ['Casa', 'Playa'], []],
])(
  'after a lost response, changes the new list that the shop %s, and never an older one of its name',
  async (_, lists, added, changed) => {
    app.shop
      .on(ADD, new Error('lost'), [{ id_listadeseos: 9 }])
      .on(MODIFY, [])
      .on(LISTS, [house], lists);
    const screen = await openScreen(EditWishListPage);
    await screen.fill({ Nombre: 'Casa' });
    await screen.press('Guardar');
    await screen.fill({ Nombre: 'Playa' });
    await screen.press('Guardar');
    expect(app.shop.sent(ADD).map(({ nombre }) => nombre)).toEqual(added);
    expect(app.shop.sent(MODIFY)).toMatchObject(changed);
  },
);

it('leaves after a save whose reload fails, and does not serve the lists from before it', async () => {
  app.shop.on(LISTS, [house], new Error('offline'), [house, { id_listadeseos: 9 }]);
  const helper = TestBed.inject(WishListHelperService);
  await helper.readLists();
  const screen = await openScreen(EditWishListPage);
  await screen.fill({ Nombre: 'Viaje' });
  await screen.press('Guardar');
  await vi.advanceTimersByTimeAsync(500);
  expect(app.navigation.pop).toHaveBeenCalledOnce();
  expect(await helper.readLists()).toHaveLength(2);
});
