import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';
import { beforeEach, expect, it, vi } from 'vitest';
import { IntcomexService } from '@/modules/catalogue/providers/intcomex-service';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { CartManagerService } from '@/modules/cart/providers/cart-manager-service';
import { Product } from '@/modules/catalogue/model/product';
import { ProductHelperService } from '@/modules/product/providers/product-helper-service';
import { WishListHelperService } from '@/modules/wish-lists/providers/wish-list-helper-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { FacebookAnalytics } from '@/platform/facebook-analytics';
import { Navigation } from '@/platform/navigation/navigation';
import { ProductActions } from './product-actions';
import { ProductHistory } from './record/product-history';
import { ProductRecord } from './record/product-record';
import { ProductSource } from './record/product-source';

const addOrUpdateDetail = vi.fn();
const requireSignIn = vi.fn(
  async (_reason: string, callback: () => void) => ((comeBack = callback), signedIn),
);
const push = vi.fn();
let stock: { inv: number; failed: boolean };
let said: string[];
let signedIn: boolean;
let comeBack: () => void;
let actions: ProductActions;

beforeEach(() => {
  vi.clearAllMocks();
  [said, signedIn] = [[], true];
  const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
  TestBed.configureTestingModule({
    providers: [
      provide(FacebookAnalytics, { logProduct: vi.fn() }),
      provide(CartManagerService, { addOrUpdateDetail }),
      provide(IntcomexService, { getProductDataIntComex: () => of(stock) }),
      ProductActions,
      provide(ProductHistory, { isInFront: () => true }),
      provide(Navigation, { push }),
      provide(ProductHelperService, {}),
      provide(SessionManagerService, {
        isAuthenticated: () => signedIn,
      }),
      provide(TranslateService, {
        instant: (key: string, { quantity }: { quantity?: number } = {}) =>
          [key.replace('messages.', ''), quantity].join(' ').trim(),
      }),
      provide(ViewUtils, {
        presentToast: async (text: string) => said.push(text),
        whileLoading: (work: () => Promise<unknown>) => work(),
        requireSignIn,
      }),
      provide(WishListHelperService, {}),
    ],
  });
  actions = TestBed.inject(ProductActions);
});

function recordOf(product: Partial<Product>): ProductRecord {
  const record = new ProductRecord({} as ProductSource, 'A1', {});
  record.current.value.set({ productCode: 'A1', availableUnits: 9, ...product } as Product);
  return record;
}

it.each([
  [{ result: 0, action: 'inserted' }, 'itemAddedToCart', 2],
  [{ result: 0, action: 'updated', itemAlreadyInCar: 5 }, 'itemUpdatedToCart', 5],
  [{ result: 1, unitsAdded: 1 }, 'itemAddedToCartWithPending 1', 0],
  [{ result: 2, unitsAvailable: 4 }, 'fewQuantityAvailable 4', 0],
  [{ result: 2, unitsAvailable: 0 }, 'notQuantityAvailable', 0],
  [{ result: 3 }, 'errorItemAddedToCart', 0],
])('tells what the cart answers: %o', async (outcome, text, inCart) => {
  addOrUpdateDetail.mockResolvedValue(outcome);
  const record = recordOf({});
  await actions.addToCart(record, 2);
  expect(said).toEqual([text]);
  expect(record.unitsInCart()).toBe(inCart);
});

it.each([
  [0, {}, 0, 'enterValidQty'],
  [2, { maxQuantityToSell: 3 }, 2, 'maxQuantityEmptyLimitError'],
  [1, { maxQuantityToSell: 0 }, 0, 'maxQuantityEmptyLimitError'],
])('does not add %i of %o with %i in the cart', async (quantity, product, inCart, text) => {
  const record = recordOf(product);
  record.unitsInCart.set(inCart);
  await actions.addToCart(record, quantity);
  expect(said).toEqual([text]);
  expect(addOrUpdateDetail).not.toHaveBeenCalled();
});

it.each([
  [{ inv: 2, failed: false }, 'fewQuantityAvailable 2'],
  [{ inv: 0, failed: false }, 'notQuantityAvailable'],
  [{ inv: 0, failed: true }, '¿Tienes conexión de internet?'],
])('refuses 5 units when the distributor says %o', async (answer, text) => {
  stock = answer;
  await actions.addToCart(recordOf({ external: 'S' }), 5);
  expect(said).toEqual([text]);
  expect(addOrUpdateDetail).not.toHaveBeenCalled();
});

it("has the cart go by the distributor's stock", async () => {
  stock = { inv: 40, failed: false };
  addOrUpdateDetail.mockResolvedValue({ result: 0, action: 'inserted' });
  await actions.addToCart(recordOf({ external: 'S', availableUnits: 0 }), 5);
  expect(addOrUpdateDetail).toHaveBeenCalledWith(expect.objectContaining({ availableUnits: 40 }), 5);
});

it('asks a guest to sign in, and leads back to the product', async () => {
  signedIn = false;
  await actions.addToCart(recordOf({}), 1);
  expect(requireSignIn).toHaveBeenCalledWith('registerToAddToCart', comeBack);
  expect(addOrUpdateDetail).not.toHaveBeenCalled();
  comeBack();
  expect(push).toHaveBeenCalledWith('ProductDetailPage', { productCode: 'A1' });
});
