import { Injectable } from '@angular/core';
import { AppConfig } from '@/config/config';
import { attempt } from './plugin';

@Injectable({ providedIn: 'root' })
export class StatusBar {
  /** Colours the bar, with light text on it. "customBlue" is the app's standard blue; others are "#rrggbb". */
  async setColor(name: string): Promise<void> {
    const color = name === 'customBlue' ? AppConfig.app.defaultTabColor : name;
    colorBrowser(color);
    await attempt(async () => {
      const { StatusBar: plugin, Style } = await import('@capacitor/status-bar');
      await plugin.setStyle({ style: Style.Dark });
      await plugin.setBackgroundColor({ color });
    });
  }

  /** Keeps the bar from overlaying the web view. */
  async stopOverlaying(): Promise<void> {
    await attempt(async () => {
      const { StatusBar: plugin } = await import('@capacitor/status-bar');
      await plugin.setOverlaysWebView({ overlay: false });
    });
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
