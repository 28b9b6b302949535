import { inject, Provider } from '@angular/core';
import { checkoutScreens } from '@/modules/checkout/screens';
import { homeScreens } from '@/modules/home/screens';
import { listingScreens } from '@/modules/listings/screens';
import { notificationScreens } from '@/modules/notifications/screens';
import { orderScreens } from '@/modules/orders/screens';
import { paymentScreens } from '@/modules/payments/screens';
import { productScreens } from '@/modules/product/screens';
import { profileScreens } from '@/modules/profile/screens';
import { rewardScreens } from '@/modules/rewards/screens';
import { searchScreens } from '@/modules/search/screens';
import { securityScreens } from '@/modules/security/screens';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { supportScreens } from '@/modules/support/screens';
import { unopenedScreens } from '@/modules/unopened/screens';
import { wishListScreens } from '@/modules/wish-lists/screens';
import { screen, SCREEN_NEEDS, SCREENS } from '@/platform/navigation/screens';
import { OfflinePage } from './pages/offline/offline';
import { StartupPage } from './pages/startup/startup';

/** The first two come with the app: without a network they have to be there. */
const startScreens = {
  StartupPage: screen(async () => StartupPage, { byAddress: false }),
  OfflinePage: screen(async () => OfflinePage, { byAddress: false }),
  VersionCheckPage: screen(
    () => import('./pages/version-check/version-check').then((m) => m.VersionCheckPage),
    { byAddress: false },
  ),
};

const screens = {
  ...startScreens,
  ...profileScreens,
  ...securityScreens,
  ...orderScreens,
  ...paymentScreens,
  ...checkoutScreens,
  ...wishListScreens,
  ...listingScreens,
  ...searchScreens,
  ...productScreens,
  ...rewardScreens,
  ...notificationScreens,
  ...supportScreens,
  ...homeScreens,
  ...unopenedScreens,
};

type AllScreens = typeof screens;

declare module '@/platform/navigation/screens' {
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type
  interface Screens extends AllScreens {}
}

export const provideScreens = (): Provider[] => [
  { provide: SCREENS, useValue: screens },
  {
    provide: SCREEN_NEEDS,
    useFactory: (session = inject(SessionManagerService)) => ({
      customer: () => session.isAuthenticated(),
      purchase: () => session.isCheckoutProcessStarted(),
    }),
  },
];
