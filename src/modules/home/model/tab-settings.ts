import { AppConfig } from '@/config/config';
import { HomeSection } from '@/modules/catalogue/model/home-section';

declare module '@/util/events' {
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type
  interface EventPayloads extends Record<TabEvent, TabSettings> {}
}

/** The events that the home publishes for the screens in its tabs. */
export type TabEvent = (typeof AppConfig.event)[
  | 'FLEX_HOME_TAB_CHANGED'
  | 'FLEX_HOME_CURRENT_TAB_TABBED'
  | 'FLEX_HOME_CURRENT_TAB_GAIN_FOCUS'
  | 'FLEX_HOME_CURRENT_TAB_LOST_FOCUS'
  | 'FLEX_HOME_RESPONSE_TO_FAVS_CHANGE'];

/** Which tab of the home is active. A tab's screen acts only on the events of its own section. */
export interface TabSettings {
  color: string;
  activeSectionId: number;
  /** The section's own kind, one of `AppConfig.lobby`, for a tab that is drawn from a template too. */
  tabType: string | null;
  template: string | null;
  templateType: string | null;
}

/** The colour of a section's tab; the app's own where the shop's is none. */
export function colorOf({ color }: HomeSection): string {
  return /^([\da-f]{3}|[\da-f]{6})$/i.test(color ?? '') ? `#${color}` : AppConfig.app.defaultTabColor;
}
