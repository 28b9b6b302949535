import { AppConfig } from '@/config/config';
import { HomeSection } from '@/modules/home/model/home-section';

const { app, lobby, templates } = AppConfig;

/** The screen that shows a section, by the section's kind. */
const screens: Partial<Record<string, string>> = {
  [lobby.SUGGESTED_TYPE]: 'HomeSuggestedPage',
  [lobby.FAVS_TYPE]: 'HomeFavsPage',
  [lobby.PROMOS_TYPE]: 'HomePromosPage',
  [lobby.CATEGORIES_TYPE]: 'HomeCategoriesPage',
  [lobby.CATEGORIES_TILDE_TYPE]: 'HomeCategoriesPage',
  [lobby.SEASONS_TYPE]: 'HomeSeasonalPage',
  [lobby.OTHERS_TYPE]: 'HomeSectionPage',
  [lobby.MISUPER_TYPE]: 'HomeMiSuperPage',
};

/** Where a section that is drawn from a template differs. */
const templateScreens: Partial<Record<string, string>> = {
  ...screens,
  [templates.PROMOS_TYPE]: 'HomePromosTemplatePage',
  [templates.CATEGORIES_TYPE]: 'HomeCategoriesTemplatePage',
  [lobby.CATEGORIES_TYPE]: 'HomeCategoriesTemplatePage',
};

/** A section that has a place among the tabs: its screen is known and its colour can be shown. */
export type HomeTab = HomeSection & { pageName: string; color: string };

/** The tabs in the shop's order; without those that are hidden or whose screen the app does not have. */
export function tabsOf(sections: readonly HomeSection[], hasScreen: (name: string) => boolean): HomeTab[] {
  return sections
    .filter(({ visible }) => visible === app.defaultYES)
    .map((section) => ({ ...section, color: colorOf(section), pageName: screenOf(section) ?? '' }))
    .filter(({ pageName }) => pageName && hasScreen(pageName))
    .sort((a, b) => (a.order ?? 0) - (b.order ?? 0));
}

function screenOf({ type, template, templateType }: HomeSection): string | undefined {
  // A section without a kind of its own gets no tab, whatever its template says.
  if (!type?.trim()) return undefined;
  return template === app.defaultYES ? templateScreens[templateType ?? ''] : screens[type];
}

function colorOf({ color }: HomeSection): string {
  return /^([\da-f]{3}|[\da-f]{6})$/i.test(color ?? '') ? `#${color}` : app.defaultTabColor;
}
