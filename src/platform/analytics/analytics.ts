import { inject, Injectable } from '@angular/core';
import { settings } from '@/config/settings';
import { ifPossible } from '@/platform/plugin';
import { loadScript } from '@/platform/script';
import { FacebookAnalytics } from './facebook-analytics';

declare global {
  interface Window {
    /** The commands to the tag library, in their order. It reads them once it is there. */
    dataLayer?: ArrayLike<unknown>[];
  }
}

/** How a screen is reported. */
export interface ScreenView {
  /** Its name at the tracker and at GA4. */
  name?: string;
  /** For a screen that is reported to only one of the two. */
  only?: 'tracker' | 'ga4';
  /** Its content id at Facebook; the type is "Pantalla" unless it says otherwise. */
  facebook?: { id: string; type?: string };
}

/** The tag group of the older tracker, which gets events of its own. */
const TRACKER = 'tracker';

@Injectable({ providedIn: 'root' })
export class Analytics {
  private readonly facebook = inject(FacebookAnalytics);

  /** Called once the app has started: nothing waits for the tag library. */
  start(): void {
    const { ga4MeasurementId, ga4TagUrl, googleAnalyticsId, shopWebBase } = settings;
    tag('js', new Date());
    // The library reports no page at "capacitor://", where the app is on an iPhone.
    tag('set', { page_location: shopWebBase });
    if (ga4MeasurementId) tag('config', ga4MeasurementId);
    if (googleAnalyticsId) tag('config', googleAnalyticsId, { groups: TRACKER, send_page_view: false });
    if (ga4TagUrl) void ifPossible(() => loadScript(`${ga4TagUrl}/gtag/js?id=${ga4MeasurementId}`));
  }

  reportView({ name, only, facebook }: ScreenView): void {
    if (name && only !== 'ga4') this.trackView(name);
    if (name && only !== 'tracker') this.ga4CrearEvento(name);
    if (!facebook) return;
    const { id, type = 'Pantalla' } = facebook;
    this.facebook.log('fb_mobile_content_view', { fb_content_id: id, fb_content_type: type });
  }

  /** Reports a screen view to GA4. */
  ga4CrearEvento(Pantalla: string): void {
    tag('event', 'screen_view', { app_name: 'QuobiAPP', screen_name: Pantalla });
  }

  /** Reports a screen view to the tracker. */
  trackView(name: string): void {
    tag('event', 'screen_view', { screen_name: name, send_to: TRACKER });
  }

  trackEvent(category: string, action: string, label: string, value: number): void {
    tag('event', action, { event_category: category, event_label: label, value, send_to: TRACKER });
  }
}

const tag: (...command: unknown[]) => void = function () {
  // The library takes a function's own `arguments` for a command, and any other list for data.
  // eslint-disable-next-line prefer-rest-params
  (window.dataLayer ??= []).push(arguments);
};
