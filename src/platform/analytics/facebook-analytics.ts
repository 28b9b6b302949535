import { inject, Injectable, Injector } from '@angular/core';
import { Capacitor, registerPlugin } from '@capacitor/core';
import type { FacebookAnalyticsPlugin } from '@capgo/capacitor-facebook-analytics';
import { ifPossible } from '@/platform/plugin';

interface AppEvent {
  event: string;
  params: Record<string, string | number>;
}

/** Without Facebook's SDK, the events go to the console. */
const plugin = registerPlugin<FacebookAnalyticsPlugin>('FacebookAnalytics', {
  web: { logEvent: async ({ event, params }: AppEvent) => console.debug('App event', event, params) },
});

@Injectable({ providedIn: 'root' })
export class FacebookAnalytics {
  private readonly injector = inject(Injector);

  /** Logs an app event. On a phone without Facebook's settings it goes nowhere. */
  log(event: string, params: AppEvent['params'] = {}): void {
    void ifPossible(async () => {
      // On Android nothing but the sign-in plugin starts the SDK that the two share.
      if (Capacitor.isNativePlatform()) {
        const { SocialSignIn } = await import('@/platform/social/social-sign-in');
        await this.injector.get(SocialSignIn).initialize('facebook');
      }
      await plugin.logEvent({ event, params });
    });
  }

  logProduct(
    event: string,
    { productCode, description }: { productCode: string; description: string },
  ): void {
    this.log(event, { fb_content_id: `${productCode} ${description}`, fb_content_type: 'Producto' });
  }
}
