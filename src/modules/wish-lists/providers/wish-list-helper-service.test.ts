import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it } from 'vitest';
import { NO_CONNECTION } from '@/config/messages';
import { RESTConfig } from '@/config/rest-config';
import { Product } from '@/modules/catalogue/model/product';
import { settle, setUpApp, signIn, TestApp } from '@/testing/app';
import { lateResponse } from '@/testing/shop';
import { WishListHelperService } from './wish-list-helper-service';

const { WS_ADD_PRODUCT_LIST_USER: ADD, WS_DELETE_PRODUCT_LIST_USER: DELETE } = RESTConfig;
const done = [{ estado: 'OK' }];
const productOf = (isInWishList: string, productCode = 'A1') => ({ productCode, isInWishList }) as Product;

let app: TestApp;
const tapHeart = (product: Product) => TestBed.inject(WishListHelperService).performWishListAction(product);

beforeEach(() => {
  app = setUpApp();
  signIn();
  app.shop.on(RESTConfig.WS_CONSULT_LIST_USER, [{ id_listadeseos: 3, nombre: 'Casa' }]);
  app.dialogs.willPress('OK');
});

it.each([
  ['N', ADD, done, 'S', "Guardado en 'Casa'"],
  ['N', ADD, null, 'N', NO_CONNECTION],
  ['S', DELETE, done, 'N', 'Producto eliminado'],
  ['S', DELETE, [], 'N', 'Producto eliminado'],
  ['S', DELETE, null, 'S', NO_CONNECTION],
])(
  'a heart at %s sends %s; the response %j leaves it at %s',
  async (before, resource, body, after, toast) => {
    app.shop.on(resource, body);
    const product = productOf(before);
    await tapHeart(product);
    expect(app.shop.sent(resource)).toEqual([
      { id_usuario: '5', token: '77', articulo: 'A1', id_listadeseos: '3' },
    ]);
    expect(product.isInWishList).toBe(after);
    expect(app.dialogs.toasts).toEqual([toast]);
  },
);

it('gives a list without a name the default one', async () => {
  app.shop.on(RESTConfig.WS_CONSULT_LIST_USER, [{ id_listadeseos: 3 }]).on(ADD, done);
  await tapHeart(productOf('N'));
  expect(app.dialogs.toasts).toEqual(["Guardado en 'Mi Lista'"]);
});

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
  expect(product.isInWishList).toBe('N');
  expect(app.dialogs.toasts).toEqual([]);
});
