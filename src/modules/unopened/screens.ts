import { screen } from '@/platform/navigation/screens';

/**
 * No screen in use opens these: `ProductListingPage` leads to `SearchFilterPage` only from what `SearchPage` has found.
 * A name that nothing opens but whose component is in use, such as `TopicsPage`, stands in that component's area.
 */
export const unopenedScreens = {
  OnboardingPage: screen(() => import('./pages/onboarding/onboarding').then((m) => m.OnboardingPage)),
  PaymentStep4InstallmentPage: screen(
    () =>
      import('./pages/payment-step4-installment/payment-step4-installment').then(
        (m) => m.PaymentStep4InstallmentPage,
      ),
    { needs: ['customer', 'purchase'] },
  ),
  PaymentStep4InstallmentProductsPage: screen(
    () =>
      import('./pages/payment-step4-installment-products/payment-step4-installment-products').then(
        (m) => m.PaymentStep4InstallmentProductsPage,
      ),
    { needs: ['customer', 'purchase'] },
  ),
  MyCustomPopoverPage: screen(
    () => import('./pages/my-custom-popover/my-custom-popover').then((m) => m.MyCustomPopoverPage),
    { needs: ['parameters'] },
  ),
  ProductHistoryPage: screen(
    () => import('./pages/product-history/product-history').then((m) => m.ProductHistoryPage),
    { needs: ['customer'] },
  ),
  NotificationDeailsDetailPage: screen(
    () => import('./pages/deal-detail/deal-detail').then((m) => m.NotificationDeailsDetailPage),
    { needs: ['parameters', 'customer'], segment: 'notifications-deals-details' },
  ),
  NotificationRewardsPage: screen(
    () => import('./pages/notification-rewards/notification-rewards').then((m) => m.NotificationRewardsPage),
    { needs: ['customer'], segment: 'notifications-rewards' },
  ),
  PaymentIframePage: screen(
    () => import('./pages/payment-iframe/payment-iframe').then((m) => m.PaymentIframePage),
    { needs: ['parameters'] },
  ),
  ProductRatingPage: screen(() =>
    import('./pages/product-rating/product-rating').then((m) => m.ProductRatingPage),
  ),
  ProductsPurchasedPage: screen(() =>
    import('./pages/products-purchased/products-purchased').then((m) => m.ProductsPurchasedPage),
  ),
  InviteFriendPage: screen(
    () => import('./pages/invite-friend/invite-friend').then((m) => m.InviteFriendPage),
    { needs: ['customer'] },
  ),
  RewardPage: screen(() => import('./pages/reward/reward').then((m) => m.RewardPage)),
  RewardDashboardPage: screen(() =>
    import('./pages/reward-dashboard/reward-dashboard').then((m) => m.RewardDashboardPage),
  ),
  RewardInfoPage: screen(() => import('./pages/reward-info/reward-info').then((m) => m.RewardInfoPage)),
  RewardRedeemPage: screen(() =>
    import('./pages/reward-redeem/reward-redeem').then((m) => m.RewardRedeemPage),
  ),
  DailyBonusPage: screen(() => import('./pages/daily-bonus/daily-bonus').then((m) => m.DailyBonusPage)),
  SearchPage: screen(() => import('./pages/search/search').then((m) => m.SearchPage)),
  SearchFilterPage: screen(
    () => import('./pages/search-filter/search-filter').then((m) => m.SearchFilterPage),
    { needs: ['parameters'] },
  ),
  SignupSocialCompletionPage: screen(() =>
    import('./pages/signup-social-completion/signup-social-completion').then(
      (m) => m.SignupSocialCompletionPage,
    ),
  ),
  SignupResultPage: screen(() =>
    import('./pages/signup-result/signup-result').then((m) => m.SignupResultPage),
  ),
  SecurityQuestionAnswerPage: screen(() =>
    import('./pages/security-question-answer/security-question-answer').then(
      (m) => m.SecurityQuestionAnswerPage,
    ),
  ),
  Chat: screen(() => import('./pages/chat/chat').then((m) => m.Chat), { needs: ['customer'] }),
};
