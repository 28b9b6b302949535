import { screen } from '@/platform/navigation/screens';

export const wishListScreens = {
  EditWishListPage: screen(
    () => import('./pages/edit-wishlist/edit-wishlist').then((m) => m.EditWishListPage),
    { needs: ['customer'], segment: 'edit-wishlist' },
  ),
};
