import { screen } from '@/platform/navigation/screens';

export const listingScreens = {
  ProductHistoryPage: screen(
    () => import('./pages/product-history/product-history').then((m) => m.ProductHistoryPage),
    { needs: ['customer'] },
  ),
  ProductListingFilteredPage: screen(
    () => import('./pages/product-listing/product-listing').then((m) => m.ProductListingPage),
    { needs: ['parameters'], preset: { allowFiltering: true, plain: true } },
  ),
  ProductListingPage: screen(
    () => import('./pages/product-listing/product-listing').then((m) => m.ProductListingPage),
    { needs: ['parameters'] },
  ),
};
