import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { Product } from '@/modules/catalogue/model/product';
import { settle, setUpApp, signIn, TestApp } from '@/testing/app';
import { testProduct } from '@/testing/product';
import { lateResponse } from '@/testing/shop';
import { textOf } from '@/util/texts';
import { Hearts } from './hearts';
import { WishListHelperService } from './wish-list-helper-service';

const { WS_ADD_PRODUCT_LIST_USER: ADD, WS_DELETE_PRODUCT_LIST_USER: DELETE } = RESTConfig;
const NOT_SAVED = 'No pudimos guardar la informacion';
const done = [{ estado: 'OK' }];
const failed = new Error('failed');
const productOf = (isInWishList: string, productCode = 'A1') => testProduct(productCode, { isInWishList });
const heartOf = (product: Product) => (TestBed.inject(Hearts).has(product) ? 'S' : 'N');

let app: TestApp;
const tapHeart = (product: Product) => TestBed.inject(WishListHelperService).performWishListAction(product);

beforeEach(() => {
  app = setUpApp();
  signIn();
  app.shop.on(RESTConfig.WS_CONSULT_LIST_USER, [{ id_listadeseos: 'L3', nombre: 'Casa' }]);
  app.dialogs.willPress('OK');
});

it.each([
  ['turns a heart on once the product has been added', 'N', ADD, done, 'S', "Guardado en 'Casa'"],
  ['leaves a heart off when the product cannot be added', 'N', ADD, failed, 'N', textOf('messages.noAnswer')],
  ['turns a heart off once the product has been removed', 'S', DELETE, done, 'N', 'Producto eliminado'],
  ['turns a heart off when the removal has an empty response', 'S', DELETE, null, 'N', 'Producto eliminado'],
  ['leaves a heart on when the product cannot be removed', 'S', DELETE, failed, 'S', NOT_SAVED],
])('%s', async (_, before, resource, body, after, toast) => {
  app.shop.on(resource, body);
  const product = productOf(before);
  await tapHeart(product);
  expect(app.shop.sent(resource)).toEqual([
    { id_usuario: '5', token: '77', articulo: 'A1', id_listadeseos: 'L3' },
  ]);
  expect(heartOf(product)).toBe(after);
  expect(app.dialogs.toasts).toEqual([toast]);
});

it('gives a list without a name the default one', async () => {
  app.shop.on(RESTConfig.WS_CONSULT_LIST_USER, [{ id_listadeseos: 3 }]).on(ADD, done);
  await tapHeart(productOf('N'));
  expect(app.dialogs.toasts).toEqual(["Guardado en 'Mi Lista'"]);
});

it.each([
  ['asks nothing', 'N', ADD, 0],
  ['still removes the product', 'S', DELETE, 1],
])(
  '%s when the lists arrive after the customer has left the screen',
  async (_, before, resource, requests) => {
    app.navigation.watchFront.mockResolvedValue(() => true);
    app.shop.on(resource, done);
    await tapHeart(productOf(before));
    expect(app.shop.sent(resource)).toHaveLength(requests);
  },
);

it('ignores a second tap on a slow heart, but not one on another heart', async () => {
  app.shop.on(DELETE, lateResponse().response, done);
  void tapHeart(productOf('S'));
  await expect.poll(() => app.shop.sent(DELETE)).toHaveLength(1);
  await tapHeart(productOf('S'));
  await tapHeart(productOf('S', 'B2'));
  expect(app.shop.sent(DELETE).map(({ articulo }) => articulo)).toEqual(['A1', 'B2']);
});

it("drops a response that arrives in another customer's session", async () => {
  const late = lateResponse();
  app.shop.on(ADD, late.response);
  const product = productOf('N');
  void tapHeart(product);
  await expect.poll(() => app.shop.sent(ADD)).toHaveLength(1);
  signIn({ userId: 6, token: 88 });
  late.give(done);
  await settle();
  expect(heartOf(product)).toBe('N');
  expect(app.dialogs.toasts).toEqual([]);
});

it('does nothing when the lists arrive after a sign-out', async () => {
  const late = lateResponse();
  app.shop.on(RESTConfig.WS_CONSULT_LIST_USER, late.response).on(DELETE, done);
  const product = productOf('S');
  const tap = tapHeart(product);
  await expect.poll(() => app.shop.sent(RESTConfig.WS_CONSULT_LIST_USER)).toHaveLength(1);
  signIn({ userId: 6, token: 88 });
  late.give([{ id_listadeseos: 'L3' }]);
  await tap;
  expect(app.shop.sent(DELETE)).toEqual([]);
  expect({ heart: heartOf(product), toasts: app.dialogs.toasts }).toEqual({ heart: 'S', toasts: [] });
});

it('keeps the heart until every list has responded, and when one of them fails', async () => {
  const late = lateResponse();
  app.shop.on(RESTConfig.WS_CONSULT_LIST_USER, [{ id_listadeseos: 3 }, { id_listadeseos: 4 }]);
  app.shop.on(DELETE, new Error('offline'), late.response);
  const product = productOf('S');
  const tap = tapHeart(product);
  await expect.poll(() => app.shop.sent(DELETE)).toHaveLength(2);
  await settle();
  expect(app.dialogs.toasts).toEqual([]);
  late.give(done);
  await tap;
  expect({ heart: heartOf(product), toasts: app.dialogs.toasts }).toEqual({
    heart: 'S',
    toasts: [NOT_SAVED],
  });
});

it.each([
  ['the addition', 'N', ADD],
  ['the removal', 'S', DELETE],
])(
  'loads the lists again after one of them has refused %s of a product, as that list may have been deleted',
  async (_, heart, resource) => {
    const left = { id_listadeseos: 'L4', nombre: 'Viaje' };
    app.shop.on(RESTConfig.WS_CONSULT_LIST_USER, [{ id_listadeseos: 'L3', nombre: 'Casa' }, left], [left]);
    app.shop.on(resource, ({ id_listadeseos }) => (id_listadeseos === 'L3' ? failed : done));
    const product = productOf(heart);
    await tapHeart(product);
    expect(heartOf(product)).toBe(heart);
    app.dialogs.willPress('OK');
    await tapHeart(product);
    expect(heartOf(product)).not.toBe(heart);
  },
);

it('keeps the heart of a customer without lists', async () => {
  app.shop.on(RESTConfig.WS_CONSULT_LIST_USER, []);
  const product = productOf('S');
  await tapHeart(product);
  expect(heartOf(product)).toBe('S');
  expect(app.dialogs.toasts).toEqual(['No tienes ninguna Lista de Deseos disponible']);
});

it.each([
  ['that succeeds', done, done, [`${ADD} 3`, `${DELETE} 4`], "Guardado en 'Casa'", 1],
  ['whose addition to the new list fails', failed, done, [`${ADD} 3`], textOf('messages.noAnswer'), 0],
  ['whose removal from the old list fails', done, failed, [`${ADD} 3`, `${DELETE} 4`], NOT_SAVED, 1],
])('does not lose a product in a move %s', async (_, add, removal, writes, toast, moves) => {
  app.shop.on(ADD, add).on(DELETE, removal);
  app.shop.on(RESTConfig.WS_CONSULT_LIST_USER, [
    { id_listadeseos: 4, nombre: 'Viaje' },
    { id_listadeseos: 3, nombre: 'Casa' },
  ]);
  const product = productOf('S');
  const moved = vi.fn();
  await TestBed.inject(WishListHelperService).moveToWishListAction(product, moved);
  const sent = app.shop.requests
    .slice(1)
    .map(({ resource, fields }) => `${resource} ${fields['id_listadeseos']}`);
  expect(sent).toEqual(writes);
  expect({ heart: heartOf(product), toasts: app.dialogs.toasts }).toEqual({ heart: 'S', toasts: [toast] });
  expect(moved).toHaveBeenCalledTimes(moves);
});
