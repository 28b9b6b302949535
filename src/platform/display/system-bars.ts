import { Injectable } from '@angular/core';
import { Capacitor, SystemBars as plugin, SystemBarsStyle, SystemBarType } from '@capacitor/core';
import { AppConfig } from '@/config/config';
import { ifPossible } from '@/platform/plugin';

/** Android's web views before this version end at the phone's bars. */
const FIRST_BEHIND_BARS = 140;

/** The phone's bars lie over the page and have no colour of their own. Their icons are white from the start on. */
@Injectable({ providedIn: 'root' })
export class SystemBars {
  /** Colours the bar of a browser. "customBlue" is the app's standard blue; others are "#rrggbb". */
  setColor(name: string): void {
    const theme = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]');
    if (theme) theme.content = name === 'customBlue' ? AppConfig.app.defaultTabColor : name;
  }

  /** Turns Android's navigation buttons dark: after the start, every screen is light where they lie. */
  async darkenButtons(): Promise<void> {
    if (Capacitor.getPlatform() !== 'android') return;
    const webView = Number(/Chrome\/(\d+)/.exec(navigator.userAgent)?.[1]);
    await ifPossible(() =>
      plugin.setStyle(
        webView < FIRST_BEHIND_BARS
          ? // What shows behind the bars is then the phone's own, light or dark.
            { style: SystemBarsStyle.Default }
          : { style: SystemBarsStyle.Light, bar: SystemBarType.NavigationBar },
      ),
    );
  }
}
