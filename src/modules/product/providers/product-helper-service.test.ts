import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { CartLines } from '@/modules/cart/providers/cart-lines';
import { setUpApp, signIn } from '@/testing/app';
import { testProduct } from '@/testing/product';
import { lateResponse } from '@/testing/shop';
import { textOf } from '@/util/texts';
import { ProductHelperService } from './product-helper-service';

it('takes a product that is saved for later out of the cart', async () => {
  const { shop, dialogs } = setUpApp();
  signIn();
  shop.on(RESTConfig.WS_ADD_PRODUCTS_SAVED, new Error('offline'), [{ articulo: 'A1' }]);
  const remove = vi.spyOn(TestBed.inject(CartLines), 'removeOrderDetail');
  const helper = TestBed.inject(ProductHelperService);

  const found = testProduct('A1', { searchPaginationId: 'B9' });
  await helper.saveForLater(found);
  expect(remove).not.toHaveBeenCalled();

  await helper.saveForLater(found);
  expect(remove).toHaveBeenCalledExactlyOnceWith(found);
  expect(shop.sent(RESTConfig.WS_ADD_PRODUCTS_SAVED).at(-1)).toMatchObject({ id_busqueda: 'B9' });
  expect(dialogs.toasts).toEqual([textOf('messages.noAnswer'), 'Producto guardado']);
});

it('saves a product once, however often it is chosen meanwhile', async () => {
  const { shop } = setUpApp();
  signIn();
  const late = lateResponse();
  shop.on(RESTConfig.WS_ADD_PRODUCTS_SAVED, late.response);
  const helper = TestBed.inject(ProductHelperService);
  const choices = [1, 2].map(() => helper.addItemToSavedList(testProduct('A1')));
  late.give([{ estado: 0 }]);
  await Promise.all(choices);
  expect(shop.sent(RESTConfig.WS_ADD_PRODUCTS_SAVED)).toHaveLength(1);
});

it("leaves the next customer's cart alone when the response comes after a sign-out", async () => {
  const { shop, dialogs } = setUpApp();
  signIn();
  const late = lateResponse();
  shop.on(RESTConfig.WS_ADD_PRODUCTS_SAVED, late.response);
  const remove = vi.spyOn(TestBed.inject(CartLines), 'removeOrderDetail');
  const saving = TestBed.inject(ProductHelperService).saveForLater(testProduct('A1'));
  await expect.poll(() => shop.sent(RESTConfig.WS_ADD_PRODUCTS_SAVED)).toHaveLength(1);
  signIn({ userId: 6, token: 88 });
  late.give([{ articulo: 'A1' }]);
  await saving;
  expect(remove).not.toHaveBeenCalled();
  expect(dialogs.toasts).toEqual([]);
});
