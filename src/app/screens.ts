import { HomeFlexPage } from '@/modules/home/pages/home-flex/home-flex';
import { HomeSuggestedPage } from '@/modules/home/pages/home-suggested/home-suggested';
import { OfflinePage } from '@/modules/security/pages/offline/offline';
import { StartupPage } from '@/modules/security/pages/startup/startup';
import { Screen, ScreenTable } from '@/platform/navigation/screens';

/** The first screens come with the app: none is waited for, and without a network they are there. */
const builtIn = (screen: Awaited<ReturnType<Screen['load']>>): Screen => ({ load: async () => screen });

/** A screen opens by its name here and is loaded when it is first opened. */
export const screens: ScreenTable = {
  StartupPage: builtIn(StartupPage),
  OfflinePage: builtIn(OfflinePage),
  HomeFlexPage: builtIn(HomeFlexPage),
  HomeSuggestedPage: builtIn(HomeSuggestedPage),
  VersionCheckPage: {
    load: () =>
      import('@/modules/security/pages/version-check/version-check').then((m) => m.VersionCheckPage),
  },
  OnboardingPage: {
    load: () => import('@/modules/security/pages/onboarding/onboarding').then((m) => m.OnboardingPage),
  },
  ProductDetailBannerModalPage: {
    load: () =>
      import('@/modules/products/pages/product-detail-banner-modal/product-detail-banner-modal').then(
        (m) => m.ProductDetailBannerModalPage,
      ),
  },
  ProductDetailInstallmentDetailPage: {
    load: () =>
      import('@/modules/products/pages/product-detail-installment-detail/product-detail-installment-detail').then(
        (m) => m.ProductDetailInstallmentDetailPage,
      ),
  },
  ProductDetailPage: {
    load: () =>
      import('@/modules/products/pages/product-detail/product-detail').then((m) => m.ProductDetailPage),
  },
  ProductDetailStoryPage: {
    load: () =>
      import('@/modules/products/pages/product-detail-story/product-detail-story').then(
        (m) => m.ProductDetailStoryPage,
      ),
  },
  ProductDetailTechspecsPage: {
    load: () =>
      import('@/modules/products/pages/product-detail-techspecs/product-detail-techspecs').then(
        (m) => m.ProductDetailTechspecsPage,
      ),
  },
  ProductListingPage: {
    load: () =>
      import('@/modules/products/pages/product-listing/product-listing').then((m) => m.ProductListingPage),
  },
  ProductReviewsPage: {
    load: () =>
      import('@/modules/products/pages/product-reviews/product-reviews').then((m) => m.ProductReviewsPage),
  },
  ProductViewerPage: {
    load: () =>
      import('@/modules/products/pages/product-viewer/product-viewer').then((m) => m.ProductViewerPage),
  },
  ReasonsToBuyModalPage: {
    load: () =>
      import('@/modules/products/pages/reasons-to-buy-modal/reasons-to-buy-modal').then(
        (m) => m.ReasonsToBuyModalPage,
      ),
  },
};
