import { screen } from '@/platform/navigation/screens';

export const supportScreens = {
  InformationPage: screen(() => import('./pages/information/information').then((m) => m.InformationPage), {
    byAddress: false,
  }),
};
