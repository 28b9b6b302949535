import { screen } from '@/platform/navigation/screens';
import { HomeFlexPage } from './pages/home-flex/home-flex';
import { HomeSuggestedPage } from './pages/home-suggested/home-suggested';

const promos = () => import('./pages/home-promos/home-promos').then((m) => m.HomePromosPage);
const categories = () => import('./pages/home-categories/home-categories').then((m) => m.HomeCategoriesPage);

const needs = ['parameters'] as const;

/** The home and its first tab come with the app, so that no start waits for them. */
export const homeScreens = {
  HomeFlexPage: screen(async () => HomeFlexPage, { byAddress: false }),
  HomeSuggestedPage: screen(async () => HomeSuggestedPage, { needs }),
  HomePage: screen(() => import('./pages/home/home').then((m) => m.HomePage), { byAddress: false }),
  HomeFavsPage: screen(() => import('./pages/home-favs/home-favs').then((m) => m.HomeFavsPage), { needs }),
  HomeSectionPage: screen(() => import('./pages/home-section/home-section').then((m) => m.HomeSectionPage), {
    needs,
  }),
  HomeSeasonalPage: screen(
    () => import('./pages/home-seasonal/home-seasonal').then((m) => m.HomeSeasonalPage),
    { needs },
  ),
  HomeMiSuperPage: screen(
    () => import('./pages/home-mi-super/home-mi-super').then((m) => m.HomeMiSuperPage),
    { needs, segment: 'home-misuper' },
  ),
  HomePromosPage: screen(promos, { needs, preset: { kind: 'plain' } }),
  HomePromosTemplatePage: screen(promos, { needs, preset: { kind: 'template' } }),
  HomeOffersPage: screen(promos, { needs, preset: { kind: 'classic' } }),
  HomeCategoriesPage: screen(categories, { needs, preset: { isTemplate: false } }),
  HomeCategoriesTemplatePage: screen(categories, { needs, preset: { isTemplate: true } }),
};
