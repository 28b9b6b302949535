import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { CartManagerService } from '@/modules/cart/providers/cart-manager-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Navigation } from '@/platform/navigation/navigation';
import { ProductPages } from '@/modules/listings/providers/product-pages';
import { ProductHelperService } from './product-helper-service';
import { ProductService } from '@/modules/catalogue/providers/product-service';

it('takes a product that is saved for later out of the cart by its line', async () => {
  const cart = { currentOrder: {}, removeOrderDetail: vi.fn(() => of(true)) };
  const addSavedProducts = vi.fn(async () => ({}));
  const said: string[] = [];
  const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
  TestBed.configureTestingModule({
    providers: [
      provide(CartManagerService, cart),
      provide(Navigation, {}),
      provide(ProductService, { addSavedProducts }),
      provide(ProductPages, {}),
      provide(SessionManagerService, { getSession: () => ({ toModel: () => ({ userId: 5, token: 77 }) }) }),
      provide(TranslateService, { instant: (key: string) => key }),
      provide(ViewUtils, { presentToast: async (text: string) => said.push(text) }),
    ],
  });
  const helper = TestBed.inject(ProductHelperService);
  await helper.saveForLater('A1');

  cart.currentOrder = { orderId: 8, details: [{ productCode: 'B2' }, { productCode: 'A1', sequence: 2 }] };
  addSavedProducts.mockRejectedValueOnce(new Error('offline'));
  await helper.saveForLater('A1');
  expect(cart.removeOrderDetail).not.toHaveBeenCalled();

  await helper.saveForLater('A1');
  const line = { productCode: 'A1', sequence: 2, orderId: 8, userId: 5, token: 77 };
  expect(cart.removeOrderDetail).toHaveBeenCalledExactlyOnceWith(line);
  expect(said).toEqual(['messages.itemSaved', '¿Tienes conexión de internet?', 'messages.itemSaved']);
});
