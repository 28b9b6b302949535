import { screen } from '@/platform/navigation/screens';

export const rewardScreens = {
  RefFriendPage: screen(() => import('./pages/ref-friend/ref-friend').then((m) => m.RefFriendPage), {
    needs: ['customer'],
  }),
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
  GiftCardPage: screen(() => import('./pages/gift-card/gift-card').then((m) => m.GiftCardPage), {
    needs: ['customer'],
    segment: 'giftcard',
  }),
  GiftCardConfirmPage: screen(
    () => import('./pages/gift-card-confirm/gift-card-confirm').then((m) => m.GiftCardConfirmPage),
    { needs: ['parameters', 'customer'], segment: 'giftcard-confirm' },
  ),
  GiftCardCheckoutPage: screen(
    () => import('./pages/gift-card-checkout/gift-card-checkout').then((m) => m.GiftCardCheckoutPage),
    { needs: ['parameters', 'customer'], segment: 'giftcard-checkout' },
  ),
  GiftcardSinpePage: screen(
    () => import('./pages/giftcard-sinpe/giftcard-sinpe').then((m) => m.GiftcardSinpePage),
    { needs: ['parameters', 'customer'] },
  ),
};
