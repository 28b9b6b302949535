import { AppConfig } from '@/config/config';
import { HomeSection } from '@/modules/catalogue/model/home-section';

declare module '@/util/events' {
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type
  interface EventPayloads extends Record<TabEvent, TabSettings> {}
}

/** The events that the home publishes for the screens in its tabs. */
export type TabEvent =
  | 'flex-tab-changed'
  | 'flex-same-tab-selected'
  | 'flex-tab-get-focus'
  | 'flex-tab-lost-focus'
  | 'flex-tab-will-appear';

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
