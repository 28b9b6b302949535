/*
 * Maps screen names to the pages behind them, with what each screen needs and the inputs preset
 * for it. The pages sit behind functions with a dynamic import, so building this table loads none
 * of their code.
 */
import { screen } from '@/platform/navigation/screens';

/**
 * The three tabbed screens share this loader and thus one page class; their presets tell them
 * apart by layout.
 */
const aisleListing = () => import('./pages/aisle-listing/aisle-listing').then((m) => m.AisleListingPage);

/**
 * Screens are opened by these keys as plain strings: NoticeListPage pushes 'ProductListingPage',
 * for instance. Renaming a key means changing such calls too.
 */
export const listingScreens = {
  ProductListingFilteredPage: screen(
    () => import('./pages/product-listing/product-listing').then((m) => m.ProductListingPage),
    { needs: ['parameters'], preset: { plain: true } },
  ),
  ProductListingPage: screen(
    () => import('./pages/product-listing/product-listing').then((m) => m.ProductListingPage),
    { needs: ['parameters'] },
  ),
  ProductTabbedListingPage: screen(aisleListing, {
    needs: ['parameters'],
    preset: { layout: 'singleSection' },
  }),
  ProductTabbedVornListingPage: screen(aisleListing, { needs: ['parameters'], preset: { layout: 'whole' } }),
  ProductTabbedVornOnDemandListingPage: screen(aisleListing, {
    needs: ['parameters'],
    segment: 'product-tabbed-vorn-ondemand-listing',
    preset: { layout: 'onDemand' },
  }),
  WishlistPage: screen(() => import('./pages/wishlist/wishlist').then((m) => m.WishlistPage), {
    needs: ['customer'],
  }),
  WishlistDetailPage: screen(
    () => import('./pages/wishlist-detail/wishlist-detail').then((m) => m.WishlistDetailPage),
    { needs: ['parameters', 'customer'] },
  ),
};
