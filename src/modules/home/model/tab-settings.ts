declare module '@/util/events' {
  interface EventPayloads {
    'flex-tab-changed': TabSettings;
    'flex-same-tab-selected': TabSettings;
    'flex-tab-focus': TabSettings;
    'flex-tab-get-focus': TabSettings;
    'flex-tab-lost-focus': TabSettings;
    'flex-tab-will-appear': TabSettings;
  }
}

/** Which tab of the home is active. The screens in the tabs act on the events that carry their own kind. */
export interface TabSettings {
  color: string;
  /** 0 while no tab is active. */
  activeSectionId: number;
  /** The section's own kind, one of `AppConfig.lobby`, for a tab that is drawn from a template too. */
  tabType: string | null;
  template: string | null;
  templateType: string | null;
}
