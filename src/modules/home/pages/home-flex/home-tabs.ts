import { AppConfig } from '@/config/config';
import { HomeSection } from '@/modules/catalogue/model/home-section';
import { ScreenName } from '@/platform/navigation/screens';

const { app, lobby, templates } = AppConfig;

/** The screen that shows a section, by the section's kind. */
const screens: Partial<Record<string, ScreenName>> = {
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
const templateScreens: Partial<Record<string, ScreenName>> = {
  ...screens,
  [templates.PROMOS_TYPE]: 'HomePromosTemplatePage',
  [templates.CATEGORIES_TYPE]: 'HomeCategoriesTemplatePage',
  [lobby.CATEGORIES_TYPE]: 'HomeCategoriesTemplatePage',
};

/** A section that has a place among the tabs: its screen is known and its colour can be shown. */
export type HomeTab = HomeSection & { pageName: ScreenName; color: string };

/** The tabs in the shop's order; without those that are hidden or whose screen the app does not have. */
export function tabsOf(
  sections: readonly HomeSection[],
  hasScreen: (name: ScreenName) => boolean,
): HomeTab[] {
  return sections
    .filter(({ visible }) => visible === app.defaultYES)
    .flatMap((section) => {
      const pageName = screenOf(section);
      return pageName && hasScreen(pageName) ? [{ ...section, color: colorOf(section), pageName }] : [];
    })
    .sort((a, b) => (a.order ?? 0) - (b.order ?? 0));
}

function screenOf({ type, template, templateType }: HomeSection): ScreenName | undefined {
  // A section without a kind of its own gets no tab, whatever its template says.
  if (!type?.trim()) return undefined;
  return template === app.defaultYES ? templateScreens[templateType ?? ''] : screens[type];
}

function colorOf({ color }: HomeSection): string {
  return /^([\da-f]{3}|[\da-f]{6})$/i.test(color ?? '') ? `#${color}` : app.defaultTabColor;
}
