import { screen } from '@/platform/navigation/screens';

export const productScreens = {
  ProductDetailPage: screen(
    () => import('./pages/product-detail/product-detail').then((m) => m.ProductDetailPage),
    { needs: ['parameters'] },
  ),
  ProductDetailBannerModalPage: screen(
    () =>
      import('./pages/product-detail-banner-modal/product-detail-banner-modal').then(
        (m) => m.ProductDetailBannerModalPage,
      ),
    { needs: ['parameters'] },
  ),
  ProductDetailInstallmentDetailPage: screen(
    () =>
      import('./pages/product-detail-installment-detail/product-detail-installment-detail').then(
        (m) => m.ProductDetailInstallmentDetailPage,
      ),
    { needs: ['parameters'] },
  ),
  ProductDetailStoryPage: screen(
    () => import('./pages/product-detail-story/product-detail-story').then((m) => m.ProductDetailStoryPage),
    { needs: ['parameters'] },
  ),
  ProductDetailTechspecsPage: screen(
    () =>
      import('./pages/product-detail-techspecs/product-detail-techspecs').then(
        (m) => m.ProductDetailTechspecsPage,
      ),
    { needs: ['parameters'] },
  ),
  ProductReviewsPage: screen(
    () => import('./pages/product-reviews/product-reviews').then((m) => m.ProductReviewsPage),
    { needs: ['parameters'] },
  ),
  ProductViewerPage: screen(
    () => import('./pages/product-viewer/product-viewer').then((m) => m.ProductViewerPage),
    { needs: ['parameters'] },
  ),
  ReasonsToBuyModalPage: screen(
    () => import('./pages/reasons-to-buy-modal/reasons-to-buy-modal').then((m) => m.ReasonsToBuyModalPage),
    { needs: ['parameters'] },
  ),
};
