import { Injectable } from '@angular/core';
import { StatusBar as plugin, Style } from '@capacitor/status-bar';
import { AppConfig } from '@/config/config';
import { ifPossible } from './plugin';

@Injectable({ providedIn: 'root' })
export class StatusBar {
  /** Colours the bar. "customBlue" is the app's standard blue; others are "#rrggbb". */
  async setColor(name: string): Promise<void> {
    const color = name === 'customBlue' ? AppConfig.app.defaultTabColor : name;
    colorBrowser(color);
    await ifPossible(async () => {
      await plugin.setStyle({ style: Style.Dark });
      await plugin.setBackgroundColor({ color });
    });
  }

  /** Keeps the bar from overlaying the web view. */
  async stopOverlaying(): Promise<void> {
    await ifPossible(() => plugin.setOverlaysWebView({ overlay: false }));
  }
}

function colorBrowser(color: string): void {
  let theme = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]');
  if (!theme) {
    theme = document.createElement('meta');
    theme.name = 'theme-color';
    document.head.append(theme);
  }
  theme.content = color;
}
