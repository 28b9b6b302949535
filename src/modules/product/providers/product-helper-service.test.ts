import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { expect, it, vi } from 'vitest';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { CartManagerService } from '@/modules/cart/providers/cart-manager-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Navigation } from '@/platform/navigation/navigation';
import { ProductPages } from '@/modules/listings/providers/product-pages';
import { ProductHelperService } from './product-helper-service';
import { ProductService } from '@/modules/catalogue/providers/product-service';

it('takes a product that is saved for later out of the cart', async () => {
  const cart = { removeOrderDetail: vi.fn(async () => true) };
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
  addSavedProducts.mockRejectedValueOnce(new Error('offline'));
  await helper.saveForLater('A1');
  expect(cart.removeOrderDetail).not.toHaveBeenCalled();

  await helper.saveForLater('A1');
  expect(cart.removeOrderDetail).toHaveBeenCalledExactlyOnceWith({ productCode: 'A1' });
  expect(said).toEqual(['¿Tienes conexión de internet?', 'messages.itemSaved']);
});
