import { screen } from '@/platform/navigation/screens';

export const checkoutScreens = {
  SubsidiaryFinderPage: screen(
    () => import('./pages/subsidiary-finder/subsidiary-finder').then((m) => m.SubsidiaryFinderPage),
    { needs: ['parameters'] },
  ),
};
