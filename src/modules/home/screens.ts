import { screen } from '@/platform/navigation/screens';
import { HomeFlexPage } from './pages/home-flex/home-flex';
import { HomeSuggestedPage } from './pages/home-suggested/home-suggested';

/** The home and its first tab come with the app, so that no start waits for them. */
export const homeScreens = {
  HomeFlexPage: screen(async () => HomeFlexPage, { byAddress: false }),
  HomeSuggestedPage: screen(async () => HomeSuggestedPage, { needs: ['parameters'] }),
};
