import { screen } from '@/platform/navigation/screens';

export const rewardScreens = {
  RefFriendPage: screen(() => import('./pages/ref-friend/ref-friend').then((m) => m.RefFriendPage), {
    needs: ['customer'],
  }),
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
