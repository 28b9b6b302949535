import { screen } from '@/platform/navigation/screens';

export const cartScreens = {
  CartPage: screen(() => import('./pages/cart/cart').then((m) => m.CartPage)),
};
