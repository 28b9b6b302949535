import { AppConfig } from '@/config/config';
import { HomeSection } from '@/modules/catalogue/model/home-section';
import { colorOf } from '@/modules/home/model/tab-settings';

const { app, lobby, templates } = AppConfig;

/** Each takes its section as the input `section`. */
type SectionScreen =
  | 'HomeSuggestedPage'
  | 'HomeFavsPage'
  | 'HomePromosPage'
  | 'HomePromosTemplatePage'
  | 'HomeCategoriesPage'
  | 'HomeCategoriesTemplatePage'
  | 'HomeSeasonalPage'
  | 'HomeSectionPage'
  | 'HomeMiSuperPage';

/** The screen that shows a section, by the section's kind. */
const screens: Partial<Record<string, SectionScreen>> = {
  [lobby.SUGGESTED_TYPE]: 'HomeSuggestedPage',
  [lobby.FAVS_TYPE]: 'HomeFavsPage',
  [lobby.PROMOS_TYPE]: 'HomePromosPage',
  [lobby.CATEGORIES_TYPE]: 'HomeCategoriesPage',
  [lobby.CATEGORIES_TILDE_TYPE]: 'HomeCategoriesPage',
  [lobby.SEASONS_TYPE]: 'HomeSeasonalPage',
  [lobby.OTHERS_TYPE]: 'HomeSectionPage',
  [lobby.MISUPER_TYPE]: 'HomeMiSuperPage',
};

/** The screens of sections that are drawn from a template. They are looked up by `templateType`, not by `type`. */
const templateScreens: Partial<Record<string, SectionScreen>> = {
  ...screens,
  [templates.PROMOS_TYPE]: 'HomePromosTemplatePage',
  [templates.CATEGORIES_TYPE]: 'HomeCategoriesTemplatePage',
  [lobby.CATEGORIES_TYPE]: 'HomeCategoriesTemplatePage',
};

/** A section that has a place among the tabs: its screen is known and its colour can be shown. */
export interface HomeTab {
  title: string;
  screen: SectionScreen;
  params: { section: HomeSection };
  color: string;
}

/** The tabs in the shop's order; without those that are hidden or of a kind that the app does not know. */
export function tabsOf(sections: readonly HomeSection[]): HomeTab[] {
  return sections
    .filter(({ visible }) => visible === app.defaultYES)
    .sort((a, b) => (a.order ?? 0) - (b.order ?? 0))
    .flatMap((section) => {
      const screen = screenOf(section);
      if (!screen) return [];
      return [{ title: section.sectionName ?? '', screen, params: { section }, color: colorOf(section) }];
    });
}

function screenOf({ type, template, templateType }: HomeSection): SectionScreen | undefined {
  // A section without a kind of its own gets no tab, whatever its template says.
  if (!type?.trim()) return undefined;
  return template === app.defaultYES ? templateScreens[templateType ?? ''] : screens[type];
}
