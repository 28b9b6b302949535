import { InjectionToken, Type } from '@angular/core';

export interface Screen {
  /** Brings the screen's code when it is first opened. */
  load: () => Promise<Type<unknown>>;
  /** The screen's part of an address, where it departs from the rule of `segmentOf`. */
  segment?: string;
}

/** The app's screens by the names under which they open one another. */
export type ScreenTable = Readonly<Record<string, Screen>>;

export const SCREENS = new InjectionToken<ScreenTable>('screens');

/** `EditProfileFEPage` is found under "edit-profile-fe". */
export function segmentOf(name: string, screen: Screen): string {
  return (
    screen.segment ??
    name
      .replace(/Page$/, '')
      .replace(/([a-z0-9])([A-Z])/g, '$1-$2')
      .toLowerCase()
  );
}
