import { TestBed } from '@angular/core/testing';
import { NEVER, of, throwError } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { CartLines } from '@/modules/cart/providers/cart-lines';
import { Product } from '@/modules/catalogue/model/product';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { SessionService } from '@/modules/session/providers/session-service';
import { setUpApp, signIn, TestApp } from '@/testing/app';
import { at } from '@/testing/at';
import { textOf } from '@/util/texts';
import { ProductActions } from './product-actions';
import { ProductHistory } from './record/product-history';
import { ProductRecord, VariantSet } from './record/product-record';
import { ProductSource } from './record/product-source';

const STOCK = RESTConfig.WS_CONSULT_EXTERNAL_ARTICLES;
const NONE_LEFT = 'no contamos con unidades';
const LIMIT = 'Ya compraste la cantidad máxima';

const addOrUpdateDetail = vi.fn();
let app: TestApp;
let actions: ProductActions;

beforeEach(() => {
  app = setUpApp(ProductActions, { provide: ProductHistory, useValue: { isInFront: () => true } });
  signIn();
  TestBed.inject(CartLines).addOrUpdateDetail = addOrUpdateDetail.mockReset();
  actions = TestBed.inject(ProductActions);
});

function recordOf(product: Partial<Product>): ProductRecord {
  const record = new VariantSet({} as ProductSource, 'A1', {}).opened;
  record.current.value.set({ productCode: 'A1', availableUnits: 9, ...product } as Product);
  record.current.state.set('ready');
  return record;
}

it.each([
  ['was added', { result: 0, action: 'inserted' }, 'Producto agregado al carrito', 2],
  [
    'has more units in the cart now',
    { result: 0, action: 'updated', itemAlreadyInCar: 5 },
    'Se ha modificado la cantidad',
    5,
  ],
  ['has too few units left', { result: 2, unitsAvailable: 4 }, 'sólo contamos con 4 ', 0],
  ['is sold out', { result: 2, unitsAvailable: 0 }, NONE_LEFT, 0],
  ['could not be added', { result: 3 }, 'No pudimos agregar', 0],
])('tells the customer that the product %s', async (_, outcome, text, inCart) => {
  addOrUpdateDetail.mockResolvedValue(outcome);
  const record = recordOf({});
  await actions.addToCart(record, 2);
  expect(app.dialogs.toasts).toEqual([expect.stringContaining(text)]);
  expect(record.unitsInCart()).toBe(inCart);
});

it('asks once more for a price that could not be read again, and sells nothing without it', async () => {
  const product = (price: number) => ({ productCode: 'A1', price }) as Product;
  const answers = [throwError(() => new Error('down')), of(product(2))];
  const source = { product: () => answers.shift(), closed: NEVER };
  const { opened: record } = new VariantSet(source as unknown as ProductSource, 'A1', {});
  record.current.value.set(product(1));
  record.current.state.set('failed');
  addOrUpdateDetail.mockResolvedValue({});
  await actions.addToCart(record, 1);
  expect(addOrUpdateDetail).not.toHaveBeenCalled();
  await actions.addToCart(record, 1);
  expect(addOrUpdateDetail).toHaveBeenCalledWith(product(2), 1);
});

it.each([
  [0, {}, 0, 'ingrese una cantidad válida'],
  [2, { maxQuantityToSell: 3 }, 2, LIMIT],
  [1, { maxQuantityToSell: 0 }, 0, LIMIT],
])('does not add %i of %o with %i in the cart', async (quantity, product, inCart, text) => {
  const record = recordOf(product);
  record.unitsInCart.set(inCart);
  await actions.addToCart(record, quantity);
  expect(app.dialogs.toasts).toEqual([expect.stringContaining(text)]);
  expect(addOrUpdateDetail).not.toHaveBeenCalled();
});

it.each([
  ['no unit against the limit once a product saved for later has left the cart', undefined, 0],
  ['all units against the limit while a product saved for later stays in the cart', { productCode: 'A1' }, 3],
])('counts %s', async (_, line, inCart) => {
  app.shop.on(RESTConfig.WS_ADD_PRODUCTS_SAVED, [{ articulo: 'A1' }]);
  const cart = TestBed.inject(CartLines);
  cart.removeOrderDetail = () => Promise.resolve(!line);
  cart.findOrderDetailForProduct = () => line;
  const record = recordOf({});
  record.unitsInCart.set(3);
  await actions.saveForLater(record, { productCode: 'A1' } as Product);
  expect(record.unitsInCart()).toBe(inCart);
});

it.each([
  ['the distributor has two left', { InStock: 2 }, 'sólo contamos con 2 '],
  ['the distributor has none left', { InStock: 0 }, NONE_LEFT],
  ['the distributor cannot be reached', new Error('offline'), textOf('messages.noAnswer')],
])('refuses 5 units when %s', async (_, answer, text) => {
  app.shop.on(STOCK, answer);
  await actions.addToCart(recordOf({ external: 'S' }), 5);
  expect(app.dialogs.toasts).toEqual([expect.stringContaining(text)]);
  expect(addOrUpdateDetail).not.toHaveBeenCalled();
});

it("has the cart go by the distributor's stock", async () => {
  app.shop.on(STOCK, { InStock: 40 });
  addOrUpdateDetail.mockResolvedValue({ result: 0, action: 'inserted' });
  await actions.addToCart(recordOf({ external: 'S', availableUnits: 0 }), 5);
  expect(addOrUpdateDetail).toHaveBeenCalledWith(expect.objectContaining({ availableUnits: 40 }), 5);
});

it('asks a guest to sign in, and leads back to the product', async () => {
  TestBed.inject(SessionService).setPrincipal(null);
  const goToRegistration = vi.spyOn(TestBed.inject(ViewUtils), 'goToRegistration');
  app.dialogs.willPress('Ingresa aquí');
  await actions.addToCart(recordOf({}), 1);
  expect(app.dialogs.questions).toEqual(['Para agregar productos a tu carrito debes crear una cuenta.']);
  expect(addOrUpdateDetail).not.toHaveBeenCalled();

  const [comeBack] = at(goToRegistration.mock.calls, 0);
  comeBack?.();
  expect(app.navigation.push).toHaveBeenLastCalledWith('ProductDetailPage', { productCode: 'A1' });
});
