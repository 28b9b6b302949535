import { OfflinePage } from '@/modules/security/pages/offline/offline';
import { StartupPage } from '@/modules/security/pages/startup/startup';
import { Screen, ScreenTable } from '@/platform/navigation/screens';

/** The first screens come with the app: without a network, nothing more could be loaded. */
const builtIn = (screen: Awaited<ReturnType<Screen['load']>>): Screen => ({ load: async () => screen });

/** A screen opens by its name here and is loaded when it is first opened. */
export const screens: ScreenTable = {
  StartupPage: builtIn(StartupPage),
  OfflinePage: builtIn(OfflinePage),
  VersionCheckPage: {
    load: () =>
      import('@/modules/security/pages/version-check/version-check').then((m) => m.VersionCheckPage),
  },
  OnboardingPage: {
    load: () => import('@/modules/security/pages/onboarding/onboarding').then((m) => m.OnboardingPage),
  },
};
