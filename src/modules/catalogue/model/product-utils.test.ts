import { expect, it } from 'vitest';
import { ProductUtils } from './product-utils';

it('fills the defaults of a product and leaves its amounts alone', () => {
  const product = { isPromo: 'S', isGroup: null, iconEffect: 'spin', iconColor: '', price: 1250.75 };
  ProductUtils.handleDefaults(product);
  expect(product).toEqual({
    isPromo: 'S',
    isGroup: 'N',
    isAvailable: 'N',
    isInWishList: 'N',
    discountPercentage: 0,
    availableInDays: 0,
    iconEffect: 'anim-spin',
    iconColor: '#d41c3f',
    price: 1250.75,
  });
});
