import { screen } from '@/platform/navigation/screens';

export const listingScreens = {
  ProductListingPage: screen(
    () => import('./pages/product-listing/product-listing').then((m) => m.ProductListingPage),
    { needs: ['parameters'] },
  ),
};
