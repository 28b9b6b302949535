import { screen } from '@/platform/navigation/screens';

export const wishListScreens = {
  WishlistPage: screen(() => import('./pages/wishlist/wishlist').then((m) => m.WishlistPage), {
    needs: ['customer'],
  }),
  WishlistDetailPage: screen(
    () => import('./pages/wishlist-detail/wishlist-detail').then((m) => m.WishlistDetailPage),
    { needs: ['parameters', 'customer'] },
  ),
  EditWishListPage: screen(
    () => import('./pages/edit-wishlist/edit-wishlist').then((m) => m.EditWishListPage),
    { needs: ['customer'], segment: 'edit-wishlist' },
  ),
};
