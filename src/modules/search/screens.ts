import { screen } from '@/platform/navigation/screens';

export const searchScreens = {
  FilterModalPage: screen(() => import('./pages/filter-modal/filter-modal').then((m) => m.FilterModalPage), {
    byAddress: false,
  }),
  LiveSearchPage: screen(() => import('./pages/live-search/live-search').then((m) => m.LiveSearchPage)),
  SearchCategoriesPage: screen(() =>
    import('./pages/search-categories/search-categories').then((m) => m.SearchCategoriesPage),
  ),
  SearchCategoriesFamilyPage: screen(
    () =>
      import('./pages/search-categories/search-categories-family').then((m) => m.SearchCategoriesFamilyPage),
    { needs: ['parameters'] },
  ),
  SearchCategoriesSubFamilyPage: screen(
    () =>
      import('./pages/search-categories/search-categories-subfamily').then(
        (m) => m.SearchCategoriesSubFamilyPage,
      ),
    { needs: ['parameters'], segment: 'search-categories-subfamily' },
  ),
};
